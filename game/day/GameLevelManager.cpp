/*
 * Carries a class from the play button to its results, and keeps progress and pay in step with
 * what is saved. GameStarted opens a stage; when the class is over, TryShowLevelCompleteScreen
 * puts a punishment or an ad before the result screen. KeepClass, PayForClass and TellDayIsWon
 * rewrite one saved record of level, class and wage in turn, and SettleFinishedClass reads it at
 * the next start to do what was left undone. The numbers of level and class come from the
 * ProgressManager, not from fields here.
 */
#include "game/day/GameLevelManager.h"

#include "ads/vocabulary/AdLocations.h"
#include "boot/AdsAccess.h"
#include "boot/CoreServices.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "game/day/LevelPips.h"
#include "game/day/MiniGameManager.h"
#include "game/day/WageManager.h"
#include "game/quality/QualitySettingsManager.h"
#include "game/questions/DifficultyManager.h"
#include "game/records/GameBuckets.h"
#include "game/records/GameDocuments.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "progress/ProgressManager.h"
#include "progress/UseStatsManager.h"
#include "settings/SettingsDocument.h"
#include "toolkit/popups/PopUpFullScreenFade.h"
#include "toolkit/Tovalo.h"

#include <algorithm>

namespace {

constexpr int Saved = -1; // level or stage
constexpr int PaidButUntold = -1; // in place of its wage: a last class that the publisher hasn't heard of

ProgressManager& Progress()
{
    return *Riredara::GameCore->progress;
}

const LevelData::Level& LevelOf(int currentClass)
{
    static const LevelData::Level s_none;
    // The levels are laid end to end: with amounts of 3 and 5, classes 0 to 2 fall into the first
    // and 3 to 7 into the second. Beyond the end the last one goes on.
    int levels = 0;
    for (const LevelData::Level& level : LevelData::Instance().levels)
        if (levels += level.amountOfLevels; levels > currentClass)
            return level;
    return LevelData::Instance().levels.empty() ? s_none : LevelData::Instance().levels.back();
}

} // namespace

void GameLevelManager::Init()
{
    GameplayEvents::GameStarted += {this, &GameLevelManager::StartStage};
    GameplayEvents::RestartedGame += {this, &GameLevelManager::GoOnWithDay};
}

void GameLevelManager::OnStarted()
{
    Riredara::Ads->SetBannerAdsEnabled(true);
    GoOnWithDay();
}

// Who starts again in the middle of a day goes on with its lesson, and is paid what it promised.
void GameLevelManager::GoOnWithDay()
{
    MiniGameManager::Instance()->SetMiniGameOrder(); // whoever hears of the lesson asks for its classes
    // Needs the order set above, as IsLastClassForTheDay asks for the number of classes, and must
    // come before LevelOf below, as it may move CurrentClass on.
    SettleFinishedClass();
    DifficultyManager& difficulty = *DifficultyManager::Instance();
    difficulty.TrySetFirstCatagory(QuestionCategory::GENERALKNOWLEDGE);
    if (BucketGameplay::MaxWagePerMiniGame() == 0)
        WageManager::Instance()->AssignValues({QuestionCategory::GENERALKNOWLEDGE});
    if (difficulty.HasSelectedCatagory())
        GameplayEvents::ClassroomSelected.Raise(difficulty.CurrentCatagory());
    m_currentLevel = LevelOf(CurrentClass());
}

// The player has left between the end of a class and the next one.
void GameLevelManager::SettleFinishedClass() const
{
    const std::vector<int> finished = BucketGameplay::FinishedClass();
    // The record counts only while the progress still stands at the class it names. Once that
    // class is counted the numbers differ, so nothing is paid or counted a second time.
    if (finished.size() < 2 || finished[0] != GetLevelNumber() || finished[1] != CurrentClass())
        return;
    const SaveDataManager::Step settlement;
    // Two numbers mean a class that only needs counting, a positive third one is a wage still
    // unpaid, and PaidButUntold a wage that is paid while the end of the day is still to be told.
    const int owed = finished.size() > 2 ? finished[2] : 0;
    if (owed > 0)
        PayForClass(owed, CurrencyAnalyticsEvents::EarnContext::LEVEL_END);
    // Tests what was read above, not the record: if 50 has just been paid, owed is still 50, and
    // for the last class the news follows.
    if (owed != 0 && IsLastClassForTheDay())
        TellDayIsWon();
    MiniGameManager::Instance()->CountClass();
}

void GameLevelManager::StartStage()
{
    if (dynamic_cast<MiniGameBeforeResults*>(MiniGameManager::Instance()->CurrentMiniGame()))
        return; // a punishment belongs to the stage of the last class
    ProjectAnalyticsHandler::SendUlveraLevelStartedEvent();
    Progress().StartStage(Saved, Saved, "", ClassesPerDay() > 1);
    m_levelStartTime = Time::SteadyMilliseconds();
    Riredara::Core->useStats->RecordANewPlay();
    StartRoutine(TellAnalytics());
    if (QualitySettingsManager::Exist())
        QualitySettingsManager::Instance()->StartTrackingFrameRate();
}

Routine GameLevelManager::TellAnalytics()
{
    // The first class of a day opens the level as well, so the counters of the level go back to 0
    // here; those of the stage do so for each class.
    if (CurrentClass() == 0) {
        BucketGameplay::SetLevelSeqId(0);
        BucketGameplay::SetLevelSeqIdOf("rv_placement_triggered", 0);
        GameAnalyticsEvents::SendGameStart();
    }
    BucketGameplay::SetStageSeqId(0);
    BucketGameplay::SetStageSeqIdOf("rv_placement_triggered", 0);
    Tovalo::Save();
    co_await Seconds(0.5);
    StageAnalyticsEvents::SendStageStart();
}

void GameLevelManager::TryShowLevelCompleteScreen(const ClassResult& result, Callback<> setupOnComplete)
{
    const auto settings = SettingsDocument<PostTilbaGameSettings>();
    // Looks the manager up again when it is called, since an ad or a punishment lies in between
    // and the manager may be gone by then.
    const Callback<> showResults = [result, setupOnComplete] {
        if (GameLevelManager* const levels = Instance())
            levels->ShowLevelCompleteScreen(result, setupOnComplete);
    };
    // A punished class doesn't get the ad before the results: its only ad here is the one before
    // the punishment, if the settings want it.
    const bool isPunished = settings->punishmentsEnabled && HasSurpassedDayEnterPunishments() && IsLastClassForTheDay();
    if (isPunished && settings->showInterstitialBeforePunishment)
        Tovalo::ShowInterstitialAd(GetAdType(ScreenType::PUNISHMENT), [showResults] {
            if (GameLevelManager* const levels = Instance())
                levels->ShowPunishmentEndMoment(showResults);
        });
    else if (isPunished)
        ShowPunishmentEndMoment(showResults);
    else if (GameManager::Instance()->GameSetting().LevelSettings.showInterstitialBeforeResults)
        Tovalo::ShowInterstitialAd(GetAdType(result.screenType), showResults);
    else
        showResults();
    if (QualitySettingsManager::Exist())
        QualitySettingsManager::Instance()->SendPhoneRating();
}

void GameLevelManager::ShowPunishmentEndMoment(Callback<> onComplete)
{
    auto* const fade = PopUpBase::ShowPopup<PopUpFullScreenFade>(PopUpFullScreenFade::Prefab, {}, false);
    // The fade is given this to run; without a fade it must run directly, or neither the
    // punishment nor the results would come.
    const Callback<> punish = [onComplete] { MiniGameManager::Instance()->SetUpForPunishment(onComplete); };
    if (fade)
        fade->DoFade(punish);
    else
        punish();
}

void GameLevelManager::ShowLevelCompleteScreen(const ClassResult& result, const Callback<>& setupOnComplete)
{
    if (MiniGameManager::Instance()->IsProgressNew())
        return; // the player was taken away from this class
    auto* const screen =
        dynamic_cast<ResultScreenBase*>(GameScreenManager::ReplaceScreen(GameScreenManager::LEVEL_COMPLETE));
    if (!screen) {
        Debugger::Error("The results can't be shown; the day goes on without them.");
        setupOnComplete();
        MiniGameManager::Instance()->MiniGameComplete(true);
        return;
    }
    screen->Config(result);
    screen->SetupOnComplete(setupOnComplete);
}

std::string GameLevelManager::GetAdType(std::optional<ScreenType> screenType)
{
    if (!screenType)
        return "";
    switch (*screenType) {
    case ScreenType::MARKING: return AdLocations::Int::MARKING_COMPLETE;
    case ScreenType::ASK_THE_CLASS: return AdLocations::Int::ASK_THE_CLASS_COMPLETE;
    case ScreenType::CHEATING: return AdLocations::Int::CHEATING_COMPLETE;
    case ScreenType::HALL_MONITOR: return AdLocations::Int::HALL_MONITOR_COMPLETE;
    case ScreenType::BODY_SCAN: return AdLocations::Int::BODY_SCAN_COMPLETE;
    case ScreenType::PUNISHMENT: return AdLocations::Int::PUNISHMENT_STARTED;
    }
    return "";
}

void GameLevelManager::ShowPips(int levelOffset)
{
    // The old pips go even if there is no template for new ones, so two sets are never on the
    // screen together.
    TryRemovePips();
    if (!m_pips.Get())
        return;
    m_spawnedPip = m_pips->Instantiate(ScreenManager::Instance()->GetCanvas()->Owner());
    if (auto* const pips = m_spawnedPip->Get<LevelPips>())
        pips->Config(levelOffset);
}

void GameLevelManager::TryRemovePips()
{
    if (m_spawnedPip)
        m_spawnedPip->Destroy();
    m_spawnedPip = nullptr;
}

int GameLevelManager::ClassesPerDay() const
{
    return MiniGameManager::Instance()->ClassPerDay();
}

int GameLevelManager::CurrentClass() const
{
    return Progress().CurrentStage();
}

int GameLevelManager::GetLevelNumber() const
{
    return Progress().CurrentLevel();
}

std::int64_t GameLevelManager::GetLevelTime() const
{
    return Time::SteadyMilliseconds() - m_levelStartTime;
}

void GameLevelManager::KeepClass(int wage) const
{
    if (MiniGameManager::Instance()->IsProgressNew())
        return; // the player was taken away from it
    // For level 2, class 1 and a wage of 50 the record is {2, 1, 50}. It is saved at once, as the
    // player may leave at any time from here on.
    BucketGameplay::SetFinishedClass(std::vector{GetLevelNumber(), CurrentClass(), wage});
    DifficultyManager::Instance()->SaveDifficulty();
    Tovalo::Save();
}

void GameLevelManager::PayForClass(std::int64_t money, CurrencyAnalyticsEvents::EarnContext context) const
{
    const SaveDataManager::Step payment;
    // The wage in the record gives way to PaidButUntold in the same step as the money is paid;
    // otherwise the next start would find the wage and pay it again.
    BucketGameplay::SetFinishedClass(std::vector{GetLevelNumber(), CurrentClass(), PaidButUntold});
    WageManager::Pay(money, context);
}

void GameLevelManager::TellDayIsWon()
{
    const SaveDataManager::Step news;
    std::vector<int> finished = BucketGameplay::FinishedClass();
    // Takes off the third number, so {2, 2, -1} becomes {2, 2}: still a finished class, with
    // nothing left to pay or to tell.
    if (finished.size() > 2)
        finished.pop_back();
    BucketGameplay::SetFinishedClass(finished);
    GameAnalyticsEvents::SendGameEnd();
}

bool GameLevelManager::IncreaseCurrentClass()
{
    return Progress().CompleteStage(ClassesPerDay(), 0, Saved, "");
}

bool GameLevelManager::HasSurpassedDayEnterPunishments() const
{
    // Levels count from 0 and the days of the setting from 1: if it says 3, punishments begin at
    // level number 2.
    return GetLevelNumber() >= SettingsDocument<PostTilbaGameSettings>()->startPunishmentsOnDayX - 1;
}

bool GameLevelManager::IsLastClassForTheDay() const
{
    // Classes count from 0, so of 3 classes the last is number 2.
    return ClassesPerDay() == CurrentClass() + 1;
}

bool GameLevelManager::IsLastClassBeforePunishment() const
{
    const int last = ClassesPerDay() - 1;
    return CurrentClass() <= last
        && MiniGameManager::Instance()->GetMiniGameAtIndex(std::min(CurrentClass() + 1, last))
        == MiniGameTypes::PUNISHING;
}
