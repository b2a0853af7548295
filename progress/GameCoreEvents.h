#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <string>

class IProgressRewardable;

// What happens to the player's progress and money. Levels, stages and money are told by the managers that keep them;
// the rest is for a game to raise.
struct GameCoreEvents {
    inline static Event<> LevelCompleted;
    inline static Event<int, bool> GameStageStarted; // stage number, whether the level has several
    inline static Event<int, bool> GameStageCompleted;
    inline static Event<int, bool> GameStageFailed;
    inline static Event<int> GameLevelFailed;
    inline static Event<int, const std::string&> GameLevelContinued; // level number, how
    inline static Event<int, int, const std::string&> GameStageContinued; // level and stage number, how

    // New balance, currency, and the difference to the balance before.
    inline static Event<std::int64_t, const std::string&, std::int64_t> MoneyValueChanged;
    inline static Event<const std::string&, bool> BankVisibilityToggleEvent; // currency, whether to show it

    inline static Event<> GameStarted;
    inline static Event<> GameplayLevelCompleted;
    inline static Event<> GameplayStageComplete;
    inline static Event<> GameOver;
    inline static Event<> GameRestarted;
    inline static Event<> LevelGeneratedEvent;
    inline static Event<IProgressRewardable&> NewProgressRewardable; // somebody has rewards for progress
};

struct NotificationEvents {
    inline static Event<const std::string&> ApnsTokenReceived;
};
