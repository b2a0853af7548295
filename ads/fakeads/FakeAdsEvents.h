#pragma once

#include "engine/core/Event.h"

#include <boost/describe/class.hpp>

#include <optional>
#include <string>

// What the test mediator knows of an ad. Each load draws a new bid.
struct FakeAdSettingsInfo {
    struct AdNetwork {
        std::string name;
        float minBid = 0, maxBid = 0; // US dollars
        BOOST_DESCRIBE_CLASS(AdNetwork, (), (name, minBid, maxBid), (), ())
    };

    AdNetwork adNetwork;
    std::string adUnit;
    std::string instanceName;
    std::string instanceId;
    std::string segmentName;
    double lifetimeRevenue = 0;
    std::string ab;
    std::string country;
    std::string auctionId;
    std::optional<double> revenue;

    void GenerateBid();

    BOOST_DESCRIBE_CLASS(FakeAdSettingsInfo, (),
                         (adNetwork, adUnit, instanceName, instanceId, segmentName, lifetimeRevenue, ab, country,
                          auctionId, revenue),
                         (), ())
};

struct FakeAdsError {
    int code = 0;
    std::string description;
    std::string adUnit;

    std::string ToString() const { return std::to_string(code) + " : " + description; }
};

// All that the test mediator tells: FakeAdsEvents::OnFakeAdBanner.Loaded.
struct FakeAdsEvents {
    struct Kind {
        Event<const FakeAdSettingsInfo&> Loaded;
        Event<const FakeAdsError&> LoadedFailed;
        Event<const FakeAdSettingsInfo&> ShowSuccess;
        Event<const FakeAdSettingsInfo&> ImpressionReady; // right after that
        Event<const FakeAdsError&> ShowFailed; // not of banners
        Event<const FakeAdSettingsInfo&> Clicked;
        Event<const FakeAdSettingsInfo&> Rewarded; // videos alone, before they are closed
        Event<const FakeAdSettingsInfo&> Closed;
    };

    inline static Event<> OnSdkInitializationCompletedEvent;
    inline static Kind OnFakeAdInterstitial;
    inline static Kind OnFakeAdRewardVideo;
    inline static Kind OnFakeAdBanner;
    inline static Kind OnFakeAdNative;
};
