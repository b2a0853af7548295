#pragma once

#include <boost/describe/class.hpp>

#include <cstdint>
#include <optional>
#include <string>

// How something that players upgrade for coins gets dearer and better, level by level. Part of a game's own documents.
struct UpgradeSettings {
    struct Cost {
        bool exponential = false;
        bool quadratic = false;
        std::int64_t initialValue = 0;
        float increaseValue = 0;
        int numberOfUpgradesUnaffordableBeforeFreeOffer = -1;
        std::string videoRewardAdLocation;
        int gamesPlayedThisBootBeforeAdsOffered = 0;
        bool adPersistsWhenIgnored = false;
        int attemptsWhilstAvailableBeforeUpgradeHint = -1;
        bool forceUpgradeOnHint = true;
        int freeUpgradeAfterUpgradingChance = 100;
        BOOST_DESCRIBE_CLASS(Cost, (),
                             (exponential, quadratic, initialValue, increaseValue,
                              numberOfUpgradesUnaffordableBeforeFreeOffer, videoRewardAdLocation,
                              gamesPlayedThisBootBeforeAdsOffered, adPersistsWhenIgnored,
                              attemptsWhilstAvailableBeforeUpgradeHint, forceUpgradeOnHint,
                              freeUpgradeAfterUpgradingChance),
                             (), ())
    };
    struct Value {
        float initialValue = 0;
        float increaseValue = 0;
        float maxValue = -1;
        float decay = 0;
        bool exponential = false;
        bool quadratic = false;
        BOOST_DESCRIBE_CLASS(Value, (), (initialValue, increaseValue, maxValue, decay, exponential, quadratic), (), ())
    };
    struct LevelCapSettings {
        bool isCapped = false;
        bool cappedInternal = false;
        int maxLevel = 0;
        BOOST_DESCRIBE_CLASS(LevelCapSettings, (), (isCapped, cappedInternal, maxLevel), (), ())
    };
    struct DecaySettings {
        float minValue = 0;
        float maxValue = 0;
        float decay = 0;
        bool enabled = false;
        BOOST_DESCRIBE_CLASS(DecaySettings, (), (minValue, maxValue, decay, enabled), (), ())
    };

    std::optional<Cost> cost;
    std::optional<Value> value;
    std::optional<LevelCapSettings> levelCapSettings;
    std::optional<DecaySettings> decaySettings;
    std::int64_t minTimeAway = 0; // milliseconds between which time away earns something
    std::int64_t maxTimeAway = 0;
    bool freeUpgradeAfterUpgrading = false;
    int order = -1;
    BOOST_DESCRIBE_CLASS(UpgradeSettings, (),
                         (cost, value, levelCapSettings, decaySettings, minTimeAway, maxTimeAway,
                          freeUpgradeAfterUpgrading, order),
                         (), ())
};
