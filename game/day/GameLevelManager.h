#pragma once

#include "boot/MonoSingleton.h"
#include "game/analytics/GameAnalytics.h"
#include "game/records/GameAssets.h"
#include "game/vocabulary/ClassScreens.h"

#include <string>

class LevelPips;

// Leads a class from the play button to its results. A day is a level of the player's progress and a class one of its
// stages, both counted from 0.
class GameLevelManager : public MonoSingleton<GameLevelManager> {
public:
    // The class is over. What comes before its results: an ad if there is to be one, and on the last class of a day the
    // punishment. The callback comes when the player has left the results.
    void TryShowLevelCompleteScreen(const ClassResult& result, Callback<> setupOnComplete = {});
    // The place of the ad that goes with a kind of result; empty if none does.
    static std::string GetAdType(std::optional<ScreenType> screenType);

    // The way through the day, with the classes that are done; so many more than the progress knows.
    void ShowPips(int levelOffset);
    void TryRemovePips();

    int ClassesPerDay() const;
    int CurrentClass() const;
    int GetLevelNumber() const;
    std::int64_t GetLevelTime() const; // milliseconds since the class began
    const LevelData::Level& GetCurrentLevel() const { return m_currentLevel; }
    // The last thing in the current class is done. From here on the player has it behind him, and its wage is his: if
    // he leaves before it is paid, the next start does that.
    void KeepClass(int wage = 0) const;
    // The first money that he gets for it, all saved as one.
    void PayForClass(std::int64_t money, CurrencyAnalyticsEvents::EarnContext context) const;
    static void TellDayIsWon(); // to the publisher; if the player leaves before, the next start does that, too
    // The class is done. True if the day is over with it. Whoever calls it saves, with all that changes besides.
    bool IncreaseCurrentClass();

    bool HasSurpassedDayEnterPunishments() const;
    bool IsLastClassForTheDay() const;
    bool IsLastClassBeforePunishment() const;

    void OnStarted() override;

private:
    void Init() override;
    void GoOnWithDay();
    void SettleFinishedClass() const;
    void StartStage();
    Routine TellAnalytics();
    void ShowPunishmentEndMoment(Callback<> onComplete);
    void ShowLevelCompleteScreen(const ClassResult& result, const Callback<>& setupOnComplete);

    Resource<Template> m_pips;
    LevelData::Level m_currentLevel;
    Ref<SceneObject> m_spawnedPip;
    std::int64_t m_levelStartTime = 0; // as Time::SteadyMilliseconds

    BOOST_DESCRIBE_CLASS(GameLevelManager, (MonoSingleton<GameLevelManager>), (), (), (m_pips))
};
