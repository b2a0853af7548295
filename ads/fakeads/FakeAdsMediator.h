#pragma once

#include "ads/fakeads/FakeAdsBanner.h"
#include "ads/fakeads/FakeAdsFullScreen.h"
#include "ads/fakeads/FakeAdsNative.h"
#include "platform/MediationService.h"

#include <map>
#include <memory>

// What a desktop has in place of the mediation service: made-up ads that really show, count down and are closed. What
// becomes of them, and whether there are any, says OutsideWorld. Whoever leaves the game during one has left the ad.
// What the service would know of the player stands in "mediation.jsonl" in the player's data folder.
//
// Whoever tries out a place for an ad asks for one by hand: FakeAdsMediator::Agent()->LoadInterstitial(), and hears of
// it through FakeAdsEvents. Native ads, which the service has none of, come in no other way. The settings can switch
// each kind off: then nothing ever comes of it.
class FakeAdsMediator : public MediationService {
public:
    static FakeAdsMediator* Agent() { return s_agent; } // the one that there is; null in a game without ads

    FakeAdsMediator();
    ~FakeAdsMediator() override;

    void SetUserId(const std::string& id) override;
    void SetHasUserConsent(bool hasConsent) override;
    void Start(const std::string& sdkKey, Callback<> initialised) override;

    std::string GetVersion() const override { return "1.0"; }
    std::vector<Network> GetMediatedNetworks() const override;
    std::string GetCountryCode() const override;
    bool IsTablet() const override;
    bool HasBanners() const override;

    bool IsReady(Format format, const std::string& adUnit) const override;
    void Load(Format format, const std::string& adUnit) override;
    void Show(Format format, const std::string& adUnit, const std::string& placement) override;

    void CreateBanner(const std::string& adUnit, BannerPlace place) override;
    void ShowBanner(const std::string& adUnit) override;
    void HideBanner(const std::string& adUnit) override;
    void MoveBanner(const std::string& adUnit, BannerPlace place) override;
    void DestroyBanner(const std::string& adUnit) override;

    void SetLocalExtraParameter(const std::string&, const std::string&, const std::string&) override { }

    void LoadInterstitial() { Load(Format::Interstitial, TRIED_INTERSTITIAL); }
    void ShowInterstitial(const std::string& placement) { Show(Format::Interstitial, TRIED_INTERSTITIAL, placement); }
    bool IsRewardVideoReady() const { return IsReady(Format::RewardedVideo, TRIED_VIDEO); }
    void LoadRewardVideo() { Load(Format::RewardedVideo, TRIED_VIDEO); }
    void ShowRewardVideo(const std::string& placement) { Show(Format::RewardedVideo, TRIED_VIDEO, placement); }
    void LoadBanner() { CreateBanner(TRIED_BANNER, BannerPlace::BottomCentre); }
    void ShowBanner() { ShowBanner(TRIED_BANNER); }
    void DestroyBanner() { DestroyBanner(TRIED_BANNER); }
    bool IsShowingNative() const { return m_native.IsShowing(); }
    void LoadNative();
    void ShowNative(FakeNativeAdView& view);
    void DestroyNative() { m_native.DestroyAd(); }

private:
    // Ad units of whoever tries ads out.
    static constexpr const char *TRIED_INTERSTITIAL = "tried interstitial", *TRIED_VIDEO = "tried video",
                                *TRIED_BANNER = "tried banner";
    static inline FakeAdsMediator* s_agent = nullptr;

    struct AdUnit {
        Events* events;
        const char* format;
        std::unique_ptr<FakeAdsFullScreen> ad; // or else
        std::unique_ptr<FakeAdsBanner> banner;
        std::string placement;
    };

    void ForEachEvent(auto&& change);
    void LookAtWorld();
    bool IsActive(Format format) const;
    AdUnit& FullScreenUnit(Format format, const std::string& adUnit);
    FakeAdsBanner* FindBanner(const std::string& adUnit) const;

    void Tell(Event<const AdInfo&> Events::*event, const FakeAdSettingsInfo& ad, double seconds = 0);
    void HearLoaded(const FakeAdSettingsInfo& ad) { Tell(&Events::loaded, ad); }
    void HearLoadedFailed(const FakeAdsError& error);
    void HearShowSuccess(const FakeAdSettingsInfo& ad) { Tell(&Events::displayed, ad); }
    void HearImpressionReady(const FakeAdSettingsInfo& ad) { Tell(&Events::revenuePaid, ad); }
    void HearShowFailed(const FakeAdsError& error);
    void HearClicked(const FakeAdSettingsInfo& ad) { Tell(&Events::clicked, ad); }
    void HearRewarded(const FakeAdSettingsInfo& ad);
    void HearClosed(const FakeAdSettingsInfo& ad) { Tell(&Events::hidden, ad); }

    static std::string ChooseFilm();
    static Routine EndByItself(FakeAdsFullScreen& ad, std::string film);
    void LeaveAd(bool paused);

    const FakeAdsMediationSettings m_usualSettings;
    FakeAdsMediationSettings m_mediationSettings = m_usualSettings;
    std::map<std::string, AdUnit> m_adUnits;
    FakeAdsNative m_native{m_mediationSettings, "native"};
    FakeAdsFullScreen* m_showing = nullptr; // the last that was asked to
    std::string m_film; // how that ends, as OutsideWorld names it
    RoutineHandle m_end;
};
