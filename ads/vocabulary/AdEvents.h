#pragma once

#include "ads/vocabulary/ImpressionData.h"
#include "engine/core/Event.h"

#include <cstdint>

// What the ad system tells the rest of the program: that the game has to be silent or may go on, and what was earned.
struct AdEvents {
    // With the ad's location; all of them once the ad is over.
    inline static Event<const std::string&> RewardAdShown;
    inline static Event<const std::string&> RewardAdSkipped;
    inline static Event<const std::string&> InterstitialAdShown;
    inline static Event<const std::string&> CrossPromotionAdShown;
    inline static Event<const std::string&> AdShown; // any of them

    inline static Event<> AdStartedShow;
    inline static Event<> AdFailedShow;

    inline static Event<const CoreMediatorImpressionData&> OnMediatorRevenuePaidEvent;
    inline static Event<const std::string&> OnFullscreenAdStartedEvent; // the provider's name
    inline static Event<AdType> OnFullscreenAdFinishedEvent;

    inline static Event<std::int64_t> AdBreakFinishedEvent; // the player's reward
    // The kind of ad, and why it was not shown.
    inline static Event<const std::string&, const std::string&> AdDisplayFailedRejectionCauseEvent;
    inline static Event<> OnBannersStatusChangedEvent; // banners may take more or less of the screen now
};
