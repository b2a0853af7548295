/*
 * Runs the walk through the hall as a chain of coroutines. SetUp picks a variant, places the
 * children and the teacher and listens to the buttons; StartMiniGame then starts Patrol, which
 * walks to a stop, waits in Talk for a decision and turns back. A button only leaves a value in
 * m_choice, and Talk acts on it inside the routine. Each decision passes through Judge, and
 * m_currentStopPosition tells the methods whose turn it is. SetUp has to come first, as it fills
 * m_currentVariant and m_spawnedStudents, which the others index.
 */
#include "minigames/hall/HallMonitorMiniGameController.h"

#include "ads/vocabulary/AdLocations.h"
#include "boot/AudioAccess.h"
#include "engine/core/Random.h"
#include "engine/scene/Time.h"
#include "engine/window/Display.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/people/StudentManager.h"
#include "game/records/GameBuckets.h"
#include "game/records/TilbaGameSettings.h"
#include "game/stage/ClassRoomSpawner.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/hall/HallMonitorEvents.h"
#include "settings/PlayableSettings.h"
#include "toolkit/touch/FingerAim.h"

#include <algorithm>
#include <utility>

using Shot = CameraManager::GameplayCameras;
using Severity = StudentInformation::Severity;

namespace {

// A factor on the distance, so a larger one makes her slower: ten metres take 10 * 0.2 = 2
// seconds.
constexpr float WALK_SPEED_MULTIPLIER = 0.2f; // seconds a metre
constexpr float TurnTime = 1;
constexpr float TimeToReact = 1.5f;
constexpr float TASER_DELAY = 3;
// Without loss a full bar takes 200 hits. DOWN_MULTIPLIER eats ten hits' worth a second, so 60
// hits a second gain 0.3 - 0.05 = 0.25 and fill it in about 4 seconds; with ten or fewer it does
// not fill.
constexpr float SPRAY_INCREASE = 0.005f; // of the bar, for each hit
constexpr float DOWN_MULTIPLIER = 0.05f; // a second
constexpr int CardsAboutAChild = 3;
// The range is twice what lies below, so the aim reaches equally far to both sides of where the
// camera looks at the start. A yaw of 180 gives 110 to 250. Change both together, or the middle
// shifts.
constexpr glm::vec2 AimBelow{45, 70}, AimRange{90, 140}; // pitch and yaw

SceneObject* Eye()
{
    return CameraManager::Instance()->GetCamera(Shot::HallMonitor)->Owner();
}

glm::vec2 LowestAim()
{
    return glm::vec2(Eye()->EulerAngles()) - AimBelow;
}

} // namespace

// Sets both effects each time, so a later call with the other value leaves nothing of the earlier
// one.
void HallMonitorStudentPos::PlayVFX(bool happy) const
{
    if (m_happyVFX)
        m_happyVFX->SetActive(happy);
    if (m_sadVFX)
        m_sadVFX->SetActive(!happy);
}

HallMonitorMiniGameController::HallMonitorMiniGameController()
    : LessonController({.seconds = 1.5f, .camera = Shot::HallMonitorLevelComplete})
{
}

void HallMonitorMiniGameController::SetUp()
{
    ClassRoomSpawner::Instance()->SetupForHallMonitor();
    GameplayEvents::ToggleClassroomCosmetics.Raise(false, {});
    m_currentVariant = Random::Of(m_hallMonitorVariants);
    std::vector<Resource<Template>> waiting = StudentManager::Instance()->ChooseFrom(m_studentTemplates);
    Random::Shuffle(waiting); // nobody meets himself
    // With fewer children than places the list starts again: of 3 children in 4 places, the first
    // one in the shuffled list stands in the last place too.
    for (std::size_t i = 0; i < m_currentVariant.studentPositions.size(); ++i) {
        SceneObject* const place = m_currentVariant.studentPositions[i].standardRotation.Get();
        auto* const student = waiting.at(i % waiting.size())->Instantiate<Student>(place);
        student->Owner()->SetParent(Owner(), true);
        student->EnablePreciseHitboxes();
        student->Nervous();
        m_spawnedStudents.emplace_back(student);
    }
    // The last two places belong to the bully and his victim, so a variant needs at least two.
    // CurrentStudent counts by stops, and meets the bully at the last one only if there is one
    // place more than stops: with 3 stops and 4 places, index 2 is the bully and index 3 the
    // victim, who has no stop.
    m_spawnedStudents.at(m_spawnedStudents.size() - 2)->Bully();
    Victim()->Victim();

    m_currentTeacher = CharacterSelectionManager::Instance()->GetTeacher();
    m_currentTeacher->Show();
    m_currentTeacher->ClothesEnabled(false); // the player looks over her shoulder
    m_currentTeacher->SwapToDefaultCosmetic();
    m_currentTeacher->PlayRandomIdleStandAnimation(Teacher::IdlesThatWave());
    m_currentTeacher->Owner()->SetWorldPosition(m_entrance->WorldPosition());
    m_currentTeacher->Owner()->SetWorldRotation(m_entrance->WorldRotation());
    m_currentTeacher->LeadHallCamera();

    GameplayEvents::LetGoPressed += {this, &HallMonitorMiniGameController::ChooseLetGo};
    GameplayEvents::SendToPrinciplePressed += {this, &HallMonitorMiniGameController::ChoosePrincipal};
    GameplayEvents::SprayPressed += {this, &HallMonitorMiniGameController::ChooseSpray};
    GameplayEvents::StunPressed += {this, &HallMonitorMiniGameController::ChooseStun};
    GameplayEvents::StudentFoamed += {this, &HallMonitorMiniGameController::CountFoam};
}

void HallMonitorMiniGameController::StartMiniGame()
{
    StartRoutine(Patrol());
}

Routine HallMonitorMiniGameController::Patrol()
{
    // The counter is a member because the other methods find the current child by it. After the
    // loop it equals Sections() and stands for no stop, which OfferMoves checks.
    for (m_currentStopPosition = 0; m_currentStopPosition < Sections(); ++m_currentStopPosition) {
        // Raised before the walk, so the tag is announced while she is still on her way to him.
        if (IsOnBully())
            GameplayEvents::ShowBullyTag.Raise();
        co_await WalkToStop();
        co_await Talk();
        co_await Seconds(TimeToReact);
        if (!IsOnBully())
            co_await TurnBack();
    }
    Finish();
}

Routine HallMonitorMiniGameController::WalkToStop()
{
    const SceneObject& stop = *m_currentVariant.stopPositions[static_cast<std::size_t>(m_currentStopPosition)];
    const float way = glm::distance(m_currentTeacher->Owner()->WorldPosition(), stop.WorldPosition());
    Reply<> there;
    m_currentTeacher->WalkTo(stop.WorldPosition(), way * WALK_SPEED_MULTIPLIER, there);
    co_await there;
    Riredara::Audio->StopSFX(Sounds().concreteFootSteps);
    // These two react on her arrival, before she has turned to them.
    if (IsOnBully()) {
        CurrentStudent()->BullyReact();
        Victim()->VictimReact();
    }
    Reply<> turned;
    m_currentTeacher->RotateTo(stop.EulerAngles(), TurnTime, turned);
    co_await turned;
    // The bully does not turn to her; a pause as long as TurnTime stands in for it. Either way the
    // panel comes about two seconds after she arrives.
    if (IsOnBully()) {
        co_await Seconds(1);
    } else {
        const auto& place = m_currentVariant.studentPositions[static_cast<std::size_t>(m_currentStopPosition)];
        co_await Finished(
            Tween::WorldRotation(CurrentStudent()->Owner(), place.lookingAtTeacherRotation->WorldRotation(), TurnTime)
                .Ease(Easing::InOutSine));
    }
}

Routine HallMonitorMiniGameController::Talk()
{
    // Cleared before the cards are dealt, since ShowCards only ever adds to it. A bully gets no
    // cards, so for him it stays false. Clearing m_choice drops a press left over from the child
    // before.
    m_shouldSendToPrinciple = false;
    m_choice = Choice::None;
    if (IsOnBully())
        GameplayEvents::ShowBullyPanel.Raise();
    else
        ShowCards();
    while (true) { // until something has come of it: a film can be left
        co_await Until([this] { return m_choice != Choice::None; });
        const Choice choice = std::exchange(m_choice, Choice::None); // another may come while a film is asked for
        if (choice == Choice::LetGo) {
            LetGo();
            co_return;
        }
        if (choice == Choice::SendToPrincipal) {
            SendToPrincipal();
            co_return;
        }
        // Once the spray is unlocked no film is asked for. If the film was left, nothing returns
        // here, and the loop waits for another choice about the same child.
        if (choice == Choice::Spray) {
            if (!m_hasUnlockedSpray)
                co_await WatchFilm(AdLocations::Reward::HALL_SPRAY);
            if (m_hasUnlockedSpray || HasWatched()) {
                co_await Spray();
                co_return;
            }
        }
        if (choice == Choice::Stun) {
            // Unlike the spray, the stun gun keeps no unlocked state, so each use asks for a film.
            co_await WatchFilm(AdLocations::Reward::HALL_TASER);
            if (HasWatched()) {
                co_await Stun();
                co_return;
            }
        }
    }
}

void HallMonitorMiniGameController::ShowCards()
{
    const float wanted = GameManager::Instance()->GameSetting().MiniGameSettings.hallMonitorGoodInformationPercentage;
    const float good = NearestPlayable("hallMonitorGoodInformationPercentage", wanted, 0.0f, 1.0f);
    std::vector<const StudentInformation*> cards;
    for (int i = 0; i < CardsAboutAChild; ++i) {
        // Each card is drawn on its own, and one bad card is enough. With a share of 0.7 all three
        // are good in 0.7 * 0.7 * 0.7 = 0.343 of the cases, so about two children in three must go
        // to the principal.
        const bool isGood = Random::Between(0.0f, 1.0f) < good;
        cards.push_back(
            &m_informationManager.GetInformationOfType(isGood ? Severity::LET_GO : Severity::SEND_TO_PRINCIPLE));
        // Asks the card and not isGood, because the manager deals the other kind when it has none
        // of the wanted one.
        m_shouldSendToPrinciple |= cards.back()->severity == Severity::SEND_TO_PRINCIPLE;
    }
    GameplayEvents::ShowStudentInfo.Raise(cards);
}

void HallMonitorMiniGameController::LetGo()
{
    // The flag is false for the bully, so he needs a condition of his own to make letting him go
    // wrong.
    const bool isWrong = m_shouldSendToPrinciple || IsOnBully();
    Remember(isWrong ? HallMonitorResult::LET_GO_INCORRECT : HallMonitorResult::LET_GO_CORRECT,
             HallMonitorBullyResult::LET_GO);
    // WalkToStop left his rotation alone, so he is set to the identity rotation here, at once and
    // without a tween.
    if (IsOnBully())
        CurrentStudent()->Owner()->SetRotation(glm::quat(1, 0, 0, 0));
    Judge(!isWrong);
    CurrentStudent()->LetGo();
}

void HallMonitorMiniGameController::SendToPrincipal()
{
    if (m_shouldSendToPrinciple)
        GameplayEvents::StudentSentToPrincipal.Raise();
    Remember(m_shouldSendToPrinciple ? HallMonitorResult::PRINCIPAL_CORRECT : HallMonitorResult::PRINCIPAL_INCORRECT,
             m_bullyResult);
    Judge(m_shouldSendToPrinciple);
    CurrentStudent()->SendToPrinciple();
}

// The publisher has a place for the first two children, and one for the bully.
void HallMonitorMiniGameController::Remember(HallMonitorResult student, HallMonitorBullyResult bully)
{
    // The limit is also the size of m_studentResults and keeps the index inside it. Callers pass
    // both results and one is dropped; SendToPrincipal hands m_bullyResult back, which leaves it
    // as it was.
    if (m_currentStopPosition < 2)
        m_studentResults[m_currentStopPosition] = student;
    else
        m_bullyResult = bully;
}

// Letting go, the principal, foam and stun gun all end here, once for each child, so
// m_correctAnswers cannot pass Sections().
void HallMonitorMiniGameController::Judge(bool correct)
{
    if (correct && IsOnBully())
        GameplayEvents::BullyStopped.Raise();
    Riredara::Audio->PlaySFX(correct ? Sounds().menuPositive : Sounds().buttonNegative);
    GameplayEvents::DecisionReaction.Raise(correct);
    m_currentVariant.studentPositions[static_cast<std::size_t>(m_currentStopPosition)].PlayVFX(correct);
    m_correctAnswers += correct;
    GameplayEvents::MinigameProgressMade.Raise();
}

Routine HallMonitorMiniGameController::Spray()
{
    GameplayEvents::SprayRVUsedHallMonitor.Raise();
    Remember(HallMonitorResult::SPRAY, HallMonitorBullyResult::SPRAY);
    // Stun looks at m_hasUnlockedSpray later to report that both were used.
    m_rvUsed = RVMiniGameType::SPRAY;
    m_hasUnlockedSpray = true;
    m_fireExtinguisher->StartFireExtinguisher(Eye(), FireExtinguisher::Location::HALL_MONITOR, LowestAim(),
                                              LowestAim() + AimRange, CurrentStudent());
    m_isShowingSprayFTUE = !BucketFTUE::SeenHallMonitorSprayFtue();
    GameplayEvents::ShowHallMonitorSprayPanel.Raise(m_isShowingSprayFTUE);
    // Emptied before the wait below. After an earlier child the bar is still full and would end
    // this one at once.
    m_sprayFillAmount = 0;
    m_isSpraying = true;
    co_await Until([this] { return m_sprayFillAmount >= 1; });
    // From here CountFoam ignores flakes that still arrive, and OnFrame leaves the bar alone.
    m_isSpraying = false;
    Judge(true);
    GameplayEvents::HideHallMonitorSprayPanel.Raise();
    m_fireExtinguisher->Stop(false);
    m_currentTeacher->PlayRandomIdleStandAnimation(Teacher::IdlesThatWave());
    CurrentStudent()->SendToPrinciple(); // whoever else has got some foam stays
}

void HallMonitorMiniGameController::OnFrame()
{
    if (!m_isSpraying)
        return;
    // The bar drains on each frame but stops at zero, so a pause costs no more than what was
    // gained.
    m_sprayFillAmount = std::max(0.0f, m_sprayFillAmount - DOWN_MULTIPLIER * Time::Delta());
    GameplayEvents::UpdateHallMonitorProgressbar.Raise(m_sprayFillAmount);
}

// Counts a hit on whichever child the foam meets, not only on the current one.
void HallMonitorMiniGameController::CountFoam(Student* student)
{
    if (!m_isSpraying)
        return;
    if (IsOnBully()) {
        constexpr float Share = 0.3f; // of the rest of his way round to the player, with each flake
        // Each flake takes 0.3 of the angle that is left, so he turns fast at first and then
        // slower: after three flakes 0.7 * 0.7 * 0.7 = 0.343 of it remains.
        student->Owner()->SetRotation(glm::slerp(student->Owner()->Rotation(), glm::quat(1, 0, 0, 0), Share));
    }
    // The hint counts as seen with the first hit, not when it is shown, so who has hit nobody gets
    // it again. The exchange lets this run once for each spraying.
    if (std::exchange(m_isShowingSprayFTUE, false)) {
        BucketFTUE::SetSeenHallMonitorSprayFtue(true);
        GameplayEvents::HideHallMonitorSprayFTUE.Raise();
    }
    m_sprayFillAmount += SPRAY_INCREASE;
}

Routine HallMonitorMiniGameController::Stun()
{
    // Keeps an earlier use of the spray in the result, as the field holds a single value.
    m_rvUsed = m_hasUnlockedSpray ? RVMiniGameType::SPRAY_AND_TASER : RVMiniGameType::TASER;
    m_bullyResult = HallMonitorBullyResult::TASER;
    GameplayEvents::ShowStunGunUI.Raise();
    m_stunGun->StartFireExtinguisher(Eye(), LowestAim(), LowestAim() + AimRange, CurrentStudent());
    // Goes on with the first child that is hit, whoever it is; the current one is judged and sent
    // away.
    Reply<Student*> hit(GameplayEvents::StudentTasered);
    co_await hit;
    Riredara::Audio->PlaySFX(Sounds().electricZap);
    co_await Seconds(TASER_DELAY);
    Judge(true);
    CurrentStudent()->SendToPrinciple(); // others come to the results
}

Routine HallMonitorMiniGameController::TurnBack()
{
    Reply<> turned;
    m_currentTeacher->RotateTo(m_entrance->EulerAngles(), TurnTime, turned);
    co_await turned;
}

// Ends what may still be going on, such as foam, stun gun or foot steps, before the teacher is
// dressed again and hidden.
void HallMonitorMiniGameController::PackUp()
{
    m_isSpraying = false;
    m_fireExtinguisher->Stop(false);
    m_stunGun->Stop();
    Riredara::Audio->StopSFX(Sounds().concreteFootSteps);
    m_currentTeacher->ResetRotation();
    m_currentTeacher->HideStunGun();
    m_currentTeacher->SwapBackToCachedEquippedCosmetic();
    // The camera leaves from where she stood.
    constexpr float TimeToPass = 0.2f;
    m_currentTeacher->ClothesEnabled(true);
    m_currentTeacher->Hide();
    Tween::Delay(Owner(), TimeToPass).Then({m_currentTeacher.Get(), &Teacher::Come});
}

ClassResult HallMonitorMiniGameController::Result() const
{
    // Both totals count stops and not children, so the victim is left out: 3 stops with 4 children
    // give 3.
    return {.totalAnswers = Sections(),
            .papersCorrectlyMarked = m_correctAnswers,
            .totalStudents = Sections(),
            .screenType = ScreenType::HALL_MONITOR,
            .rvUsed = m_rvUsed,
            .hallMonitorStudent1Result = m_studentResults[0],
            .hallMonitorStudent2Result = m_studentResults[1],
            .hallMonitorBullyResult = m_bullyResult};
}

// Gives back what SetUp took: the teacher, the camera of the hall and the room.
void HallMonitorMiniGameController::CleanUp()
{
    m_currentTeacher->HideStunGun();
    m_currentTeacher->SwapBackToCachedEquippedCosmetic();
    m_currentTeacher->ResetTeacher();
    CameraManager::Instance()->ResetHallMonitor();
    ClassRoomSpawner::Instance()->ResetRoomToCategory();
}

void HallMonitorMiniGameController::OfferMoves(Moves& moves) const
{
    const bool hasStunGun = m_rvUsed == RVMiniGameType::TASER || m_rvUsed == RVMiniGameType::SPRAY_AND_TASER;
    // The stop is checked first, because CurrentStudent must not be asked once Patrol has passed
    // the last one.
    if (m_currentStopPosition < Sections() && (m_isSpraying || hasStunGun))
        FingerAim::OfferAim(moves, CurrentStudent()->Owner()->WorldPosition() + glm::vec3(0, 0.7f, 0), 2);
    moves.Choose(m_shouldSendToPrinciple ? "Principal" : "LetGo", m_shouldSendToPrinciple ? "LetGo" : "Principal");
    // For the bully the flag is false, so the line above names LetGo first; this takes it out
    // again for a player who does right.
    if (moves.DoesRight() && IsOnBully())
        moves.Avoid("LetGo");
}
