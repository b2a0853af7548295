/*
 * Shows how a class went and pays its wage. Config works out the share, the wage and the texts,
 * then starts the GoOn routine, which brings the screen in, waits until the wage is settled, and
 * closes the curtain on the way to the next class. The button callbacks run beside that routine
 * and speak to it through m_isWageSettled and m_isAdNext. Config has to run before the buttons
 * appear, for they and the payment read the amount that it stores.
 */
#include "screens/LevelCompleteScreen.h"

#include "boot/AdsAccess.h"
#include "boot/AudioAccess.h"
#include "boot/GameCoreServices.h"
#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Reply.h"
#include "game/day/GameLevelManager.h"
#include "game/day/MiniGameManager.h"
#include "game/day/WageManager.h"
#include "game/questions/DifficultyManager.h"
#include "game/records/GameAssets.h"
#include "game/records/GameBuckets.h"
#include "game/records/TilbaGameSettings.h"
#include "game/stage/PopUpTransition.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "settings/BaseBank.h"
#include "toolkit/MoneyHelper.h"
#include "toolkit/Presence.h"
#include "toolkit/Tovalo.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

namespace {

constexpr double TimeToSeeTheMoney = 2; // seconds
constexpr double TimeForCoinsToLand = 0.9;
constexpr float TimeToCount = 0.8f;

struct Summary {
    const char *one, *several;
};

Summary SummaryOf(ScreenType type)
{
    // The three types that break out of the switch share the hall monitor's words below it.
    switch (type) {
    case ScreenType::MARKING: return {"Marking.Singular", "Marking.Plural"};
    case ScreenType::ASK_THE_CLASS: return {"AskTheClass.ResultSingular", "AskTheClass.ResultPlural"};
    case ScreenType::CHEATING: return {"CheatingMinigame.OneCheaterWasFound", "CheatingMinigame.XCheatersWereFound"};
    case ScreenType::HALL_MONITOR:
    case ScreenType::BODY_SCAN:
    case ScreenType::PUNISHMENT: break;
    }
    return {"HallMonitor.ResultSingular", "HallMonitor.ResultPlural"};
}

float ShareOf(const ClassResult& result)
{
    // Cheating counts as a full share whatever was found, so it earns the wage and the praise for
    // 1.
    if (result.screenType == ScreenType::CHEATING)
        return 1;
    // A class without students gives 0 instead of a division by zero; 7 papers right among 10
    // students give 0.7.
    return result.totalStudents > 0
        ? static_cast<float>(result.papersCorrectlyMarked) / static_cast<float>(result.totalStudents)
        : 0;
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

void CloseCurtain()
{
    // The step to the next class is handed over as a callback, so the transition decides when it
    // happens.
    PopUpTransition::Show(&GoToNextClass);
    GameLevelManager::Instance()->TryRemovePips();
}

} // namespace

void LevelCompleteScreen::OnCreated()
{
    // Enter brings these two in later; the buttons wait for ShowEarningsButtons.
    for (const auto& later : {m_feedbackTextGroup, m_salaryEarnedGroup})
        later->SetActive(false);
    m_videoEarningsButtons->Owner()->SetActive(false);
    StageAnalyticsEvents::SendStageEnd();
}

void LevelCompleteScreen::Config(const ClassResult& result)
{
    // Kept because BePaid needs the screen type again to choose its ad.
    m_classResult = result;
    const float share = ShareOf(result);
    m_amountEarned = WageManager::Instance()->GetWage(share);

    GameLevelManager& levels = *GameLevelManager::Instance();
    m_isEndOfDay = levels.IsLastClassForTheDay();
    // The cast gives null for any other kind of minigame, so the end of day elements show only if
    // the day's last class ran in a MiniGameBeforeResults.
    m_isEndOfDayFromPunishmentMiniGame =
        m_isEndOfDay && dynamic_cast<MiniGameBeforeResults*>(MiniGameManager::Instance()->CurrentMiniGame());
    m_endOfDayUI->SetActive(m_isEndOfDayFromPunishmentMiniGame);
    m_endOfDayBanner->SetActive(m_isEndOfDayFromPunishmentMiniGame);
    if (m_isEndOfDay) {
        Riredara::Audio->PlaySFX(Sounds().dayCompleteShine);
        Tovalo::Invoke(&Cheer, 0.5);
        BucketGameplay::IncrementAndSetFreeMinigameUnlockDayCounter(1);
    }

    m_result = ResultOf(share);
    m_resultText->SetText(Tovalo::GetLocalisedText(PraiseFor(share)));
    const Summary summary = SummaryOf(result.screenType);
    // Exactly 1 takes the singular; 0 takes the plural wording, like 2 and more.
    m_summary->SetText(Tovalo::GetLocalisedText(result.papersCorrectlyMarked == 1 ? summary.one : summary.several,
                                                {std::to_string(result.papersCorrectlyMarked)}));
    // Started only now, because Enter and BePaid read the fields set above.
    m_steps = StartRoutine(GoOn());
    levels.ShowPips(1);
    GameManager::Instance()->StopShowingHomeScreen = true;
}

// Three grades choose the effects, where PraiseFor has five texts. A share from badPercentage up
// to just below veryGoodPercentage is AVERAGE here, whether its words are Great, Good or Average.
LevelCompleteScreen::Result LevelCompleteScreen::ResultOf(float share)
{
    const GameplaySettings& limits = GameplaySettings::Instance();
    return share >= limits.veryGoodPercentage ? Result::PERFECT
        : share >= limits.badPercentage       ? Result::AVERAGE
                                              : Result::BAD;
}

// Tests the limits from the highest down, and a share equal to a limit passes it. This works only
// while the four limits descend: if they were 0.9, 0.7, 0.5 and 0.3, a share of 0.7 would be Great
// and one of 0.2 Bad.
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
    // Stopped before the base class unloads, so that GoOn does not wake up on a screen that is
    // going away.
    m_steps.Stop();
    Screen::Unload(nextScreen, std::move(onUnload));
}

Routine LevelCompleteScreen::GoOn()
{
    co_await Enter();
    co_await BePaid();
    Complete();
    CloseCurtain();
    // Fixed in Config, so nothing that the curtain sets off can change the answer.
    if (m_isEndOfDay)
        GameAnalyticsEvents::SendGameEnd();
}

Routine LevelCompleteScreen::Enter()
{
    co_await Seconds(0.5);
    GameplayEvents::LevelCompleteScreenShowing.Raise();
    // After a punishment the end of day elements stand in for the praise, so its text stays
    // hidden.
    m_feedbackTextGroup->SetActive(!m_isEndOfDayFromPunishmentMiniGame);
    Show(m_result == Result::PERFECT ? m_perfectVFX : m_result == Result::AVERAGE ? m_averageVFX : m_badVFX);
    co_await Seconds(1);
    if (m_result == Result::PERFECT)
        Riredara::Audio->PlaySFX(Sounds().confettiCannon, {.channel = AudioAccess::CHANNEL_PROJECT_1});
    m_salaryEarnedGroup->SetActive(true);
    CountWage();
    Riredara::Haptics->Trigger(HapticType::LIGHT);
}

Routine LevelCompleteScreen::BePaid()
{
    ShowEarningsButtons();
    // OnVideoSuccess sets this flag. A film that fails leaves it alone, so the routine goes on
    // waiting for another press.
    co_await Until([this] { return m_isWageSettled; });
    co_await RealSeconds(TimeForCoinsToLand);
    Presence::Of(*m_videoEarningsButtons->Owner()).Hide();
    GameplayEvents::TeacherReact.Raise(1); // whatever it was for, everybody likes to be paid
    // The landing of the coins is part of the two seconds, so 1.1 of them are left here.
    co_await RealSeconds(TimeToSeeTheMoney - TimeForCoinsToLand);
    // Settled by OnVideoSuccess before the wait above ends; it is true only after a plain collect,
    // so whoever watched a film gets no second ad.
    if (m_isAdNext) {
        Reply<> isOver;
        Riredara::Ads->ShowInterstitialAd(GameLevelManager::GetAdType(m_classResult.screenType), isOver);
        // Holds the routine until the ad replies, so that the curtain does not close meanwhile.
        co_await isOver;
    }
}

// Faster and faster, and with a bump at the end.
void LevelCompleteScreen::CountWage()
{
    Riredara::Audio->PlaySFX(Sounds().CoinWidgetTallyUp);
    Label* const label = m_salaryToCollect.Get();
    // The tween outlives this call, so the label pointer and the wage are captured by value.
    // Rounding down keeps the coins whole on the way: with a wage of 50, an eased share of 0.5
    // shows 25, 0.99 shows 49, and only 1 shows 50.
    Tween::Custom(label, TimeToCount,
                  [label, wage = m_amountEarned](float share) {
                      label->SetText(MoneyHelper::Format(std::floor(share * static_cast<double>(wage))));
                  })
        .Ease(Easing::InQuad)
        .Then([label] {
            Riredara::Audio->PlaySFX(Sounds().moneyCollect);
            label->Owner()->SetScale(1.25f);
            Tween::Scale(label->Owner(), glm::vec3(1), 0.2f).Ease(Easing::OutQuad);
        });
}

void LevelCompleteScreen::ShowEarningsButtons()
{
    m_videoEarningsButtons->Owner()->SetActive(true);
    // The three callbacks are for a press, for a collect or film that went through, and for a film
    // that failed.
    m_videoEarningsButtons->Config(m_amountEarned, GameManager::Instance()->GameSetting().RvButtonSettings,
                                   {{this, &LevelCompleteScreen::OnButtonSelection},
                                    {this, &LevelCompleteScreen::OnVideoSuccess},
                                    {this, &LevelCompleteScreen::AdFailed}});
}

void LevelCompleteScreen::Pay(std::int64_t money, CurrencyAnalyticsEvents::EarnContext context)
{
    BaseBank* const bank = Riredara::GameCore->bank;
    // Without a bank no money is added, yet the event below is still sent.
    if (bank)
        bank->AddMoney(money, "level_complete", "collect", bank->GetGameRewardCurrencyID());
    // The event takes an int, so a larger sum is cut to 2147483647 for it, while the bank is
    // handed the uncut one.
    constexpr std::int64_t Most = std::numeric_limits<int>::max();
    CurrencyAnalyticsEvents::SendEarned(static_cast<int>(std::min(money, Most)), "coins", context);
}

// Off first, for they may have flown before.
void LevelCompleteScreen::ShowCoins()
{
    m_salaryEarnedVFX->SetActive(false);
    m_salaryEarnedVFX->SetActive(true);
}

void LevelCompleteScreen::OnButtonSelection(Pressed)
{
    // The plain wage is paid at the first press, whichever button it was and before any film has
    // ended. The exchange keeps a press after a failed film from paying it again.
    if (!std::exchange(m_moneyGiven, true)) {
        GameLevelManager::Instance()->RememberWageIsPaid(); // first, for paying may save
        DifficultyManager::Instance()->SaveDifficulty();
        Pay(m_amountEarned, CurrencyAnalyticsEvents::EarnContext::LEVEL_END);
    }
    // Stays so unless the film fails, when AdFailed lets the player choose again.
    m_videoEarningsButtons->SetInteractable(false);
}

// Runs for the plain collect as well as for a film. A film pays only what is missing, since the
// wage itself went out at the press: with a wage of 50 and a multiplier of 3, another 50 * 2 = 100
// follow, 150 in all. The product is reckoned in 64 bits, so a high wage does not overflow an int.
void LevelCompleteScreen::OnVideoSuccess(Pressed type, int mult)
{
    if (type == Pressed::COLLECT)
        m_isAdNext =
            !IsLeaderboardNext() && !GameManager::Instance()->GameSetting().LevelSettings.showInterstitialBeforeResults;
    else
        Pay(std::int64_t{m_amountEarned} * (mult - 1), CurrencyAnalyticsEvents::EarnContext::ADS_LEVEL_END);
    ShowCoins();
    // Last, so that m_isAdNext is settled when BePaid goes on.
    m_isWageSettled = true;
}

void LevelCompleteScreen::AdFailed()
{
    m_videoEarningsButtons->SetInteractable(true);
}

// The day's last class goes by the level setting, each other class by the stage setting. If a
// leaderboard follows, a collect brings no interstitial.
bool LevelCompleteScreen::IsLeaderboardNext() const
{
    const QXTilba::LeaderboardSettings& tuning = GameManager::Instance()->GameSetting().LeaderboardSettings;
    return m_isEndOfDay ? tuning.endOfLevelLeaderboardOn : tuning.endOfStageLeaderboardOn;
}
