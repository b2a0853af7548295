#pragma once

#include "engine/ui/Label.h"
#include "game/analytics/GameAnalytics.h"
#include "game/vocabulary/ClassScreens.h"
#include "screens/results/EarningsQTE.h"
#include "screens/results/ProgressRewardManager.h"
#include "screens/results/VideoEarningsButtons.h"

// How a class went, and all that follows until the next one, step by step: see GoOn. Each step is a routine; it is over
// when that ends, at once if it has nothing to show. If the player is taken elsewhere, nothing more comes.
class LevelCompleteScreen : public ResultScreenBase {
public:
    using ScreenType = ::ScreenType;

    void Config(const ClassResult& result) override;

    void OnCreated() override;
    void Unload(Screen* nextScreen, Callback<Screen*> onUnload) override;

private:
    using Pressed = VideoEarningsButtons::ButtonTypePressed;
    enum class Result { BAD, AVERAGE, PERFECT };

    static Result ResultOf(float share);
    static const char* PraiseFor(float share); // the name of a text
    Routine GoOn();
    Routine Enter();
    Routine BePaid();
    void CountWage();
    bool IsNeedleDue() const;
    void ShowEarningsButtons();
    void ShowNeedle();
    void OnButtonSelection(Pressed type);
    void OnVideoSuccess(Pressed type, int mult);
    void AdFailed();
    void EarningsQTEFinished(std::int64_t earnings, int multApplied);
    void EarningsQTEIgnored(std::int64_t earnings, bool fromLastChance);
    void SettleNeedle();
    void PayWage(std::int64_t money, CurrencyAnalyticsEvents::EarnContext context, int buttonPressed);
    void ShowCoins(const SceneObject& pressed); // out of it
    Routine ClearResults();
    Routine SeePresent();
    bool IsLeaderboardNext() const;
    void ShowLeaderboard() const;

    Ref<Label> m_resultText; // "Great!"
    Ref<Label> m_summary; // "2 papers marked correctly"
    Ref<Label> m_salaryToCollect;
    Ref<SceneObject> m_salaryEarnedVFX;
    std::vector<Ref<SceneObject>> m_perfectVFX, m_averageVFX, m_badVFX;
    Ref<SceneObject> m_feedbackTextGroup, m_salaryEarnedGroup;
    Ref<SceneObject> m_endOfDayUI, m_endOfDayBanner;
    Ref<VideoEarningsButtons> m_videoEarningsButtons;
    Ref<EarningsQTE> m_earningsQTE;

    ClassResult m_classResult;
    Result m_result = Result::BAD;
    std::int64_t m_amountEarned = 0; // as it was paid
    bool m_moneyGiven = false;
    int m_buttonPressed = 0; // that paid it: one of the three, or 4 for the needle; the leaderboard counts it so often
    bool m_isWageSettled = false; // the player wants no more of it
    std::string m_nextAd; // before it goes on; none if empty
    RoutineHandle m_steps;
    bool m_isEndOfDay = false;
    bool m_isEndOfDayFromPunishmentMiniGame = false;

    BOOST_DESCRIBE_CLASS(LevelCompleteScreen, (ResultScreenBase), (), (),
                         (m_resultText, m_summary, m_salaryToCollect, m_salaryEarnedVFX, m_perfectVFX, m_averageVFX,
                          m_badVFX, m_feedbackTextGroup, m_salaryEarnedGroup, m_endOfDayUI, m_endOfDayBanner,
                          m_videoEarningsButtons, m_earningsQTE))
};
