#pragma once

#include "game/vocabulary/ClassScreens.h"

#include <cstdint>
#include <string>
#include <vector>

class Classroom;

// What screens and classes tell the publisher themselves. What can be heard as one of the GameplayEvents,
// ProjectAnalyticsManager tells.

struct CurrencyAnalyticsEvents {
    enum class EarnContext { LEVEL_END, ADS_LEVEL_END, QTE_LEVEL_END, SKINS, NONE };
    enum class SpendContext { BOUGHT_LESSON, NONE };

    static void SendEarned(int amount, const std::string& currencyID, EarnContext context);
    static void SendSpent(int amount, const std::string& currencyID, SpendContext context);
};

struct GameAnalyticsEvents { // a day
    static void SendGameStart();
    static void SendGameEnd();
};

struct StageAnalyticsEvents { // a class
    static void SendStageStart();
    static void SendStageEnd();
};

// The choice of a lesson: first what is on offer, then what was taken.
class LessonAnalyticsEvents {
public:
    static void SendLessonSelectionStarted(const std::vector<Classroom*>& rooms);
    static void SendLessonSelectionEnded(QuestionCategory selected, bool isRewardedVideo);

private:
    struct Room {
        QuestionCategory category;
        int highestWage;
    };
    static inline std::vector<Room> s_rooms;
};

// What a service could ask about the classes beyond the events above. The classes tell it, but nobody asks, so it goes
// nowhere.
struct ProjectAnalyticsHandler {
    enum class RewardType { NONE, COLLECT, DOUBLE, TRIPLE };
    using RVMiniGameType = ::RVMiniGameType;
    using HallMonitorResult = ::HallMonitorResult;
    using HallMonitorBullyResult = ::HallMonitorBullyResult;

    static void SendGameOverEvent(MiniGameTypes, RewardType = RewardType::NONE, RVMiniGameType = RVMiniGameType::Null,
                                  std::int64_t /*money*/ = 0, float /*percent*/ = 0,
                                  HallMonitorResult = HallMonitorResult::Null,
                                  HallMonitorResult = HallMonitorResult::Null,
                                  HallMonitorBullyResult = HallMonitorBullyResult::Null)
    {
        s_undosUsed = 0;
    }
    static void UndoUsed() { ++s_undosUsed; }
    static void SendQuestionAnswered(const std::string& /*question*/, int /*tick*/, bool /*wasRight*/) { }
    static void SendAccuracy(float /*tick*/, float /*cross*/) { }
    static void SendPencilSharpened(int /*accuracy*/, int /*tipState*/, int /*pencilIndex*/) { }
    static void SendUlveraGameOver() { }
    static void SendUlveraLevelStartedEvent() { }
    static void SendCloseEvent() { }

private:
    static inline int s_undosUsed = 0;
};
