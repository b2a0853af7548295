#pragma once

#include "boot/AudioAccess.h"
#include "engine/core/Callback.h"
#include "engine/scene/Routine.h"

#include <initializer_list>
#include <span>
#include <string>
#include <string_view>

// What the game does every day and takes more than a word to one of the services around it. For the rest it speaks to
// them itself: Riredara::Audio->PlayOneShotSFX(Sounds().classBell).
struct Tovalo {
    // Stages of the current level.
    static void StartStage();
    static void FailStage(int score, int stageNumber);
    static bool CompleteStage(int levelSize, int score, int stageNumber); // true if the level is over with it

    // Any of the sounds, at any volume and pitch between two.
    struct Range {
        float least, most;
    };
    static void PlayRandomOneShotSFX(std::span<const AudioClipReference> sounds, Range volume = {1, 1},
                                     int channel = AudioAccess::CHANNEL_SFX, Range pitch = {1, 1});

    // Between two parts of the game. It goes on when the ad is over, and at once where none comes; an empty place has
    // none.
    static void ShowInterstitialAd(const std::string& location, Callback<> finished);

    // The player earns something by an ad. What went wrong is told on screen before the failure is.
    static void ShowRewardAd(const std::string& location, Callback<> success, Callback<> fail = {});

    // With the values where the text has {0}, {1} and so on.
    static std::string GetLocalisedText(std::string_view key, std::initializer_list<std::string> values = {});

    static void Save(); // here and in the cloud

    // Later, whatever scene there is by then; game time stands still while the game does.
    static RoutineHandle Invoke(Callback<> action, double delay, bool ignoreTimeScale = false);
    // So many times, or until it is stopped.
    static RoutineHandle InvokeRepeating(Callback<> action, double delay, double repeatRate, int repetitions = 0,
                                         bool ignoreTimeScale = false);
};
