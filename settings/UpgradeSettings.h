#pragma once

#include <boost/describe/class.hpp>

#include <cstdint>
#include <optional>
#include <string>

// How something that players upgrade for coins gets dearer and better, level by level. Part of a game's own documents.
struct UpgradeSettings {
    struct Cost {
        bool exponential = false; // increaseValue is a factor: 2 doubles it with each level
        bool quadratic = false; // increaseValue is added for the square of the level
        std::int64_t initialValue = 0; // of the first level
        float increaseValue = 0; // is added for each level
        int numberOfUpgradesUnaffordableBeforeFreeOffer = -1; // so often in a row, then for a film; below 0 never
        std::string videoRewardAdLocation; // of all its films; without one none is offered
        int gamesPlayedThisBootBeforeAdsOffered = 0;
        bool adPersistsWhenIgnored = false; // the offer outlasts the start of a game
        int attemptsWhilstAvailableBeforeUpgradeHint = -1; // so often affordable, then an arrow points to it
        bool forceUpgradeOnHint = true; // nothing else can be touched while all upgrades have their arrow
        int freeUpgradeAfterUpgradingChance = 100; // percent, of a film offered right after a purchase
        BOOST_DESCRIBE_CLASS(Cost, (),
                             (exponential, quadratic, initialValue, increaseValue,
                              numberOfUpgradesUnaffordableBeforeFreeOffer, videoRewardAdLocation,
                              gamesPlayedThisBootBeforeAdsOffered, adPersistsWhenIgnored,
                              attemptsWhilstAvailableBeforeUpgradeHint, forceUpgradeOnHint,
                              freeUpgradeAfterUpgradingChance),
                             (), ())
    };
    struct Value {
        float initialValue = 0; // it grows as the cost does
        float increaseValue = 0;
        float maxValue = -1; // none, if not above 0
        float decay = 0; // is taken away again for each level
        bool exponential = false;
        bool quadratic = false;
        BOOST_DESCRIBE_CLASS(Value, (), (initialValue, increaseValue, maxValue, decay, exponential, quadratic), (), ())
    };
    struct LevelCapSettings {
        bool isCapped = false;
        bool cappedInternal = false; // more levels can be bought, but they are worth no more
        int maxLevel = 0;
        BOOST_DESCRIBE_CLASS(LevelCapSettings, (), (isCapped, cappedInternal, maxLevel), (), ())
    };
    struct DecaySettings {
        float minValue = 0; // between which the worth stays
        float maxValue = 0;
        float decay = 0; // that wears off in a step
        bool enabled = false;
        BOOST_DESCRIBE_CLASS(DecaySettings, (), (minValue, maxValue, decay, enabled), (), ())
    };

    std::optional<Cost> cost;
    std::optional<Value> value;
    std::optional<LevelCapSettings> levelCapSettings;
    std::optional<DecaySettings> decaySettings;
    std::int64_t minTimeAway = 0; // milliseconds between which time away earns something
    std::int64_t maxTimeAway = 0;
    bool freeUpgradeAfterUpgrading = false; // perhaps, for a film
    int order = -1; // of its button; below 0 it stays where it is
    BOOST_DESCRIBE_CLASS(UpgradeSettings, (),
                         (cost, value, levelCapSettings, decaySettings, minTimeAway, maxTimeAway,
                          freeUpgradeAfterUpgrading, order),
                         (), ())
};
