#pragma once

#include "engine/core/Callback.h"

#include <optional>
#include <string>

enum class AdFormat { INTERSTITIAL, REWARD, BANNER, MREC, NATIVE, APPOPEN };

// What a full-screen ad was, as others hear of it.
enum class AdType { UNKNOWN, INTERSTITIAL, REWARD, BANNER };

// One ad as the provider reports it that loaded it.
struct CoreMediatorImpressionData {
    std::string adUnitIdentifier; // of this very ad
    std::string adRequestUnitIdentifier; // of the request that loaded it
    std::optional<AdFormat> adFormat;
    std::string adFormatStandard; // "interstitial", "reward", "banner"
    std::string adFormatFromProvider;
    std::optional<double> revenue; // in US dollars; 0 is a revenue too
    std::string jsonRepresentation; // whatever else the provider knows
    std::string mediatorName;
    std::string adNetworkName;
    std::string adNetworkPlacementID;
    std::string adSegmentName;
    std::string adCreativeId;
    std::string adAuctionType;
};

// What the other providers would have paid for the place of an ad.
struct CoreCompetitorImpressionData {
    std::optional<double> competitorBestBid;
    std::string competitorName;
    std::string allCompetitorsAuctionResultJson; // a member for each provider that was asked
};

// An ad that starts showing.
struct CoreAdImpressionData {
    std::string adUnitIdentifier;
    std::string adUnitType;
    std::string location;
    std::optional<float> cost;

    void SetAdUnitType(const std::string& unitType) { adUnitType = unitType; }
};

// For code outside of this program that wants to hear of revenue alone.
struct AdImpressionEvents {
    inline static Callback<const CoreMediatorImpressionData&> OnAdRevenuePaidEvent;
    static void SendRevenuePaidEvent(const CoreMediatorImpressionData& ad) { OnAdRevenuePaidEvent(ad); }
};
