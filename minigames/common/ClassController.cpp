/*
 * Takes a class from the press on play to the class after it. Begin starts the play, and Finish
 * ends it and starts Leave, which waits for the End of the derived kind. A lesson keeps its wage
 * and goes on to its results; a micro game cheers and goes behind the curtain to its ad. If End
 * throws, Leave goes to the curtain directly, so the day moves on either way.
 */
#include "minigames/common/ClassController.h"

#include "engine/animation/Tween.h"
#include "engine/scene/Guard.h"
#include "engine/scene/Reply.h"
#include "game/analytics/GameAnalytics.h"
#include "game/day/GameLevelManager.h"
#include "game/day/MiniGameManager.h"
#include "game/day/WageManager.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/stage/PopUpTransition.h"
#include "game/vocabulary/GameplayEvents.h"
#include "toolkit/Tovalo.h"

namespace {

void GoToNextClass()
{
    MiniGameManager::Instance()->FinishMiniGame();
    MiniGameManager::Instance()->MiniGameComplete(true);
    CameraManager::Instance()->Cut(); // the curtain may have risen behind an ad
}

void EndStage(MiniGameTypes kind, RVMiniGameType film)
{
    StageAnalyticsEvents::SendStageEnd();
    GoToNextClass();
    ProjectAnalyticsHandler::SendGameOverEvent(kind, ProjectAnalyticsHandler::RewardType::NONE, film);
}

} // namespace

void ClassController::Begin()
{
    m_hasBegun = true;
    // A failure before play is only noted by OnFailed; the class then ends here, without
    // StartMiniGame.
    if (m_hasFailed)
        Finish();
    else
        Guard(*this, [this] { StartMiniGame(); });
}

void ClassController::Finish()
{
    // Play, a failure and ForceComplete may all ask for the end; whoever comes second changes
    // nothing.
    if (std::exchange(m_hasFinished, true))
        return;
    // This has to come before Leave is started, or Leave would be stopped with the rest.
    StopRoutines();
    Tween::KillAllOf(this);
    // Guarded, so that an error while packing up doesn't keep Leave from starting.
    Guard(*this, [this] { PackUp(); });
    StartRoutine(Leave());
}

void ClassController::OnFailed()
{
    m_hasFailed = true;
    if (m_hasBegun)
        Finish();
}

Routine ClassController::Leave()
{
    try {
        co_await End();
        co_return;
    } catch (...) {
        TellOfError(*this);
    }
    LeaveBehindCurtain();
}

void ClassController::LeaveBehindCurtain()
{
    PopUpTransition::Show(&GoToNextClass);
}

Routine ClassController::WatchFilm(const char* place)
{
    Reply<> watched, left;
    Tovalo::ShowRewardAd(place, watched, left);
    // Both replies live in this routine's frame, so the lambda may hold them by reference while it
    // waits. Only a film watched to its end sets m_hasWatched.
    co_await Until([&] { return watched.HasCome() || left.IsOver(); });
    m_hasWatched = watched.HasCome();
}

Routine LessonController::End()
{
    CompletedFTUE(); // here already, to be kept with the class: the player may leave over its results
    GameLevelManager::Instance()->KeepClass(WageManager::Instance()->GetWage(Result().ShareRight()));
    co_await Seconds(m_ending.secondsToReact);
    // FinishMiniGame is called once on either path: here, before the camera moves, or further
    // down, after it has arrived.
    if (m_ending.isOverBefore)
        MiniGameManager::Instance()->FinishMiniGame();
    Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher();
    if (teacher && m_ending.camera == CameraManager::GameplayCameras::LevelComplete) {
        teacher->ClothesEnabled(true);
        teacher->Come();
    }
    CameraManager& cameras = *CameraManager::Instance();
    cameras.AwaitResults();
    cameras.ActivateCamera(m_ending.camera);
    co_await Seconds(m_ending.seconds);
    cameras.MakeRoomForResults();
    GameplayEvents::CameraPanningFinished.Raise();
    if (!m_ending.isOverBefore)
        MiniGameManager::Instance()->FinishMiniGame();
    // Subscribed before the screen is asked for, so that the event can't be missed.
    GameplayEvents::LevelCompleteScreenShowing += {this, &LessonController::LetTeacherReact};
    GameLevelManager::Instance()->TryShowLevelCompleteScreen(Result(), {this, &LessonController::CompletedFTUE});
}

void LessonController::LetTeacherReact()
{
    GameplayEvents::TeacherReact.Raise(Result().ShareRight());
}

Routine MicroGameController::End()
{
    GameLevelManager::Instance()->KeepClass();
    co_await Seconds(m_ending.secondsToReact);
    GameplayEvents::ShowMicroGameCompleteUI.Raise();
    co_await Seconds(m_ending.secondsToCheer);
    // Told here, the end of the stage must not be told again, so GoOnBehindCurtain then passes
    // GoToNextClass instead of endStage.
    if (m_ending.isStageOverBeforeAd)
        StageAnalyticsEvents::SendStageEnd();
    PopUpTransition::Show({this, &MicroGameController::GoOnBehindCurtain});
}

void MicroGameController::GoOnBehindCurtain()
{
    // Kind and film are copied now: the callback runs after the ad, and EndStage moves on to the
    // next class before it reports them.
    const MiniGameTypes kind = MiniGameManager::Instance()->GetCurrentMiniGame();
    const Callback<> endStage = [kind, film = m_filmUsed] { EndStage(kind, film); };
    Tovalo::ShowInterstitialAd(m_ending.ad, m_ending.isStageOverBeforeAd ? &GoToNextClass : endStage);
}
