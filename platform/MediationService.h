#pragma once

#include "engine/core/Event.h"

#include <string>
#include <vector>

// The service that fills the places for ads in a game: it asks many networks, and shows the ad of the one that pays
// most. The publisher has a number of ad units there, each of which holds one ad at a time.
//
// Nothing is ever told inside the call that caused it.
class MediationService {
public:
    // What is known of an ad.
    struct AdInfo {
        std::string adUnitIdentifier;
        std::string adFormat; // "INTER", "REWARDED", "BANNER"
        std::string networkName;
        std::string networkPlacement;
        std::string placement; // in the game
        std::string creativeIdentifier;
        double revenue = 0; // US dollars
        std::string revenuePrecision;
    };
    struct Error {
        int code = 0; // 520 is a device without a network
        std::string message;
    };
    struct Network {
        std::string name, adapterVersion, sdkVersion;
    };

    // In the order in which an ad lives. A load ends with one of the first two; a show with one of the last two, or, if
    // something goes wrong over there, without a word.
    struct Events {
        Event<const AdInfo&> loaded;
        Event<const std::string&, const Error&> loadFailed; // the ad unit
        Event<const AdInfo&> displayed;
        Event<const AdInfo&> revenuePaid;
        Event<const AdInfo&> clicked;
        Event<const AdInfo&> rewardReceived; // before or after it is hidden
        Event<const AdInfo&> hidden;
        Event<const AdInfo&, const Error&> displayFailed;
        Event<const AdInfo&> expanded, collapsed; // banners, by a finger
    };
    Events interstitials, rewardedVideos, banners;

    enum class Format { Interstitial, RewardedVideo };
    enum class BannerPlace { TopCentre, BottomCentre };

    MediationService() = default;
    virtual ~MediationService() = default;
    MediationService(const MediationService&) = delete;
    MediationService& operator=(const MediationService&) = delete;

    virtual void SetUserId(const std::string& id) = 0;
    virtual void SetHasUserConsent(bool hasConsent) = 0;
    virtual void Start(const std::string& sdkKey, Callback<> initialised) = 0;

    virtual std::string GetVersion() const = 0;
    virtual std::vector<Network> GetMediatedNetworks() const = 0;
    virtual std::string GetCountryCode() const = 0;
    virtual bool IsTablet() const = 0; // banners are higher there; known before the service has started
    virtual bool HasBanners() const = 0; // at all, on this device

    virtual bool IsReady(Format format, const std::string& adUnit) const = 0;
    virtual void Load(Format format, const std::string& adUnit) = 0;
    virtual void Show(Format format, const std::string& adUnit, const std::string& placement) = 0;

    // A banner loads when it is created, and is seen from its first Show on.
    virtual void CreateBanner(const std::string& adUnit, BannerPlace place) = 0;
    virtual void ShowBanner(const std::string& adUnit) = 0;
    virtual void HideBanner(const std::string& adUnit) = 0;
    virtual void MoveBanner(const std::string& adUnit, BannerPlace place) = 0;
    virtual void DestroyBanner(const std::string& adUnit) = 0;

    // What others have bid for the next ad of the unit: see HeaderBidding.
    virtual void SetLocalExtraParameter(const std::string& adUnit, const std::string& key,
                                        const std::string& value) = 0;
};
