/*
 * Runs the fight between two children, which ends in one of two ways. Either the UI reports a
 * well-timed press and BreakUp finishes at once, or the extinguisher is taken and Cool fills a bar
 * for each child until both are full. OnFrame lets unfilled bars sink meanwhile.
 * m_fireExtinguisherUsed marks which way was taken, and decides what is drained, which moves are
 * offered and how the children react at the end.
 */
#include "minigames/fight/BreakUpFightController.h"

#include "ads/vocabulary/AdLocations.h"
#include "engine/core/Random.h"
#include "engine/scene/Time.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/people/StudentManager.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/fight/BreakUpFightEvents.h"
#include "toolkit/touch/FingerAim.h"
#include "toolkit/widgets/Presence.h"

#include <algorithm>
#include <utility>

using Shot = CameraManager::GameplayCameras;

namespace {

// Together with SPRAY_INCREASE this sets the pace: 0.05 a second against 0.01 a hit means that a
// bar rises only with more than five hits a second on that child.
constexpr float DOWN_MULTIPLIER = 0.05f; // of a bar, a second
constexpr float SPRAY_INCREASE = 0.01f; // of a bar, for each hit
constexpr glm::vec2 MinAim{-25, 110}, MaxAim{25, 250}; // pitch and yaw

} // namespace

BreakUpFightController::BreakUpFightController()
    : MicroGameController({.ad = AdLocations::Int::FIGHT_COMPLETE, .secondsToReact = 2, .secondsToCheer = 1})
{
}

void BreakUpFightController::SetUp()
{
    CameraManager::Instance()->ResetBreakUpFight();
    CharacterSelectionManager::HideTeacher();
    std::vector<Resource<Template>> waiting = StudentManager::Instance()->ChooseFrom(m_studentTemplates);
    Random::Shuffle(waiting);
    for (const std::size_t side : {0, 1}) { // each has a bar
        // The remainder lets a single template serve both sides; with two or more the fighters
        // come from different entries. There must be at least one, since its count is the divisor,
        // and two positions.
        auto* const student = waiting.at(side % waiting.size())->Instantiate<Student>(&*m_studentPositions.at(side));
        m_spawnedStudents.emplace_back(student);
        student->EnablePreciseHitboxes();
        student->StartFighting();
    }
    // Two events lead to the same end, so BreakUp checks that the game is still running before it
    // reports and finishes.
    GameplayEvents::FightBrokenUp += {this, &BreakUpFightController::BreakUp};
    GameplayEvents::BreakItUpPressed += {this, &BreakUpFightController::BreakUp};
    GameplayEvents::BreakUpFireExtinguisherPressed += {this, &BreakUpFightController::TakeExtinguisher};
    GameplayEvents::StudentFoamed += {this, &BreakUpFightController::Cool};
}

void BreakUpFightController::StartMiniGame()
{
    CameraManager::Instance()->BreakUpFightLookUp();
    GameplayEvents::ShowBreakUpUI.Raise();
}

void BreakUpFightController::OnFrame()
{
    if (!IsRunning())
        return;
    // The side bars have no meaning before the extinguisher is taken, so they are neither drained
    // nor sent until then.
    if (!m_fireExtinguisherUsed)
        return GameplayEvents::UpdateBreakUpBar.Raise(0);
    Drain(m_leftFillAmount, GameplayEvents::UpdateFightLeftProgressBar);
    Drain(m_rightFillAmount, GameplayEvents::UpdateFightRightProgressBar);
}

// Until it is full: then it stays so.
void BreakUpFightController::Drain(float& bar, const Event<float>& tell)
{
    if (bar >= 1)
        return;
    // Scaled by the frame time, so the speed doesn't hang on the frame rate: a bar at 0.3 left
    // alone for two seconds sinks to 0.2, and none goes below 0.
    bar = std::max(0.0f, bar - DOWN_MULTIPLIER * Time::Delta());
    tell.Raise(bar);
}

void BreakUpFightController::BreakUp()
{
    if (!IsRunning())
        return;
    GameplayEvents::MinigameInteraction.Raise(MiniGameTypes::BREAK_UP_FIGHT, ChoiceContext::BREAK_FIGHT, 0);
    Finish();
}

void BreakUpFightController::TakeExtinguisher()
{
    // The flag is set only if the game is running, because the exchange comes second. A repeated
    // event finds it set and leaves the camera and the teacher alone.
    if (!IsRunning() || std::exchange(m_fireExtinguisherUsed, true))
        return;
    m_filmUsed = RVMiniGameType::SPRAY;
    CharacterSelectionManager::ShowTeacher();
    if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher()) {
        teacher->ClothesEnabled(false); // the player looks over her shoulder
        teacher->Owner()->SetWorldPosition(m_sprayPlace->WorldPosition());
        teacher->Owner()->SetWorldRotation(m_sprayPlace->WorldRotation());
    }
    Presence::Of(*m_cloud).Hide(); // one must see whom one sprays
    CameraManager& cameras = *CameraManager::Instance();
    m_fireExtinguisher->StartFireExtinguisher(cameras.GetCamera(Shot::BreakUpFireExtinguisher)->Owner(),
                                              FireExtinguisher::Location::BREAK_UP_FIGHT, MinAim, MaxAim,
                                              m_spawnedStudents.front().Get());
    cameras.ActivateCamera(Shot::BreakUpFireExtinguisher);
    m_showingFireExtinguisherFTUE = !BucketFTUE::SeenBreakUpFireExtinguisherFtue();
    if (m_showingFireExtinguisherFTUE)
        GameplayEvents::ShowBreakUpFightFireExtinguisherFTUE.Raise();
}

void BreakUpFightController::Cool(Student* foamedStudent)
{
    // Foam may be reported for a child that isn't one of the two fighters; the search then ends at
    // end() and the hit is ignored.
    const auto fighter = std::ranges::find_if(m_spawnedStudents, [&](const auto& one) { return one == foamedStudent; });
    if (!IsRunning() || fighter == m_spawnedStudents.end())
        return;
    // The tutorial counts as seen at the first hit, not when it is shown, so a player who never
    // hits a fighter gets it again.
    if (std::exchange(m_showingFireExtinguisherFTUE, false)) {
        BucketFTUE::SetSeenBreakUpFireExtinguisherFtue(true);
        GameplayEvents::HideBreakUpFightFireExtinguisherFTUE.Raise();
    }
    const bool isFirst = fighter == m_spawnedStudents.begin();
    float& bar = isFirst ? m_leftFillAmount : m_rightFillAmount;
    // Not capped here: hits on a full bar take it past 1, and the listener has to limit what it
    // draws.
    bar += SPRAY_INCREASE;
    (isFirst ? GameplayEvents::UpdateFightLeftProgressBar : GameplayEvents::UpdateFightRightProgressBar).Raise(bar);
    // A full bar no longer drains, so the children can be sprayed one after the other; the game
    // ends with the hit that fills the second bar.
    if (m_leftFillAmount >= 1 && m_rightFillAmount >= 1) {
        GameplayEvents::MinigameInteraction.Raise(MiniGameTypes::BREAK_UP_FIGHT, ChoiceContext::SPRAY, 0);
        Finish();
    }
}

void BreakUpFightController::PackUp()
{
    GameplayEvents::MinigameProgressMade.Raise();
    m_fireExtinguisher->Stop(false);
    CameraManager::Instance()->ActivateCamera(Shot::BreakUpFight); // where both are to be seen
    Presence::Of(*m_cloud).Hide();
    // How the fight ended chooses the reaction: foamed children are extinguished, the others just
    // stop fighting.
    for (const auto& student : m_spawnedStudents)
        m_fireExtinguisherUsed ? student->Extinguished() : student->StopFighting();
}

void BreakUpFightController::CleanUp()
{
    m_fireExtinguisher->Stop(true);
    if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher())
        teacher->ResetTeacher();
    CameraManager::Instance()->ResetBreakUpFightFireExtinguisher();
}

void BreakUpFightController::OfferMoves(Moves& moves) const
{
    if (!IsRunning() || !m_fireExtinguisherUsed)
        return;
    // Aims at the first child until its bar is full, then at the last, as spraying a full one
    // gains nothing.
    const auto& target = m_leftFillAmount < 1 ? m_spawnedStudents.front() : m_spawnedStudents.back();
    FingerAim::OfferAim(moves, target->Owner()->WorldPosition() + glm::vec3(0, 0.7f, 0), 2);
}
