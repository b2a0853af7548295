/*
 * Runs the body scanner class as a chain of coroutines. Each arrival raises an event that starts
 * Check, which scans the child, waits for the player's choice and then awaits LetGo, PatDown or
 * TakeHostage before the next one's turn. The routines meet the screen through GameplayEvents:
 * they raise one to announce a step and await a Reply bound to another for the answer. m_found
 * carries the result of Search to Decide, and m_sprayFillAmount is shared by Spray and the foam
 * handler. Judge counts right verdicts, and Result sets them against the number of children. SetUp
 * has to fill the line before StartMiniGame listens for arrivals.
 */
#include "minigames/scan/ScanStudentsMiniGameController.h"

#include "ads/vocabulary/AdLocations.h"
#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "game/day/GameLevelManager.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/people/StudentManager.h"
#include "game/records/GameBuckets.h"
#include "game/records/GameDocuments.h"
#include "game/stage/ClassRoomSpawner.h"
#include "game/stage/PopUpTransition.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/scan/ScanEvents.h"
#include "minigames/scan/ScanStudentsMiniGame.h"
#include "settings/SettingsDocument.h"
#include "toolkit/popups/PopUpFullScreenFade.h"

#include <algorithm>
#include <cmath>
#include <utility>

using Shot = CameraManager::GameplayCameras;
using enum ItemQuality;

namespace {

constexpr float NO_OBJECTS_FOUND_DELAY = 2; // seconds
constexpr float DELAY_BEFORE_SHOW_DECISIONS = 1.5f;
constexpr float DOWN_MULTIPLIER = 0.05f; // of the foam's bar, a second
// Ten hits a second merely hold the bar against DOWN_MULTIPLIER: 10 * 0.005 = 0.05. At thirty a
// second it gains 0.15 - 0.05 = 0.1 and is full after about ten seconds.
constexpr float SPRAY_INCREASE = 0.005f; // of it, for each hit
constexpr glm::vec2 AimToEachSide{45, 70}; // pitch and yaw

constexpr glm::vec3 BesideVillain{0.47f, 0, -0.06f};
constexpr float TimeToStepIn = 0.6f;
constexpr float TimeToLower = 0.25f; // the teacher's arm
constexpr float TimeToComeClose = 0.7f; // of the camera

// The viewport runs from 0 to 1 across, so a figure is out below -0.3 or above 1.3. At 1.2 the
// distance from the middle is 0.7, less than 0.8, and part of it may still show. Height and depth
// are not looked at.
bool IsOutOfPicture(const SceneObject& figure)
{
    constexpr float HalfAFigure = 0.3f; // of the picture's width
    const float across = Camera::Main()->WorldToViewport(figure.WorldPosition()).x;
    return std::abs(across - 0.5f) > 0.5f + HalfAFigure;
}

} // namespace

ScanStudentsMiniGameController::ScanStudentsMiniGameController()
    : LessonController({.secondsToReact = 0.5f, // the scanner is above the teacher before he comes to it
                        .seconds = 1,
                        .isOverBefore = true})
{
}

// The cast is not checked at run time, so call this while the student manager holds the scanner's
// own line.
ScanStudentManager& ScanStudentsMiniGameController::Line()
{
    return static_cast<ScanStudentManager&>(*StudentManager::Instance()->CurrentManager());
}

Student* ScanStudentsMiniGameController::CurrentStudent()
{
    return StudentManager::Instance()->GetCurrentStudent();
}

void ScanStudentsMiniGameController::OnCreated()
{
    StartRoutine(SeeXRayOnce());
    m_scannerWand->Owner()->SetActive(false);
    // The wand tells when it gets hot or cools down, and the children still in the queue act on
    // it.
    m_scannerWand->OnHot += {this, &ScanStudentsMiniGameController::HoldBreath};
}

// The first picture of a camera takes longer than any other. It comes with the class's own first one, behind the start
// screen.
Routine ScanStudentsMiniGameController::SeeXRayOnce()
{
    // The group has to stay active until this frame is drawn, or its camera would make no picture
    // yet.
    co_await EndOfFrame();
    m_xrayCharacterGroup->SetActive(false);
}

void ScanStudentsMiniGameController::SetUp()
{
    ClassRoomSpawner::Instance()->SetUpForBodyScanner();
    GameplayEvents::ToggleClassroomCosmetics.Raise(false, {});
    LookAtScanner();
    // The villain is spawned before the others and on top of their number, which is why Sections
    // takes him off again.
    if (IsHostageLevel())
        Line().SpawnHostage();
    Line().SpawnStudents(SettingsDocument<ScannerMiniGameSettings>()->maxStudentsInQueue);
    // The pockets hang from the hips, so they move with the body. The villain gets none, and so
    // the code that asks for a child's pockets has to allow for null where he may be the one in
    // the scanner.
    for (const auto& student : Line().SpawnedStudentsList())
        if (!student->IsHostageTaker())
            m_pockets->Instantiate(student->Owner()->Find("Figure/Body/Hips"));
}

// With hostageEveryXLevels at 3, a villain is due after 0, 3, 6 finished sessions. At 0 or below
// he is due just for the very first session, and the remainder, which would divide by zero, is not
// taken. The level must also have reached hostageAppearsFirstInLevelX: a session that is due too
// early is skipped, not made up for later.
bool ScanStudentsMiniGameController::IsHostageLevel()
{
    const auto settings = SettingsDocument<ScannerMiniGameSettings>()->hostageSettings;
    const int scans = BucketGameplay::BodyScanMinigameSessionsComplete();
    const bool isDue = settings.hostageEveryXLevels > 0 ? scans % settings.hostageEveryXLevels == 0 : scans == 0;
    return isDue && GameLevelManager::Instance()->GetLevelNumber() >= settings.hostageAppearsFirstInLevelX;
}

// The villain stands in the line but is not judged, so six figures with him among them make five
// sections.
int ScanStudentsMiniGameController::Sections() const
{
    return Line().AmountOfStudents() - (Line().HostageStudent() ? 1 : 0);
}

void ScanStudentsMiniGameController::StartMiniGame()
{
    // Drops the camera that showed the queue, so that the shot chosen by LookAtScanner can take
    // over.
    m_lineCamera->SetPriority(0);
    GameplayEvents::StudentEnteredBodyScanner += {this, &ScanStudentsMiniGameController::Receive};
    GameplayEvents::LastStudentScanned += {this, &ScanStudentsMiniGameController::Finish};
    GameplayEvents::StudentFoamed += {this, &ScanStudentsMiniGameController::CountFoam};
}

// Called for each child that steps in. One that arrives after the class has ended starts no
// routine, so nothing asks the player about it.
void ScanStudentsMiniGameController::Receive()
{
    if (!HasFinished())
        StartRoutine(Check());
}

// Sees one child through from the scan to its leaving. The branches are awaited, not started
// beside this routine, so the line does not move on before the current child is dealt with.
Routine ScanStudentsMiniGameController::Check()
{
    co_await Scan();
    if (CurrentStudent()->IsHostageTaker()) {
        co_await TakeHostage();
    } else {
        // The reply is made before the event is raised. A press that came as soon as the event
        // went out would otherwise find nobody listening.
        Reply<bool> pressed(GameplayEvents::BodyScannerActionPressed);
        // False stands for a child about whom the player decides; TakeHostage raises the same
        // event with true.
        GameplayEvents::BodyScannerAnimationFinished.Raise(false);
        CurrentStudent()->PlayRandomIdleAnimation(0.2f);
        co_await pressed;
        if (pressed.Get())
            co_await LetGo();
        else
            co_await PatDown();
    }
    // The three outcomes meet here, the villain's too, to give the next one in the line its turn.
    StudentManager::Instance()->StudentFinished();
}

Routine ScanStudentsMiniGameController::Scan()
{
    Riredara::Audio->PlayOneShotSFX(Sounds().bodyScanned);
    m_xrayCharacterGroup->SetActive(true);
    // A general shadow for boys or girls is the fallback, in case no figure in the group bears the
    // child's name.
    m_shadow = CurrentStudent()->IsMale() ? m_maleXRay : m_femaleXRay;
    // The child's name has to start with the figure's, so a figure "Ann" would serve a child
    // "Ann(Clone)". If several fit, the last one wins. Each figure is switched off on the way
    // except the one with the camera, which lives in the same group and is needed for the picture.
    for (SceneObject* const figure : m_xrayCharacterGroup->Children()) {
        if (CurrentStudent()->Owner()->Name().starts_with(figure->Name()))
            m_shadow = figure; // some have one that is like them
        figure->SetActive(figure->Get<Camera>() != nullptr);
    }
    // This comes after the loop, which has just switched the chosen shadow off with the rest.
    m_shadow->SetActive(true);
    if (auto* const pockets = BodyCheckItemController::Of(CurrentStudent()))
        pockets->EnableItems(m_bodyCheckData);
    Reply<> scanned;
    m_scannerAnimator->PlayAnimation("BodyScanner-Scan", scanned);
    co_await scanned;
}

// Keeps the shadow on the child while it moves. Before the first scan there is no shadow, and
// without a current child nothing to follow.
void ScanStudentsMiniGameController::OnFrame()
{
    const Student* const student = CurrentStudent();
    if (!student || !m_shadow)
        return;
    // The whole group moves, camera included, but the next line turns just the shadow, so the
    // camera keeps its direction while the child turns in front of it.
    m_xrayCharacterGroup->SetWorldPosition(student->Owner()->WorldPosition());
    m_shadow->SetWorldRotation(student->Owner()->WorldRotation()); // the camera sees his back when the player does
}

// Gives the verdict on one child. Wrong answers count as progress as well; the sum below grows by
// 1 for a right one and by 0 for a wrong one.
void ScanStudentsMiniGameController::Judge(bool correct)
{
    Riredara::Audio->PlaySFX(correct ? Sounds().menuPositive : Sounds().buttonNegative);
    GameplayEvents::DecisionReaction.Raise(correct);
    m_numberOfCorrectAnswers += correct;
    GameplayEvents::MinigameProgressMade.Raise();
}

Routine ScanStudentsMiniGameController::LetGo()
{
    auto* const pockets = BodyCheckItemController::Of(CurrentStudent());
    // No pockets and pockets without anything forbidden come to the same: letting the child go was
    // right.
    const bool isWrong = pockets && pockets->HasForbiddenItems();
    Judge(!isWrong);
    co_await SendAway(GOOD);
}

// Plays the exit that fits the decision and returns when the child is gone. Detention and the
// principal start at once, while a released child shows its relief first and then walks.
Routine ScanStudentsMiniGameController::SendAway(ItemQuality decision)
{
    m_xrayCharacterGroup->SetActive(false); // it costs as much as the room
    Student& student = *CurrentStudent();
    student.UseAnimatorAvatar(decision == GOOD);
    Reply<> gone;
    if (decision == BAD) {
        student.SendToPrinciple(gone);
    } else if (decision == QUESTIONABLE) {
        student.PlayScannedDetention(gone);
    } else {
        Reply<> relieved;
        student.PlayRelievedAnimation(relieved);
        co_await relieved;
        // Told before the child walks off, and on release alone, since on the other two ways it
        // gets away with nothing.
        if (auto* const pockets = BodyCheckItemController::Of(&student))
            pockets->GetAwayWithIt();
        student.PlayScannerWalkAwayAnimation(gone);
    }
    const SceneObject& hips = *student.Owner()->Find("Figure/Body/Hips");
    // Whichever comes first ends the wait, so the player need not sit through the rest of a walk
    // that can no longer be seen. The lambda may hold references to locals because they live in
    // the coroutine's frame until the wait is over.
    co_await Until([&] { return gone.IsOver() || IsOutOfPicture(hips); });
}

// Searches the child in a close shot between two transitions. Empty pockets lead to a notice
// instead of a decision, and Judge is not called for them.
Routine ScanStudentsMiniGameController::PatDown()
{
    Reply<> open;
    // The child, teacher and camera are moved by a callback given to the transition, and the
    // search waits for the reply before it begins.
    PopUpTransition::Show({this, &ScanStudentsMiniGameController::BeginPatDown}, open);
    co_await open;
    const auto* const pockets = BodyCheckItemController::Of(CurrentStudent());
    if (pockets && pockets->HasActiveItemsRemaining()) {
        co_await Search();
        co_await Decide();
    } else {
        GameplayEvents::ShowNoObjectsFound.Raise();
        // Real seconds, so the notice stays as long even if game time is slowed or stopped.
        co_await RealSeconds(NO_OBJECTS_FOUND_DELAY);
    }
    Reply<> openAgain;
    PopUpTransition::Show({this, &ScanStudentsMiniGameController::EndPatDown}, openAgain);
    co_await openAgain;
}

void ScanStudentsMiniGameController::BeginPatDown()
{
    // The class can end while the transition is still running. Moving the child and the camera
    // then would disturb the end of the lesson.
    if (HasFinished())
        return;
    SceneObject& student = *CurrentStudent()->Owner();
    student.SetWorldPosition(m_patDownCharacterPos->WorldPosition());
    student.SetWorldRotation(m_patDownCharacterPos->WorldRotation());
    PutTeacherBack(); // or she would come to the results where she stood, if an error ends the search
    if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher()) {
        teacher->SwapToDefaultCosmetic();
        teacher->Hide(); // at the edge of the close shot one would see half of her
    }
    CameraManager::Instance()->ActivateCamera(Shot::BodyScanPatDown);
    const auto* const pockets = BodyCheckItemController::Of(CurrentStudent());
    // The same test by which PatDown chooses between a search and the notice: the wand shows up
    // just when there is something for it to find. Keep the two alike.
    m_scannerWand->Owner()->SetActive(pockets && pockets->HasActiveItemsRemaining());
}

// It ends with the first forbidden thing, or when the pockets are empty.
Routine ScanStudentsMiniGameController::Search()
{
    GameplayEvents::TogglePatDownGroup.Raise(true);
    m_scannerWand->SetCanMove(true);
    // May be dereferenced, because PatDown comes here after it has seen that the pockets exist and
    // hold something.
    BodyCheckItemController& pockets = *BodyCheckItemController::Of(CurrentStudent());
    pockets.CheckForTurn();
    // With two harmless things and then a forbidden one, the third find ends the loop. With two
    // harmless things alone, the second empties the pockets and m_found stays GOOD, which Decide
    // takes to mean that nothing was wrong.
    do {
        Reply<BodyCheckItem*> found(GameplayEvents::BodyScanItemFound);
        co_await found;
        // Kept in a member because Decide, the event it raises and OfferMoves read it after this
        // routine has ended.
        m_found = found.Get()->ItemData();
        if (m_found.itemQuality == GOOD)
            CurrentStudent()->PlayRandomStandingHappyAnimation();
        else
            CurrentStudent()->Nervous();
    } while (m_found.itemQuality == GOOD && pockets.HasActiveItemsRemaining());
    // The wand stops first, so no further find can come in while the child turns round and the
    // last one is being shown.
    m_scannerWand->SetCanMove(false);
    pockets.FaceForwards();
    co_await Seconds(DELAY_BEFORE_SHOW_DECISIONS);
}

Routine ScanStudentsMiniGameController::Decide()
{
    ScanStudentsMiniGame& wrapper = *ScanStudentsMiniGame::Instance();
    if (m_found.itemQuality == GOOD)
        CurrentStudent()->PlayRandomIdleAnimation(0.1f);
    else
        CurrentStudent()->PlayCharacterWaiting();
    // The listener gets a pointer to the member, not to a local, so it stays valid while the
    // player thinks.
    GameplayEvents::OnTimeToDecide.Raise(&m_found);
    ItemQuality decision = GOOD;
    for (bool isDecided = false; !isDecided;) { // a film can be left
        Reply<ItemQuality> pressed(GameplayEvents::ItemQualityDecisionMade);
        co_await pressed;
        decision = pressed.Get();
        // Release is free. Foam is free once one film has paid for it, and detention unless the
        // settings put a film before it. A first press on foam is therefore not free: if the film
        // is watched the decision stands, if not the loop waits for another press.
        const bool isFree = decision == GOOD || (decision == BAD && wrapper.HasUnlockedSpray())
            || (decision == QUESTIONABLE && !SettingsDocument<ScannerMiniGameSettings>()->isDetentionAnRV);
        if (!isFree)
            co_await WatchFilm(decision == BAD ? AdLocations::Reward::SCAN_SPRAY : AdLocations::Reward::SCAN_DETENTION);
        isDecided = isFree || HasWatched();
    }
    if (decision == BAD)
        co_await Spray();
    const bool isForbidden = m_found.itemQuality != GOOD;
    // Detention for a banned thing counts as right below, but it is the foam alone that reports it
    // as confiscated.
    if (decision == BAD && m_found.itemQuality == BAD)
        GameplayEvents::BannedItemConfiscated.Raise();
    // Right means that both sides agree on whether something was forbidden; how bad it was does
    // not matter. A QUESTIONABLE thing answered with BAD gives true == true and is right, a GOOD
    // one answered with detention gives false == true and is wrong.
    Judge(isForbidden == (decision != GOOD));
    co_await SendAway(decision);
}

Routine ScanStudentsMiniGameController::Spray()
{
    // By now the film has been watched or was not needed, so foam is free from here on, for later
    // children too.
    ScanStudentsMiniGame::Instance()->UnlockSpray();
    m_scannerWand->Owner()->SetActive(false);
    CurrentStudent()->EnablePreciseHitboxes();
    CameraManager& cameras = *CameraManager::Instance();
    SceneObject& eye = *cameras.GetCamera(Shot::HallMonitor)->Owner();
    const SceneObject& close = *cameras.GetCamera(Shot::BodyScanPatDown)->Owner();
    // The aiming camera takes the place of the close shot before it goes live, so the view does
    // not jump.
    cameras.SetHallMonitorPositionRotation(close.WorldPosition(), close.WorldRotation());
    cameras.ActivateCamera(Shot::HallMonitor);
    Teacher& teacher = *CharacterSelectionManager::Instance()->GetTeacher();
    teacher.ShowAt(*m_teacherSprayPosition);
    teacher.ClothesEnabled(false); // the player looks over her shoulder
    // Takes pitch and yaw and drops the roll. It is read after the camera was placed, since the
    // limits lie around its new direction: at pitch 10 and yaw 180 the player can aim from -35 to
    // 55 and from 110 to 250.
    const glm::vec2 ahead(eye.EulerAngles());
    m_fireExtinguisher->StartFireExtinguisher(&eye, FireExtinguisher::Location::HALL_MONITOR, ahead - AimToEachSide,
                                              ahead + AimToEachSide, CurrentStudent());
    GameplayEvents::ShowScanStudentSprayPanel.Raise(true);
    m_isSprayingStudent = true;
    // The bar sinks a little in each frame but not below zero, while CountFoam raises it in
    // between. At 0.996 one more hit makes 1.001, and the loop ends when it next wakes. There is
    // no time limit: without enough hits it goes on.
    for (m_sprayFillAmount = 0; m_sprayFillAmount < 1;) {
        m_sprayFillAmount = std::max(0.0f, m_sprayFillAmount - DOWN_MULTIPLIER * Time::Delta());
        GameplayEvents::UpdateScanFireExtinguisherProgressbar.Raise(m_sprayFillAmount);
        co_await NextFrame();
    }
    m_isSprayingStudent = false;
    GameplayEvents::ShowScanStudentSprayPanel.Raise(false);
    m_fireExtinguisher->Stop(false);
    teacher.PlayRandomIdleStandAnimation(Teacher::IdlesThatWave());
}

// Foam that lands outside the loop in Spray is ignored, so late drops cannot fill the bar for the
// next child.
void ScanStudentsMiniGameController::CountFoam(Student*)
{
    if (m_isSprayingStudent)
        m_sprayFillAmount += SPRAY_INCREASE;
}

void ScanStudentsMiniGameController::EndPatDown()
{
    // As in BeginPatDown, the class may have ended during the transition, and then its end decides
    // what is shown.
    if (HasFinished())
        return;
    CurrentStudent()->Owner()->SetActive(false);
    m_scannerWand->Owner()->SetActive(false);
    m_fireExtinguisher->ClearAllFoam();
    LookAtScanner();
    if (Line().CurrentStudentIndex() + 1 == Line().AmountOfStudents())
        StudentManager::Instance()->StudentFinished(); // nobody is left to look at
}

// Starts behind the child in the scanner: with index 1 in a line of 4, the children at 2 and 3
// react. They look afraid while the wand is hot and go back to idling when it is not.
void ScanStudentsMiniGameController::HoldBreath(bool hot)
{
    for (int i = Line().CurrentStudentIndex() + 1; i < Line().AmountOfStudents(); ++i)
        if (Student* const waiting = Line().GetStudentAtIndex(i))
            hot ? waiting->PlayRandomIdleFearAnimation() : waiting->PlayRandomIdleAnimation(0.2f);
}

// Bad theatre. Nobody is ever afraid.
Routine ScanStudentsMiniGameController::TakeHostage()
{
    Student& villain = *CurrentStudent();
    // Both replies listen from the start, though they are awaited much later, so an answer given
    // during the grab is not missed.
    Reply<> walksAway(GameplayEvents::HostageWalkedAway), rewarded(GameplayEvents::HostageRewardWatched);
    GameplayEvents::BodyScannerAnimationFinished.Raise(true);
    ClassRoomSpawner::Instance()->ToggleTeacherAreaVisibility(false);
    Reply<> grabbed;
    villain.PlayHostageGrabAnim(grabbed);
    m_hostageVictim = Line().SpawnHostageVictim();
    m_hostageVictim->DisableAllHitboxes(); // nobody aims at it
    m_hostageVictim->PlayGrabbedByHostageAnim();
    SceneObject& victim = *m_hostageVictim->Owner();
    const glm::vec3 there = victim.Position() + BesideVillain;
    // She starts one unit to the side and slides in. The tween is not awaited, so it runs along
    // with the grab and the change of camera.
    victim.SetPosition(there + glm::vec3(1, 0, 0)); // from where nobody looks
    Tween::Position(&victim, there, TimeToStepIn).Ease(Easing::OutQuad);
    CameraManager::Instance()->ActivateCamera(Shot::Hostage);
    Teacher& teacher = *CharacterSelectionManager::Instance()->GetTeacher();
    // The teacher slides away while the camera comes closer, and is put at her new place after
    // that, so she is not seen to jump.
    const glm::vec3 outOfPicture = teacher.Owner()->WorldPosition() - glm::vec3(0.3f, 0, 0);
    co_await Finished(Tween::WorldPosition(teacher.Owner(), outOfPicture, TimeToComeClose).Ease(Easing::InQuad));
    teacher.ShowAt(*m_teacherHostagePosition);
    teacher.GetUp();
    teacher.ShowStunGun();
    // The grab has been playing since before the teacher moved; it must be over before the victim
    // is tied to his body.
    co_await grabbed;
    victim.SetParent(villain.Owner()->Find("Figure/Body"), true); // his arm stays around her wherever he goes
    GameplayEvents::BodyScannerHostageFinishedGrabbingVictim.Raise();
    co_await Until([&] { return walksAway.HasCome() || rewarded.HasCome(); });
    // Asked first, so a film that was watched wins if both answers have come.
    if (rewarded.HasCome()) {
        co_await StunVillain();
    } else {
        // Her arm goes first: from further away she would stand before them.
        const glm::vec3 aside =
            CameraManager::Instance()->GetCamera(Shot::Hostage)->Owner()->WorldRotation() * glm::vec3(1, 0, 0);
        // The camera's rotation turns the x axis into the picture's sideways direction, so she
        // leaves across the screen wherever that camera looks.
        co_await Finished(Tween::WorldPosition(teacher.Owner(), teacher.Owner()->WorldPosition() + aside, TimeToLower)
                              .Ease(Easing::InQuad));
        LookAtScanner();
        Reply<> gone;
        villain.PlayHostageGrabWalkawayAnim(gone);
        m_hostageVictim->PlayGrabbedByHostageWalkawayAnim();
        const SceneObject& hips = *villain.Owner()->Find("Figure/Body/Hips");
        co_await Until([&] { return gone.IsOver() || IsOutOfPicture(hips); });
    }
    ClearHostage();
}

Routine ScanStudentsMiniGameController::StunVillain()
{
    // Listens before the aiming is enabled, so the signal cannot come too early to be heard.
    Reply<> ready(GameplayEvents::HostageStunGunReadyToFire);
    m_hostageCamera->Enable(*CameraManager::Instance()->GetCamera(Shot::Hostage)->Owner());
    co_await ready;
    Riredara::Audio->PlayOneShotSFX(Sounds().stunGunner);
    Reply<> stunned;
    // She has been a child of his body since the grab. Without this his fall would drag her along
    // while she plays her escape.
    m_hostageVictim->Owner()->SetParent(CurrentStudent()->Owner()->Parent(), true);
    CurrentStudent()->PlayHostageTakerTasedAnim(stunned);
    m_hostageVictim->PlayGrabbedByHostageEscapeAnim();
    co_await stunned;
    Reply<> covered;
    if (auto* const fade = PopUpBase::ShowPopup<PopUpFullScreenFade>(PopUpFullScreenFade::Prefab, {}, false))
        fade->DoFade(covered);
    // The screen has to be covered before ClearHostage takes the victim away and cuts to the
    // scanner.
    co_await covered;
}

void ScanStudentsMiniGameController::ClearHostage()
{
    // CleanUp does the same, for a class that ends while she is still held.
    if (m_hostageVictim)
        m_hostageVictim->Owner()->Destroy();
    LookAtScanner();
    CameraManager::Instance()->Cut();
}

// The teacher looks on from beside it, unless a hostage was taken.
void ScanStudentsMiniGameController::LookAtScanner()
{
    // Comes first because it shows the teacher; done after the next step, it would undo the
    // hiding.
    PutTeacherBack();
    if (Line().HostageStudent())
        CharacterSelectionManager::HideTeacher();
    else if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher())
        teacher->ShowAt(*m_teacherPosition);
    CameraManager::Instance()->ActivateCamera(Shot::BodyScan);
}

// Undoes what the search and the hostage scene do to the teacher: hiding, the default clothes, the
// stun gun. It is called without asking which of these applies, and does nothing if there is no
// teacher.
void ScanStudentsMiniGameController::PutTeacherBack()
{
    Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher();
    if (!teacher)
        return;
    teacher->Show();
    teacher->SwapBackToCachedEquippedCosmetic();
    teacher->HideStunGun();
    teacher->ResetTeacher();
}

// Puts away what may still be in use when the class ends in the middle of something: foam, the
// stun gun's sight, the wand. The flag goes first, so that foam still landing is no longer
// counted.
void ScanStudentsMiniGameController::PackUp()
{
    m_isSprayingStudent = false;
    m_fireExtinguisher->Stop(false);
    m_hostageCamera->Disable();
    m_scannerWand->Owner()->SetActive(false);
    m_scannerAnimator->PlayAnimation("BodyScanner-Leaves");
    ClassRoomSpawner::Instance()->ToggleTeacherAreaVisibility(true);
}

void ScanStudentsMiniGameController::LetTeacherReact()
{
    LessonController::LetTeacherReact();
    // Added to the usual reaction when fewer than half the answers were right; exactly half is not
    // bad enough.
    if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher();
        teacher && Result().ShareRight() < 0.5f)
        teacher->ReactBad(Teacher::TeacherBadReactionAnimStates::Bad03);
}

// A child searched with empty pockets is never judged but stays in the total. Of five children,
// three judged right, one wrong and one searched for nothing give 3 of 5.
ClassResult ScanStudentsMiniGameController::Result() const
{
    return {.totalAnswers = Sections(),
            .papersCorrectlyMarked = m_numberOfCorrectAnswers,
            .totalStudents = Sections(),
            .screenType = ScreenType::BODY_SCAN};
}

void ScanStudentsMiniGameController::CleanUp()
{
    if (m_hostageVictim)
        m_hostageVictim->Owner()->Destroy();
    PutTeacherBack();
    m_fireExtinguisher->ClearAllFoam();
    Line().DestroyStudents();
    // Spray moved this camera to the close shot, and others may want it at its own place.
    CameraManager::Instance()->ResetHallMonitor();
    ClassRoomSpawner::Instance()->ToggleTeacherAreaVisibility(true); // which a hostage has hidden
    ClassRoomSpawner::Instance()->ResetRoomToCategory();
}

// Offers the moves that make sense for the current child, with nothing to offer between children
// or after the end.
void ScanStudentsMiniGameController::OfferMoves(Moves& moves) const
{
    const Student* const student = CurrentStudent();
    if (!student || HasFinished())
        return;
    // The aim is a point 0.7 above the child's feet, or the villain's. The turn for each screen
    // width has to come from the thing in use, foam or stun gun.
    if (m_isSprayingStudent || student->IsHostageTaker())
        FingerAim::OfferAim(moves, student->Owner()->WorldPosition() + glm::vec3(0, 0.7f, 0), 2,
                            m_isSprayingStudent ? FingerAim::DegreesPerScreen : m_hostageCamera->DegreesPerScreen());
    m_scannerWand->OfferMoves(moves);
    const auto* const pockets = BodyCheckItemController::Of(student);
    const bool isForbidden = pockets && pockets->HasForbiddenItems();
    // The right answer is named first and the wrong one second, by the same test that LetGo uses
    // for its verdict. After a search, detention stands for any forbidden thing, which Decide
    // accepts as right.
    moves.Choose(isForbidden ? "PatDown" : "LetGo", isForbidden ? "LetGo" : "PatDown");
    const bool wasForbidden = m_found.itemQuality != GOOD;
    moves.Choose(wasForbidden ? "Detention" : "Release", wasForbidden ? "Release" : "Detention");
}
