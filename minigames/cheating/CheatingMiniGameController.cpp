/*
 * Lets one seated student at a time cheat, and the player catches him by keeping him in view until
 * a timer is full. Two strands share m_currentFocusTimer, m_isFocused and
 * m_currentlyCheatingStudent: the routines Supervise and LetCheat pick the cheater and wait, while
 * OnFrame turns the camera, casts a ray from it and moves the timer. SetUp has to fill
 * m_activeStudents before StartMiniGame starts the routine. The game ends when enough are caught
 * or nobody is left.
 */
#include "minigames/cheating/CheatingMiniGameController.h"

#include "boot/AudioAccess.h"
#include "engine/core/Random.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Reply.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/cheating/CheatingEvents.h"
#include "toolkit/TagsAndLayers.h"

#include <algorithm>
#include <utility>

using Shot = CameraManager::GameplayCameras;

namespace {

constexpr float MAX_FOCUS_DISTANCE = 100;
constexpr glm::vec2 MinView{-20, 90}, MaxView{25, 260}; // pitch and yaw

// The wide camera, even while the zoomed one is active: aim and ray both start from it, so zooming
// doesn't shift what is looked at.
SceneObject& Eye()
{
    return *CameraManager::Instance()->GetCamera(Shot::Cheating)->Owner();
}

} // namespace

void CheatingMiniGameController::SetUp()
{
    m_activeStudents = Seated();
    for (const auto& student : m_activeStudents) {
        student->EnablePreciseHitboxes();
        student->PlayRandomTestAnimation();
    }
    CharacterSelectionManager::HideTeacher();
    GameplayEvents::ToggleClassroomCosmetics.Raise(true, {});
}

void CheatingMiniGameController::StartMiniGame()
{
    CameraManager::Instance()->CheatingStandUp();
    m_aim = FingerAim(EulerFromRotation(Eye().WorldRotation()), MinView, MaxView);
    m_isShowingFTUE = !BucketFTUE::SeenCheatingFtue();
    m_hasSeenFTUEStudentCheating = BucketGameplay::SeenStudentCheating();
    FingerAim::ShowWayBack(&*m_middle);
    GameplayEvents::ShowCheatingUI.Raise(m_isShowingFTUE);
    StartRoutine(Supervise());
}

Routine CheatingMiniGameController::Supervise()
{
    while (m_amountOfCheatersFound < AMOUNT_OF_CHEATERS_FOUND_TO_COMPLETE_GAME && !m_activeStudents.empty()) {
        co_await Seconds(Random::Between(m_minShowCheaterDelay, m_maxShowCheaterDelay));
        // Waits until this turn is over, so no two students cheat at once. The loop's condition
        // keeps the list from being empty here.
        co_await LetCheat(Random::Of(m_activeStudents));
    }
    Finish();
}

// The student is taken by value: the routine outlives the call, and erases him from the very list
// he was picked from.
Routine CheatingMiniGameController::LetCheat(Ref<Student> student)
{
    const bool left = LeansLeft(student.Get());
    ++m_totalCheatersShown;
    m_currentlyCheatingStudent = student;
    // Forgotten as the watched one, so that he can feel watched again once he has stopped
    // cheating.
    m_watched = m_watched == student ? nullptr : m_watched;
    if (!m_hasSeenFTUEStudentCheating)
        PointAt(*student, left);

    // CheckFocus fills the timer frame by frame; every wait below also ends as soon as it is full,
    // so a catch cuts the animation short.
    const auto isCaught = [this] { return m_currentFocusTimer >= m_focusTimer; };
    Reply<> leaning;
    student->StartCheating(left, leaning);
    co_await Until([&] { return leaning.IsOver() || isCaught(); });
    while (!isCaught()) {
        Reply<> copied;
        student->PlayIdleCheating(left, copied);
        co_await Until([&] { return copied.IsOver() || isCaught(); });
        // He gives up only after a whole round of copying, and only if nobody is looking at him at
        // that moment.
        if (!isCaught() && !m_isFocused && m_hasSeenFTUEStudentCheating) { // the very first one never stops by itself
            // From here on this turn can't end in a catch: the timer isn't asked again before the
            // routine returns.
            m_currentlyCheatingStudent = nullptr;
            Reply<> innocent;
            student->PlayEndCheating(left, innocent);
            co_await innocent;
            student->PlayRandomTestAnimation();
            co_return;
        }
    }

    Riredara::Haptics->Trigger(HapticType::HEAVY);
    student->TogglePointerAboveCharacter(false);
    Reply<> gone;
    student->SpottedCheating(left, gone);
    if (m_crib.Get())
        m_crib->Instantiate(student->Owner()); // it goes with the child
    BucketGameplay::SetSeenStudentCheating(true);
    m_hasSeenFTUEStudentCheating = true;
    ++m_amountOfCheatersFound;
    // He can't be picked again, nor does he run out with the others in PackUp.
    std::erase(m_activeStudents, student);
    m_currentlyCheatingStudent = nullptr;
    GameplayEvents::MinigameProgressMade.Raise();
    GameplayEvents::CheaterFound.Raise();
    co_await gone;
}

// To where there is somebody to copy from
bool CheatingMiniGameController::LeansLeft(const Student* student) const
{
    // Whole-number division gives the column: 0 leans left, 1 either way by even chance, and those
    // beyond it right.
    const std::size_t column = SeatOf(student) / SeatsInColumn;
    return column == 0 || (column == 1 && Random::Chance(0.5f));
}

void CheatingMiniGameController::PointAt(Student& student, bool left)
{
    constexpr float Aside = 0.25f; // where the head will be
    student.TogglePointerAboveCharacter(true);
    SceneObject* const pointer = student.Owner()->Find("Pointer");
    Tween::Position(pointer, pointer->Position() + glm::vec3(left ? -Aside : Aside, 0, 0), 0.8f)
        .Ease(Easing::InSine)
        .After(0.5f)
        .Unscaled();
}

void CheatingMiniGameController::OnFrame()
{
    if (!IsRunning())
        return;
    LookAround();
    CheckFocus();
    GameplayEvents::UpdateCheatingFocus.Raise(m_currentFocusTimer / m_focusTimer);
}

void CheatingMiniGameController::LookAround()
{
    const FingerAim::Finger finger = m_aim.Follow();
    if (finger == FingerAim::Finger::Held)
        CameraManager::Instance()->SetCheatingRotation(m_aim.Rotation());
    // The exchange runs only when a finger comes down, so the hint stays until the first touch and
    // is recorded once.
    if (finger == FingerAim::Finger::Down && std::exchange(m_isShowingFTUE, false)) {
        BucketFTUE::SetSeenCheatingFtue(true);
        GameplayEvents::HideCheatingFTUE.Raise();
    }
}

void CheatingMiniGameController::CheckFocus()
{
    const auto hit = Physics::Cast({Eye().WorldPosition(), Eye().WorldRotation() * glm::vec3(0, 0, 1)},
                                   MAX_FOCUS_DISTANCE, Layers::Mask(TagsAndLayers::LAYER_DEFAULT));
    // The collider that was hit may sit on a part of the body, so the student is looked for among
    // its parents.
    Student* const seen = hit ? hit->collider->Owner()->GetInParents<Student>() : nullptr;
    const bool isOnCheater = seen && seen->IsCheating();
    SetFocused(isOnCheater);
    if (isOnCheater)
        m_haptics.Tick();
    // Looking away drains the timer instead of emptying it: with a multiplier of 2, half a second
    // away costs one second of focus. The clamp's upper end still counts as caught, since isCaught
    // asks for >=.
    const float step = isOnCheater ? Time::Delta() : -Time::Delta() * m_unfocusSpeedMultiplier;
    m_currentFocusTimer = std::clamp(m_currentFocusTimer + step, 0.0f, m_focusTimer);
    if (seen != m_currentlyCheatingStudent)
        NoticeWatched(seen);
}

void CheatingMiniGameController::SetFocused(bool focused)
{
    // Called in each frame, but camera and sound change only when the focus does.
    if (std::exchange(m_isFocused, focused) == focused)
        return;
    CameraManager& cameras = *CameraManager::Instance();
    cameras.ActivateCamera(focused ? Shot::CheatingZoomed : Shot::Cheating);
    if (focused) {
        Riredara::Audio->PlayOneShotSFX(Sounds().cheatingScanner);
        if (m_currentlyCheatingStudent) {
            cameras.SetCheatingZoom(static_cast<float>(DeskOf(m_currentlyCheatingStudent.Get()).fieldOfView()));
            cameras.FocusOn(Shot::CheatingZoomed, m_currentlyCheatingStudent->Owner()->WorldPosition());
        }
    }
}

// It writes like an angel as long as it is looked at, and a little longer.
void CheatingMiniGameController::NoticeWatched(Student* student)
{
    const bool isHonest = std::ranges::find(m_activeStudents, Ref(student)) != m_activeStudents.end();
    // Only on a change of student, or the reaction would start anew in each frame. Those already
    // caught are no longer in the list.
    if (student && isHonest && m_watched != student)
        student->FeelWatched();
    m_watched = student;
}

void CheatingMiniGameController::PackUp()
{
    FingerAim::HideWayBack();
    // Brings back the wide camera if the game ended while zoomed in.
    SetFocused(false);
    GameplayEvents::MinigameInteraction.Raise(MiniGameTypes::CHEATING, ChoiceContext::NO_CHOICE, 0);
    GameplayEvents::HideCheatingUI.Raise();
    OneByOne(m_activeStudents, &Student::RunOut);
}

ClassResult CheatingMiniGameController::Result() const
{
    // Both totals count turns, not children: five turns with three catches give 5, 3 and 5, even
    // if one child had two of the turns.
    return {.totalAnswers = m_totalCheatersShown,
            .papersCorrectlyMarked = m_amountOfCheatersFound,
            .totalStudents = m_totalCheatersShown,
            .screenType = ScreenType::CHEATING};
}

void CheatingMiniGameController::CleanUp()
{
    CameraManager::Instance()->ResetCheatingRotation();
}

void CheatingMiniGameController::OfferMoves(Moves& moves) const
{
    if (!IsRunning())
        return;
    // A right move aims at the current cheater, and there is none between turns; a wrong one aims
    // at the first student left, whoever that is.
    const Student* const target = moves.DoesRight() ? m_currentlyCheatingStudent.Get() : m_activeStudents.front().Get();
    if (target && !m_isFocused)
        FingerAim::OfferAim(moves, target->Owner()->WorldPosition() + glm::vec3(0, 0.75f, 0), 0.6f);
}
