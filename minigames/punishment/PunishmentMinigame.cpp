/*
 * Runs the scene at the end of a day, from the choice of a punishment to the results of the last
 * class. SetUp builds the stage, spawns the row and raises StartDecidePunishment; the answer comes
 * back as BeginPunishment or NoPunishmentSelected. Both ways meet in FinishBehindCurtain, which
 * leads to Finished: the punished way through EndPunishment and the controller's relief, the other
 * through Relieve. m_isOver guards the end, so that the stage is left once per SetUp, whether
 * Finished or Clean comes first.
 */
#include "minigames/punishment/PunishmentMinigame.h"

#include "boot/Riredara.h"
#include "engine/core/Random.h"
#include "game/analytics/GameAnalytics.h"
#include "game/day/MiniGameManager.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/people/StudentManager.h"
#include "game/records/GameBuckets.h"
#include "game/records/GameDocuments.h"
#include "game/stage/CameraManager.h"
#include "game/stage/ClassRoomSpawner.h"
#include "game/stage/PopUpTransition.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "game/vocabulary/GameScreenManager.h"
#include "minigames/punishment/PunishmentEvents.h"
#include "settings/SettingsDocument.h"

#include <algorithm>
#include <utility>

namespace {

constexpr float DELAY_BEFORE_FADE_TO_BLACK = 2; // seconds
constexpr float TimeToCheer = 0.7f;
constexpr float TimeBetweenDancers = 0.16f;

} // namespace

void PunishmentMiniGameController::OnCreated()
{
    GameplayEvents::BeginPunishment += {this, &PunishmentMiniGameController::Begin};
    GameplayEvents::EndPunishment += {this, &PunishmentMiniGameController::End};
    for (const auto& punishment : m_miniGames)
        punishment->Owner()->SetActive(false);
    if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher()) {
        teacher->ShowAt(*m_teacherPosition);
        teacher->PlayRandomIdleStandAnimation();
    }
}

void PunishmentMiniGameController::SetPunishment(const PunishmentData& punishmentData)
{
    const auto found = std::ranges::find_if(
        m_miniGames, [&](const auto& punishment) { return punishment->Type() == punishmentData.type; });
    // The current punishment stays as it was, which is none on a fresh controller; Begin and End
    // then do nothing.
    if (found == m_miniGames.end())
        return Debugger::Error("No PunishmentController setup for " + NameOf(punishmentData.type));
    m_currentPunishment = *found;
    m_currentPunishment->Config();
}

void PunishmentMiniGameController::Begin()
{
    if (m_currentPunishment)
        m_currentPunishment->BeginPunishment();
}

void PunishmentMiniGameController::End()
{
    // Emptied first, so a second EndPunishment event finds nothing to end. From here on
    // CurrentPunishment gives null, which also ends the loop of the hand that shows how to hang
    // students.
    if (const auto punishment = std::exchange(m_currentPunishment, {}))
        punishment->EndPunishment();
}

void PunishmentMinigame::OnCreated()
{
    GameplayEvents::BeginPunishment += {this, &PunishmentMinigame::HideReasons};
    GameplayEvents::NoPunishmentSelected += {this, &PunishmentMinigame::LetGo};
    GameplayEvents::TrapdoorButtonPressed += {this, &PunishmentMinigame::DropStudent};
}

void PunishmentMinigame::SetUp()
{
    m_isOver = false;
    ClassRoomSpawner::Instance()->SetUpForPunishment();
    GameScreenManager::ReplaceAllScreens(GameScreenManager::GAME_SCREEN);
    GameplayEvents::ShowInfoButton.Raise(false);
    GameplayEvents::GameStarted.Raise();
    GameplayEvents::ToggleClassroomCosmetics.Raise(true, {});

    const PunishmentData& punishment = Choose();
    BucketGameplay::SetLastPunishmentPlayed(NameOf(punishment.type));
    m_spawnedController = ControllerTemplate()->Instantiate<PunishmentMiniGameController>(m_parent.Get());
    // The punishment's Config runs in here, before this round's students are spawned, so it cannot
    // count on them.
    m_spawnedController->SetPunishment(punishment);
    StudentManager::Instance()->Spawn(NUMBER_OF_STUDENTS);
    for (const auto& student : PunishmentController::Row()) {
        student->PlayRandomIdleFearAnimation();
        student->EnablePreciseHitboxes();
        student->ShowPaper(false);
    }
    m_confession = StartRoutine(Confess());
    CameraManager::Instance()->ActivateCamera(CameraManager::GameplayCameras::Punishment);
    // Raised last, when controller and row are in place for whoever listens. The pointer leads
    // into m_punishments, so it stays good after SetUp returns.
    GameplayEvents::StartDecidePunishment.Raise(&punishment);
}

// As the publisher has ordered them; after that any but the last one.
const PunishmentData& PunishmentMinigame::Choose() const
{
    const auto settings = SettingsDocument<PostTilbaGameSettings>();
    const auto played = static_cast<std::size_t>(std::max(0, BucketGameplay::NumberOfPunishmentsPlayed()));
    // An order of 3 names serves played counts 0, 1 and 2; from 3 on chance decides.
    if (settings->usePunishmentOrder && played < settings->punishmentOrder.size()) {
        const std::string& name = settings->punishmentOrder[played];
        // An unknown name falls back to SLIME. The warning below still comes then, since the name
        // differs from that of the type.
        const auto type = FromName<PunishmentType>(name).value_or(PunishmentType::SLIME);
        const auto found = std::ranges::find(m_punishments, type, &PunishmentData::type);
        if (found == m_punishments.end() || name != NameOf(type))
            WarnOnce("There is no punishment \"" + name + "\", which punishmentOrder names.");
        if (found != m_punishments.end())
            return *found;
    }
    std::vector<const PunishmentData*> candidates;
    // A single punishment is kept although it was the last one played, or there would be no
    // candidate. The pick is dereferenced, so m_punishments must not be empty.
    for (const PunishmentData& punishment : m_punishments)
        if (m_punishments.size() < 2 || NameOf(punishment.type) != BucketGameplay::LastPunishmentPlayed())
            candidates.push_back(&punishment);
    return *Random::Of(candidates);
}

// One after the other, or nobody is understood
Routine PunishmentMinigame::Confess()
{
    for (const auto& student : PunishmentController::Row()) {
        student->TogglePunishmentSpeechBubble(true);
        co_await Seconds(0.15);
    }
}

void PunishmentMinigame::HideReasons()
{
    // Stopped first, or a confession still under way would open further bubbles after they were
    // hidden.
    m_confession.Stop();
    for (const auto& student : PunishmentController::Row())
        student->TogglePunishmentSpeechBubble(false);
}

void PunishmentMinigame::LetGo()
{
    // A second press, or one after the end, must not start another farewell.
    if (m_isOver || m_noPunishmentsRoutine.IsRunning())
        return;
    HideReasons();
    m_noPunishmentsRoutine = StartRoutine(Relieve());
}

// The students cheer one by one, up to 0.5 seconds apart, then leave 0.16 seconds apart. The last
// wait is 2 - 0.7 = 1.3 seconds, so for a row of four it takes 0.7 + 0.64 + 1.3 = 2.64 seconds
// from the last cheer to the curtain.
Routine PunishmentMinigame::Relieve()
{
    for (const auto& student : PunishmentController::Row()) {
        co_await Seconds(Random::Between(0.0f, 0.5f));
        student->PlayRandomStandingHappyAnimation();
    }
    co_await Seconds(TimeToCheer);
    for (const auto& student : PunishmentController::Row()) { // one behind the other
        student->DanceOut();
        co_await Seconds(TimeBetweenDancers);
    }
    co_await Seconds(DELAY_BEFORE_FADE_TO_BLACK - TimeToCheer);
    FinishBehindCurtain();
}

void PunishmentMinigame::FinishBehindCurtain()
{
    PopUpTransition::Show({this, &PunishmentMinigame::Finished});
}

void PunishmentMinigame::DropStudent(int index)
{
    if (Student* const student = StudentManager::Instance()->GetStudentAtIndex(index))
        student->PlayFallIntoTrapdoor();
}

PunishmentController* PunishmentMinigame::CurrentPunishment() const
{
    return m_spawnedController ? m_spawnedController->CurrentPunishment() : nullptr;
}

void PunishmentMinigame::ForceComplete()
{
    MiniGameManager::Instance()->FinishMiniGame();
}

void PunishmentMinigame::Finished()
{
    // Both the curtain and a failure lead here, and Clean may have come before; the punishment is
    // counted and the results are shown once.
    if (m_isOver)
        return;
    LeaveStage();
    GameplayEvents::MiniGameFinished.Raise(MiniGameTypes::PUNISHING);
    CameraManager::Instance()->ActivateCamera(CameraManager::GameplayCameras::Home);
    BucketGameplay::IncrementAndSetNumberOfPunishmentsPlayed(1);
    ShowResults();
}

// The results of the last class are told in its room, by the teacher.
void PunishmentMinigame::LeaveStage()
{
    // Set before anything is torn down, so that Finished and Clean can both call this. It starts
    // as true, so a Clean without a SetUp leaves the stage alone.
    if (std::exchange(m_isOver, true))
        return;
    m_confession.Stop();
    m_noPunishmentsRoutine.Stop();
    if (m_spawnedController)
        m_spawnedController->Owner()->SetActive(false);
    for (const auto& student : PunishmentController::Row())
        student->Owner()->SetActive(false);
    if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher())
        teacher->ResetTeacher();
    ClassRoomSpawner::Instance()->ResetRoomToCategory();
}

void PunishmentMinigame::Clean()
{
    ProjectAnalyticsHandler::SendGameOverEvent(MiniGameTypes::PUNISHING);
    // Comes before the students are destroyed, because LeaveStage still walks the row to switch
    // them off.
    LeaveStage();
    if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher())
        teacher->PlayRandomIdleStandAnimation();
    StudentManager::Instance()->DestroyStudents();
    if (m_spawnedController)
        m_spawnedController->Owner()->Destroy();
    m_spawnedController = nullptr;
}
