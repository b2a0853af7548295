/*
 * Plays a mediation service with simulated ads. Each ad unit has an entry in m_adUnits with its ad
 * or banner, and what that ad raises in FakeAdsEvents comes back here, is looked up by its unit
 * and is passed on, a little later, as an event of the unit's format. OutsideWorld decides whether
 * ads fill, what they earn and how a film ends. Loading looks at it first, because the ads read
 * their delays and rates from m_mediationSettings.
 */
#include "ads/fakeads/FakeAdsMediator.h"

#include "boot/CoreEvents.h"
#include "boot/CoreServices.h"
#include "boot/CoroutineHelper.h"
#include "boot/Riredara.h"
#include "engine/content/Resources.h"
#include "engine/core/Random.h"
#include "engine/fields/Records.h"
#include "platform/AnswerLater.h"
#include "platform/OutsideWorld.h"
#include "savedata/DeviceSettings.h"

#include <boost/json.hpp>

namespace {

constexpr int NoInternet = 520;

// Without the file an empty object is read, so the defaults of the struct stand, such as a load
// delay of 0.6 seconds.
FakeAdsMediationSettings ReadSettings()
{
    FakeAdsMediationSettings settings;
    ReadRecord(Resources::Read("FakeAds/FakeAdsMediationSettings").value_or("{}"), settings);
    return settings;
}

} // namespace

// Calls change with each event and the method that listens to it. Constructor and destructor share
// this list, so whatever is added is also removed. Events of native ads are not in it and are not
// passed on.
void FakeAdsMediator::ForEachEvent(auto&& change)
{
    for (FakeAdsEvents::Kind* const kind :
         {&FakeAdsEvents::OnFakeAdInterstitial, &FakeAdsEvents::OnFakeAdRewardVideo, &FakeAdsEvents::OnFakeAdBanner}) {
        change(kind->Loaded, &FakeAdsMediator::HearLoaded);
        change(kind->LoadedFailed, &FakeAdsMediator::HearLoadedFailed);
        change(kind->ShowSuccess, &FakeAdsMediator::HearShowSuccess);
        change(kind->ImpressionReady, &FakeAdsMediator::HearImpressionReady);
        change(kind->ShowFailed, &FakeAdsMediator::HearShowFailed);
        change(kind->Clicked, &FakeAdsMediator::HearClicked);
        change(kind->Rewarded, &FakeAdsMediator::HearRewarded);
        change(kind->Closed, &FakeAdsMediator::HearClosed);
    }
}

FakeAdsMediator::FakeAdsMediator()
    : m_usualSettings(ReadSettings())
{
    s_agent = this;
    ForEachEvent([this](auto& event, auto method) { event += {this, method}; });
    CoreEvents::LowPriorityOnApplicationPause += {this, &FakeAdsMediator::LeaveAd};
}

FakeAdsMediator::~FakeAdsMediator()
{
    // Another mediator may have taken the place since; that one stays.
    if (s_agent == this)
        s_agent = nullptr;
    // The events are static and live on, so they must not keep pointers to this object.
    ForEachEvent([this](auto& event, auto method) { event -= {this, method}; });
    CoreEvents::LowPriorityOnApplicationPause -= {this, &FakeAdsMediator::LeaveAd};
    m_end.Stop();
}

void FakeAdsMediator::SetUserId(const std::string& id)
{
    OutsideWorld::WriteDown("mediation.jsonl", {{"call", "SetUserId"}, {"told", id}});
}

void FakeAdsMediator::SetHasUserConsent(bool hasConsent)
{
    OutsideWorld::WriteDown("mediation.jsonl", {{"call", "SetHasUserConsent"}, {"told", hasConsent}});
}

void FakeAdsMediator::Start(const std::string&, Callback<> initialised)
{
    // The static event comes before the caller's own callback.
    AnswerLater([initialised] {
        FakeAdsEvents::OnSdkInitializationCompletedEvent.Raise();
        initialised();
    });
}

std::vector<MediationService::Network> FakeAdsMediator::GetMediatedNetworks() const
{
    return {{m_usualSettings.interstitialAdImpressionInfo.adNetwork.name, "1.0", "1.0"}};
}

std::string FakeAdsMediator::GetCountryCode() const
{
    return Riredara::Core->device->GetMobileNetworkRegion();
}

bool FakeAdsMediator::IsTablet() const
{
    return Riredara::Core->device->IsTablet();
}

bool FakeAdsMediator::HasBanners() const
{
    // The settings file and the outside world must both allow banners.
    return m_usualSettings.fakeBannerActive && OutsideWorld::Now().ads.banner > 0;
}

// Brings the delays and rates up to date, starting from the usual settings each time so that
// nothing adds up: 0.6 seconds and 2 from the world are 2.6 after any number of calls. Where the
// world has no ads the no-fill rate becomes 1, and every load fails.
void FakeAdsMediator::LookAtWorld()
{
    const OutsideWorld::Ads world = OutsideWorld::Now().ads;
    const auto change = [&](auto loadDelay, auto noFillRate, bool hasAds) {
        m_mediationSettings.*loadDelay = m_usualSettings.*loadDelay + static_cast<float>(world.seconds);
        m_mediationSettings.*noFillRate = hasAds ? m_usualSettings.*noFillRate : 1;
    };
    using Settings = FakeAdsMediationSettings;
    change(&Settings::interstitialAdLoadDelay, &Settings::interstitialAdNoFillRate, world.fills);
    change(&Settings::rewardVideoAdLoadDelay, &Settings::rewardVideoAdNoFillRate, world.fills);
    change(&Settings::bannerAdLoadDelay, &Settings::bannerAdNoFillRate, world.banner > 0);
}

bool FakeAdsMediator::IsActive(Format format) const
{
    // Any format but Interstitial counts as a rewarded video.
    return format == Format::Interstitial ? m_usualSettings.fakeInterstitialActive
                                          : m_usualSettings.fakeRewardVideoActive;
}

bool FakeAdsMediator::IsReady(Format format, const std::string& adUnit) const
{
    const auto unit = m_adUnits.find(adUnit);
    // The world is asked again here, so an ad that was loaded earlier stops being ready once there
    // are none to be had.
    return IsActive(format) && unit != m_adUnits.end() && unit->second.ad->IsReady() && OutsideWorld::Now().ads.fills;
}

// Finds the unit or makes it at first use. The format matters only then: a unit keeps the kind of
// ad it was made with.
FakeAdsMediator::AdUnit& FakeAdsMediator::FullScreenUnit(Format format, const std::string& adUnit)
{
    const bool isVideo = format == Format::RewardedVideo;
    AdUnit& unit = m_adUnits[adUnit];
    if (!unit.ad)
        unit = {isVideo ? &rewardedVideos : &interstitials, isVideo ? "REWARDED" : "INTER",
                std::make_unique<FakeAdsFullScreen>(isVideo ? FakeAdsFullScreen::RewardVideo
                                                            : FakeAdsFullScreen::Interstitial,
                                                    m_mediationSettings, adUnit)};
    return unit;
}

void FakeAdsMediator::Load(Format format, const std::string& adUnit)
{
    LookAtWorld();
    if (IsActive(format))
        FullScreenUnit(format, adUnit).ad->LoadAd();
}

void FakeAdsMediator::LoadNative()
{
    if (m_usualSettings.fakeNativeActive)
        m_native.LoadAd();
}

void FakeAdsMediator::ShowNative(FakeNativeAdView& view)
{
    if (m_usualSettings.fakeNativeActive)
        m_native.ShowNative(view);
}

// Shows the unit's ad and sees to its end. A unit that was never loaded is made here, so its
// failure to show can still be looked up and passed on.
void FakeAdsMediator::Show(Format format, const std::string& adUnit, const std::string& placement)
{
    if (!IsActive(format))
        return;
    AdUnit& unit = FullScreenUnit(format, adUnit);
    // Set before ShowAd, because Tell puts it into each event of this showing.
    unit.placement = placement;
    m_showing = unit.ad.get();
    // Also before ShowAd: that may fail at once, and HearShowFailed reads the film to choose the
    // error code.
    m_film = ChooseFilm();
    m_showing->ShowAd();
    // The ad didn't open and has already raised ShowFailed.
    if (!m_showing->IsShowing())
        return;
    // Both fail in the same way; they differ only in the code that HearShowFailed gives.
    if (m_film == "failed" || m_film == "offline")
        m_showing->OnClickedForceFail();
    else
        m_end = CoroutineHelper::Run(EndByItself(*m_showing, m_film));
}

// Drawn once for each showing and then kept, so that the ending and its error code belong to the
// same film.
std::string FakeAdsMediator::ChooseFilm()
{
    const std::string film = OutsideWorld::Now().ads.film;
    return film == "any" ? Random::Of(std::vector<std::string>{"watched", "left", "failed", "offline", "never"}) : film;
}

// Ends the ad as the film says. With "left" it is skipped after one second. Any other film but
// "finger" waits for the countdown and a second more, so a video with a close delay of 10 ends
// after about eleven. "never" then removes the ad without a Rewarded or a Closed; the rest close
// it properly, with the reward if it is a video.
Routine FakeAdsMediator::EndByItself(FakeAdsFullScreen& ad, std::string film)
{
    // Only a person's tap ends this one.
    if (film == "finger")
        co_return;
    if (film == "left")
        co_await RealSeconds(1);
    // Also stops when a finger has ended the ad in the meantime.
    while (film != "left" && ad.IsShowing() && !ad.CanBeClosed())
        co_await NextFrame();
    if (film != "left")
        co_await RealSeconds(1); // a finger may be faster
    // Otherwise Closed would be raised a second time.
    if (!ad.IsShowing())
        co_return;
    if (film == "never")
        ad.DestroyAd();
    else if (film == "left")
        ad.OnClickedSkip();
    else
        ad.OnClickedClose();
}

// Coming back to the game counts as leaving the ad, so a video that was open gives no reward.
// Going away does nothing yet.
void FakeAdsMediator::LeaveAd(bool paused)
{
    if (!paused && m_showing && m_showing->IsShowing())
        m_showing->OnClickedSkip();
}

// Null for an unknown unit, and for one that holds a full-screen ad.
FakeAdsBanner* FakeAdsMediator::FindBanner(const std::string& adUnit) const
{
    const auto unit = m_adUnits.find(adUnit);
    return unit == m_adUnits.end() ? nullptr : unit->second.banner.get();
}

// Makes the banner at first use and loads it, but doesn't show it: that takes a ShowBanner once it
// is ready. Calling it again for the same unit moves the banner and loads another ad.
void FakeAdsMediator::CreateBanner(const std::string& adUnit, BannerPlace place)
{
    if (!m_usualSettings.fakeBannerActive)
        return;
    LookAtWorld();
    AdUnit& unit = m_adUnits[adUnit];
    if (!unit.banner)
        unit = {&banners, "BANNER", {}, std::make_unique<FakeAdsBanner>(m_mediationSettings, adUnit)};
    // The banner may have no view yet; it remembers the edge and takes it when first shown.
    MoveBanner(adUnit, place);
    unit.banner->LoadAd();
}

void FakeAdsMediator::ShowBanner(const std::string& adUnit)
{
    if (FakeAdsBanner* const banner = FindBanner(adUnit))
        banner->ShowAd();
}

void FakeAdsMediator::HideBanner(const std::string& adUnit)
{
    if (FakeAdsBanner* const banner = FindBanner(adUnit))
        banner->Hide();
}

void FakeAdsMediator::MoveBanner(const std::string& adUnit, BannerPlace place)
{
    if (FakeAdsBanner* const banner = FindBanner(adUnit))
        banner->SetAtTop(place == BannerPlace::TopCentre);
}

void FakeAdsMediator::DestroyBanner(const std::string& adUnit)
{
    // The banner's destructor stops its load and destroys its view, so no later event can ask for
    // a unit that is gone. No Closed is raised.
    m_adUnits.erase(adUnit);
}

// Passes on one event. All that it tells is copied now, since a new load may change the ad's bid
// before the answer goes out. The unit must exist, or at throws.
void FakeAdsMediator::Tell(Event<const AdInfo&> Events::*event, const FakeAdSettingsInfo& ad, double seconds)
{
    const AdUnit& unit = m_adUnits.at(ad.adUnit);
    // Revenue comes from the world if that names one, else from the bid, else it is 0.
    const AdInfo info{.adUnitIdentifier = ad.adUnit,
                      .adFormat = unit.format,
                      .networkName = ad.adNetwork.name,
                      .networkPlacement = ad.instanceId,
                      .placement = unit.placement,
                      .creativeIdentifier = ad.instanceName,
                      .revenue = OutsideWorld::Now().ads.revenue.value_or(ad.revenue.value_or(0)),
                      .revenuePrecision = "exact"};
    AnswerLater([info, event, events = unit.events] { (events->*event).Raise(info); }, seconds);
}

void FakeAdsMediator::HearLoadedFailed(const FakeAdsError& error)
{
    // Only the unit's name and the error are told, as there is no ad to describe.
    AnswerLater([error, events = m_adUnits.at(error.adUnit).events] {
        events->loadFailed.Raise(error.adUnit, {error.code, error.description});
    });
}

void FakeAdsMediator::HearShowFailed(const FakeAdsError& error)
{
    // An offline film replaces the ad's own code, 401, with 520.
    const int code = m_film == "offline" ? NoInternet : error.code;
    AnswerLater([error, code, events = m_adUnits.at(error.adUnit).events] {
        events->displayFailed.Raise({.adUnitIdentifier = error.adUnit}, {code, error.description});
    });
}

// The ad raises Rewarded ahead of Closed, so a late reward has to be made here: "before" sends it
// without delay, "after" 0.3 seconds later, any other word after 2 seconds, and "never" not at
// all.
void FakeAdsMediator::HearRewarded(const FakeAdSettingsInfo& ad)
{
    const std::string reward = OutsideWorld::Now().ads.reward;
    if (reward != "never")
        Tell(&Events::rewardReceived, ad, reward == "before" ? 0 : reward == "after" ? 0.3 : 2);
}
