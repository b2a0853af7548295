/*
 * Leads the player from the result of a class to the next one. Config works out wage, praise and
 * texts and starts the routine GoOn, which shows the result, waits for the wage to be settled,
 * gives the present at the end of a day, and ends with the leaderboard or the curtain. The wage is
 * offered either by buttons or by the needle; their callbacks pay it and set m_isWageSettled, for
 * which BePaid waits. They also leave in m_nextAd the ad that follows, if there is one.
 */
#include "screens/results/LevelCompleteScreen.h"

#include "boot/AudioAccess.h"
#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Reply.h"
#include "game/cosmetics/CosmeticManager.h"
#include "game/day/GameLevelManager.h"
#include "game/day/MiniGameManager.h"
#include "game/day/WageManager.h"
#include "game/records/GameAssets.h"
#include "game/records/GameBuckets.h"
#include "game/records/TilbaGameSettings.h"
#include "game/stage/CameraManager.h"
#include "game/stage/PopUpTransition.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "screens/results/LeaderboardScreen.h"
#include "screens/results/PopUpProgressReward.h"
#include "toolkit/MoneyHelper.h"
#include "toolkit/Tovalo.h"
#include "toolkit/widgets/Presence.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

// Counted from the moment the wage is settled and including the time the coins need to land, so it
// must not be the shorter one: 2 - 0.9 leaves 1.1 seconds after the landing.
constexpr double TimeToSeeTheMoney = 2; // seconds
constexpr double TimeForCoinsToLand = 0.9;
constexpr float TimeToCount = 0.8f;
constexpr double TimeToSeeTheWage = 1.5;

struct Summary {
    const char *one, *several;
};

// The text keys for one and for several. Without a screen type both are the same, and the last
// three types share the pair below the switch.
Summary SummaryOf(std::optional<ScreenType> type)
{
    if (!type)
        return {"LevelComplete.Summary", "LevelComplete.Summary"};
    switch (*type) {
    case ScreenType::MARKING: return {"Marking.Singular", "Marking.Plural"};
    case ScreenType::ASK_THE_CLASS: return {"AskTheClass.ResultSingular", "AskTheClass.ResultPlural"};
    case ScreenType::CHEATING: return {"CheatingMinigame.OneCheaterWasFound", "CheatingMinigame.XCheatersWereFound"};
    case ScreenType::HALL_MONITOR:
    case ScreenType::BODY_SCAN:
    case ScreenType::PUNISHMENT: break;
    }
    return {"HallMonitor.ResultSingular", "HallMonitor.ResultPlural"};
}

void Show(const std::vector<Ref<SceneObject>>& effects)
{
    for (const auto& effect : effects)
        effect->SetActive(true);
}

void Cheer()
{
    Riredara::Haptics->Trigger(HapticType::SUCCESS);
}

void GoToNextClass()
{
    MiniGameManager::Instance()->MiniGameComplete(true);
}

// The next class begins only from the callback of the transition, not here. The pips that Config
// has shown are taken away meanwhile.
void CloseCurtain()
{
    PopUpTransition::Show(&GoToNextClass);
    GameLevelManager::Instance()->TryRemovePips();
}

} // namespace

void LevelCompleteScreen::OnCreated()
{
    for (const auto& later : {m_feedbackTextGroup, m_salaryEarnedGroup})
        later->SetActive(false);
    m_videoEarningsButtons->Owner()->SetActive(false);
    m_earningsQTE->Owner()->SetActive(false);
    StageAnalyticsEvents::SendStageEnd();
}

void LevelCompleteScreen::Config(const ClassResult& result)
{
    m_classResult = result;
    const float share = result.ShareRight();
    m_amountEarned = WageManager::Instance()->GetWage(share);
    Debugger::Log(std::to_string(result.papersCorrectlyMarked) + " of " + std::to_string(result.totalStudents)
                      + " went right, for " + MoneyHelper::Format(static_cast<double>(m_amountEarned)),
                  SharedSystems::GAME_CORE);

    GameLevelManager& levels = *GameLevelManager::Instance();
    m_isEndOfDay = levels.IsLastClassForTheDay();
    // Being the last class is not enough: the running mini-game must also be one of those that
    // come before the results. Only then does the banner for the end of the day take the place of
    // the feedback text.
    m_isEndOfDayFromPunishmentMiniGame =
        m_isEndOfDay && dynamic_cast<MiniGameBeforeResults*>(MiniGameManager::Instance()->CurrentMiniGame());
    m_endOfDayUI->SetActive(m_isEndOfDayFromPunishmentMiniGame);
    m_endOfDayBanner->SetActive(m_isEndOfDayFromPunishmentMiniGame);
    if (m_isEndOfDay) {
        Riredara::Audio->PlaySFX(Sounds().dayCompleteShine);
        // Cheer uses nothing of this screen, so it does no harm if the screen has gone when the
        // half second is over.
        Tovalo::Invoke(&Cheer, 0.5);
    }

    m_result = ResultOf(share);
    m_resultText->SetText(Tovalo::GetLocalisedText(PraiseFor(share)));
    const Summary summary = SummaryOf(result.screenType);
    // Only exactly 1 takes the singular; 0 is worded like several.
    m_summary->SetText(Tovalo::GetLocalisedText(result.papersCorrectlyMarked == 1 ? summary.one : summary.several,
                                                {std::to_string(result.papersCorrectlyMarked)}));
    m_steps = StartRoutine(GoOn());
    levels.ShowPips(1);
    GameManager::Instance()->StopShowingHomeScreen = true;
}

// Chooses the effects, in three grades where PraiseFor has five. Whatever lies between the limits
// for bad and very good is AVERAGE here, though its praise may be Great, Good or Average.
LevelCompleteScreen::Result LevelCompleteScreen::ResultOf(float share)
{
    const GameplaySettings& limits = GameplaySettings::Instance();
    return share >= limits.veryGoodPercentage ? Result::PERFECT
        : share >= limits.badPercentage       ? Result::AVERAGE
                                              : Result::BAD;
}

// The first limit reached wins, so the limits have to fall from very good to bad. If they were
// 0.9, 0.7, 0.5 and 0.3, a share of 0.6 would be Good, and exactly 0.7 already Great.
const char* LevelCompleteScreen::PraiseFor(float share)
{
    const GameplaySettings& limits = GameplaySettings::Instance();
    if (share >= limits.veryGoodPercentage)
        return "LevelComplete.Perfect";
    if (share >= limits.goodPercentage)
        return "LevelComplete.Great";
    if (share >= limits.averagePercentage)
        return "LevelComplete.Good";
    return share >= limits.badPercentage ? "LevelComplete.Average" : "LevelComplete.Bad";
}

void LevelCompleteScreen::Unload(Screen* nextScreen, Callback<Screen*> onUnload)
{
    // Stops the routine before the screen goes, so that none of its waits resumes on a screen that
    // is being unloaded.
    m_steps.Stop();
    Screen::Unload(nextScreen, std::move(onUnload));
}

// Each step waits for the one before. The present has to follow the wage, because both take the
// same place on the screen. If the leaderboard is next, the curtain is left to its continue
// button, so that the next class isn't started behind it.
Routine LevelCompleteScreen::GoOn()
{
    co_await Enter();
    co_await BePaid();
    if (m_isEndOfDay)
        co_await SeePresent();
    Complete();
    if (IsLeaderboardNext())
        ShowLeaderboard();
    else
        CloseCurtain();
    if (m_isEndOfDay)
        GameLevelManager::TellDayIsWon();
    // Reported last, when the amount and the button are settled. After the needle the amount
    // includes the factor; after the buttons it is the plain wage, without what a film has added.
    ProjectAnalyticsHandler::SendGameOverEvent(
        MiniGameManager::Instance()->GetCurrentMiniGame(),
        static_cast<ProjectAnalyticsHandler::RewardType>(m_buttonPressed), m_classResult.rvUsed, m_amountEarned,
        m_classResult.ShareRight(), m_classResult.hallMonitorStudent1Result, m_classResult.hallMonitorStudent2Result,
        m_classResult.hallMonitorBullyResult);
}

Routine LevelCompleteScreen::Enter()
{
    co_await Seconds(0.5);
    GameplayEvents::LevelCompleteScreenShowing.Raise();
    m_feedbackTextGroup->SetActive(!m_isEndOfDayFromPunishmentMiniGame);
    Show(m_result == Result::PERFECT ? m_perfectVFX : m_result == Result::AVERAGE ? m_averageVFX : m_badVFX);
    co_await Seconds(1);
    if (m_result == Result::PERFECT) {
        GameplayEvents::Celebrated.Raise();
        Riredara::Audio->PlaySFX(Sounds().confettiCannon, {.channel = AudioAccess::CHANNEL_PROJECT_1});
    }
    m_salaryEarnedGroup->SetActive(true);
    // The group has to be on before the counting starts, for OnCreated has hidden it together with
    // the feedback text.
    CountWage();
    Riredara::Haptics->Trigger(HapticType::LIGHT);
}

Routine LevelCompleteScreen::BePaid()
{
    // Asked once and kept: SettleNeedle sets the counter back and ShowEarningsButtons raises it,
    // so a second question further down could get the other answer and hide the wrong offer.
    const bool isNeedleDue = IsNeedleDue();
    if (isNeedleDue) {
        co_await Seconds(TimeToSeeTheWage);
        co_await ClearResults();
        ShowNeedle();
    } else {
        ShowEarningsButtons();
    }
    // The callbacks of the buttons or the needle end this wait. A failed ad doesn't, so the player
    // can choose again.
    co_await Until([this] { return m_isWageSettled; });
    // ShowCoins has switched the effect on if the wage was claimed or collected with the buttons.
    // A refusal at the needle doesn't call it, and then both waits for the coins are left out.
    const bool areCoinsFlying = m_salaryEarnedVFX->IsActiveSelf(); // not if the needle was turned down
    if (areCoinsFlying)
        co_await RealSeconds(TimeForCoinsToLand);
    SceneObject& offer = *(isNeedleDue ? m_earningsQTE->Owner() : m_videoEarningsButtons->Owner());
    Presence::Of(offer).Hide();
    if (areCoinsFlying) {
        GameplayEvents::TeacherReact.Raise(1); // whatever it was for, everybody likes to be paid
        co_await RealSeconds(TimeToSeeTheMoney - TimeForCoinsToLand);
    }
    co_await Until([&offer] { return !offer.IsActive(); }); // the present comes in its place
    // An empty name means that no ad is due. Otherwise the routine rests until the ad reports that
    // it is over, so that neither present nor leaderboard appears under it.
    if (!m_nextAd.empty()) {
        Reply<> isOver;
        Tovalo::ShowInterstitialAd(m_nextAd, isOver);
        co_await isOver;
    }
}

// Faster and faster, and with a bump at the end.
void LevelCompleteScreen::CountWage()
{
    Riredara::Audio->PlaySFX(Sounds().CoinWidgetTallyUp, {.channel = AudioAccess::CHANNEL_PROJECT_2});
    Label* const label = m_salaryToCollect.Get();
    // InQuad squares the time: after 0.4 of the 0.8 seconds the share is 0.25, and a wage of 80
    // stands at 20. The wage is copied when the counting starts, so a payment that changes
    // m_amountEarned meanwhile doesn't disturb it.
    Tween::Custom(label, TimeToCount,
                  [label, wage = m_amountEarned](float share) {
                      label->SetText(MoneyHelper::Format(std::floor(share * static_cast<double>(wage))));
                  })
        .Ease(Easing::InQuad)
        .Then([label] {
            // The counting sound is stopped on the same channel on which it was started, just
            // before the one for the full sum.
            Riredara::Audio->StopSFX(Sounds().CoinWidgetTallyUp, AudioAccess::CHANNEL_PROJECT_2);
            Riredara::Audio->PlayOneShotSFX(Sounds().moneyCollect);
            label->Owner()->SetScale(1.25f);
            Tween::Scale(label->Owner(), glm::vec3(1), 0.2f).Ease(Easing::OutQuad);
        });
}

// Every so many results. Without a factor there is nothing to aim at.
bool LevelCompleteScreen::IsNeedleDue() const
{
    // The counter goes from 1 upwards. With 3 for every X rounds, the buttons come at 1 and 2 and
    // raise it, the needle comes at 3, and SettleNeedle sets it back to 1: each third result. A
    // setting of 0 or less means never.
    const QXTilba::EarningsQTESettings& tuning = GameManager::Instance()->GameSetting().earningsQTESettings;
    return tuning.rewardQTEEveryXRounds > 0 && BucketGameplay::GetToggleQte(1) >= tuning.rewardQTEEveryXRounds
        && !tuning.mults.empty();
}

void LevelCompleteScreen::ShowNeedle()
{
    m_earningsQTE->Owner()->SetActive(true);
    m_earningsQTE->Config(m_amountEarned, GameManager::Instance()->GameSetting().earningsQTESettings,
                          {this, &LevelCompleteScreen::EarningsQTEFinished},
                          {this, &LevelCompleteScreen::EarningsQTEIgnored});
}

void LevelCompleteScreen::ShowEarningsButtons()
{
    // With 0 the needle is switched off, and the counter rests.
    if (GameManager::Instance()->GameSetting().earningsQTESettings.rewardQTEEveryXRounds != 0)
        BucketGameplay::SetToggleQte(BucketGameplay::GetToggleQte(1) + 1);
    m_videoEarningsButtons->Owner()->SetActive(true);
    m_videoEarningsButtons->Config(m_amountEarned, GameManager::Instance()->GameSetting().RvButtonSettings,
                                   {{this, &LevelCompleteScreen::OnButtonSelection},
                                    {this, &LevelCompleteScreen::OnVideoSuccess},
                                    {this, &LevelCompleteScreen::AdFailed}});
}

// Off first, for they may have flown before.
void LevelCompleteScreen::ShowCoins(const SceneObject& pressed)
{
    m_salaryEarnedVFX->SetActive(false);
    m_salaryEarnedVFX->SetWorldPosition(pressed.WorldPosition());
    m_salaryEarnedVFX->SetActive(true);
}

// Once. Who leaves before has it at the next start.
void LevelCompleteScreen::PayWage(std::int64_t money, CurrencyAnalyticsEvents::EarnContext context, int buttonPressed)
{
    // After a failed ad the buttons can be pressed again, and that second press must not pay the
    // wage a second time. The button of the first press also stays the recorded one.
    if (std::exchange(m_moneyGiven, true))
        return;
    GameLevelManager::Instance()->PayForClass(money, context);
    m_amountEarned = money;
    m_buttonPressed = buttonPressed;
}

void LevelCompleteScreen::OnButtonSelection(Pressed type)
{
    // The plain wage is paid with the press itself, so it isn't lost if the film fails or the
    // player leaves during it.
    PayWage(m_amountEarned, CurrencyAnalyticsEvents::EarnContext::LEVEL_END, static_cast<int>(type)); // before any film
    m_videoEarningsButtons->SetInteractable(false);
}

void LevelCompleteScreen::OnVideoSuccess(Pressed type, int mult)
{
    // The wage has already been paid once, so only the rest is added: for a wage of 100 and a
    // factor of 3, 100 came with the press and 200 come now. Who only collects gets an ad instead,
    // unless the leaderboard follows, which brings its own, or the settings place the ad before
    // the results.
    if (type != Pressed::COLLECT)
        WageManager::Pay(m_amountEarned * (mult - 1), CurrencyAnalyticsEvents::EarnContext::ADS_LEVEL_END);
    else if (!IsLeaderboardNext()
             && !GameManager::Instance()->GameSetting().LevelSettings.showInterstitialBeforeResults)
        m_nextAd = GameLevelManager::GetAdType(m_classResult.screenType);
    ShowCoins(m_videoEarningsButtons->ButtonFor(type));
    // Lets BePaid go on, so the coins and the next ad have to be set before.
    m_isWageSettled = true;
}

void LevelCompleteScreen::AdFailed()
{
    // Undoes the lock from OnButtonSelection. The wage isn't settled yet, so the offer stays and
    // BePaid keeps waiting.
    m_videoEarningsButtons->SetInteractable(true);
}

void LevelCompleteScreen::EarningsQTEFinished(std::int64_t earnings, int)
{
    constexpr int NeedleClaimed = 4;
    // Unlike with the buttons, nothing was paid at the press: the sum arrives here already
    // multiplied and is paid in one go.
    PayWage(earnings, CurrencyAnalyticsEvents::EarnContext::QTE_LEVEL_END, NeedleClaimed);
    ShowCoins(m_earningsQTE->ClaimButton());
    SettleNeedle();
}

void LevelCompleteScreen::EarningsQTEIgnored(std::int64_t earnings, bool fromLastChance)
{
    PayWage(earnings, CurrencyAnalyticsEvents::EarnContext::QTE_LEVEL_END, static_cast<int>(Pressed::COLLECT));
    m_nextAd = GameLevelManager::GetAdType(m_classResult.screenType);
    // The suffix goes only onto a name that is there; alone it would pass in BePaid for an ad to
    // be shown.
    if (fromLastChance && !m_nextAd.empty())
        m_nextAd += "_Last_Chance";
    SettleNeedle();
}

// Only now its turn is over: who was stopped meanwhile gets it again after the next class.
void LevelCompleteScreen::SettleNeedle()
{
    BucketGameplay::SetToggleQte(1);
    m_isWageSettled = true;
}

// Makes room for what follows on the same day: a card that would cover the children as they stand after a punishment.
Routine LevelCompleteScreen::ClearResults()
{
    for (const auto& seen : {m_feedbackTextGroup, m_salaryEarnedGroup, m_endOfDayBanner})
        Presence::Of(*seen).Hide();
    CameraManager& cameras = *CameraManager::Instance();
    // From any other camera there is nothing to move, and the routine ends without the wait. On a
    // day's last class with the needle it is called twice, before the needle and before the
    // present.
    if (cameras.CurrentCamera() != CameraManager::GameplayCameras::Home)
        co_return;
    cameras.ActivateCamera(CameraManager::GameplayCameras::LevelComplete);
    co_await Seconds(0.45); // by then they stand above it
}

Routine LevelCompleteScreen::SeePresent()
{
    co_await ClearResults();
    using PresentResult = ProgressRewardManager::Result;
    GameLevelManager& levels = *GameLevelManager::Instance();
    const bool isInChest = GameManager::Instance()->GameSetting().LevelSettings.chestProgressRewards;
    Reply<PresentResult> present;
    // An empty path is handed over if the present doesn't come in a chest.
    ProgressRewardManager::Instance()->TryDoUnlockFlow(levels.GetLevelNumber(), present,
                                                       isInChest ? PopUpChestReward::TemplatePath : std::string_view());
    co_await present;
    // Only a present that was earned with an ad is reported here, under the cosmetic that is
    // equipped by now.
    if (present.HasCome() && present.Get() == PresentResult::AdRewardShown)
        CurrencyAnalyticsEvents::SendEarned(1, CosmeticManager::Instance()->GetEquippedCosmetic()->clientID,
                                            CurrencyAnalyticsEvents::EarnContext::SKINS);
}

// Among nobody there is nothing to climb.
bool LevelCompleteScreen::IsLeaderboardNext() const
{
    const QXTilba::LeaderboardSettings& tuning = GameManager::Instance()->GameSetting().LeaderboardSettings;
    // The last class of a day and the others have a switch each.
    return (m_isEndOfDay ? tuning.endOfLevelLeaderboardOn : tuning.endOfStageLeaderboardOn) && tuning.totalPlayers > 0
        && tuning.topPlayerScore > 0;
}

void LevelCompleteScreen::ShowLeaderboard() const
{
    // The ad is chosen now and copied into the callback, which therefore needs nothing of this
    // screen. It runs only when the player goes on, and by then the leaderboard has replaced this
    // one.
    const Callback<> goOn = [ad = GameLevelManager::GetAdType(m_classResult.screenType)] {
        Tovalo::ShowInterstitialAd(ad, &CloseCurtain);
    };
    // The cast relies on this key standing for a LeaderboardScreen. Setup follows at once, because
    // its widget reads the score when it starts.
    Screen* const board = GameScreenManager::ReplaceScreen(GameScreenManager::LEADERBOARD_SCREEN);
    static_cast<LeaderboardScreen*>(board)->Setup(EarningsQTE::Multiply(m_amountEarned, m_buttonPressed), goOn);
}
