/*
 * Turns game, ad and revenue events, and the ticks of its own routines, into attribution events.
 * Named events go through SendAppsFlyerEvent, which checks them against the current settings and
 * m_completedEvents; the revenue of a single impression goes to the service directly. Ad revenue
 * is watched in two ways: a sum of this run that fires again for each full step, and a stored sum
 * that is compared with the last threshold told. The constructor subscribes and starts the
 * routines, and the destructor undoes both.
 */
#include "analytics/attribution/AppsFlyerEventsManager.h"

#include "ads/vocabulary/AdEvents.h"
#include "ads/vocabulary/AdsProviderEvents.h"
#include "analytics/attribution/CustomEvents.h"
#include "boot/AdsAccess.h"
#include "boot/CoreEvents.h"
#include "boot/CoreServices.h"
#include "boot/CoroutineHelper.h"
#include "boot/GameCoreServices.h"
#include "boot/IServerSystem.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/window/Device.h"
#include "progress/GameCoreEvents.h"
#include "progress/ProgressManager.h"
#include "progress/UseStatsManager.h"
#include "savedata/SdkBuckets.h"
#include "savedata/VendorID.h"
#include "settings/FirebaseCoreSettingsManager.h"
#include "settings/GameSettingsEvents.h"

#include <boost/algorithm/string/predicate.hpp>

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace {

// The settings are searched by these unfilled names, so one entry there governs all the values of
// a family.
constexpr const char* X_MINS_GAMEPLAY = "af_{0}mins_gameplay";
constexpr const char* X_LEVEL_ACHIEVED = "af_level{0}_completed";
constexpr const char* X_C_ADS = "af_{0}c_ads";
constexpr const char* X_MINGAMEPLAY = "af_{0}_MinGameplay";
constexpr const char* X_INT_WATCHED = "af_{0}_INT_Watched";
constexpr const char* X_RV_WATCHED = "af_{0}_RV_Watched";
constexpr const char* REVENUE_OVER_Xc = "af_revenue_over_{0}c";
constexpr const char* AD_REVENUE_OVER_Xc = "af_ad_revenue_over_{0}c";

constexpr std::int64_t HOUR_LENGTH_MILLISECONDS = 3'600'000;
constexpr int MINUTE_LENGTH_SECONDS = 60;
constexpr double MIN_GAMEPLAY_EVENT_WAIT_TIME = 1;

// Indexed by the number of an AdFormat, so the order has to follow that enum, and a new format
// needs a name here.
constexpr const char* FormatNames[] = {"interstitial", "reward", "banner", "mrec", "native", "appopen"};

void LogAttribution(const std::string& text)
{
    Debugger::Log(text, SharedSystems::ATTRIBUTION);
}

// Without settings the defaults apply, so callers need no null check. It is read anew on each
// call, which lets changed settings take effect during a run.
QXGameSettings::AppsFlyer Settings()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    return settings ? settings->appsFlyer : QXGameSettings::AppsFlyer();
}

AppsFlyerEventsManager::Parameters AdParameters(const char* adType)
{
    return {{"af_adrev_ad_type", adType}, {"af_currency", "USD"}};
}

// Before the ads service exists, no ad counts as showing.
bool IsAdShowing()
{
    return Riredara::Ads && Riredara::Ads->IsAdShowing();
}

// Looks at finger 0 alone; that is enough to tell activity from idling.
bool IsPointerDown()
{
    const Touch* const finger = Input::Find(0);
    return finger && finger->IsDown();
}

} // namespace

AppsFlyerEventsManager::AppsFlyerEventsManager(AttributionService& service)
    : m_service(service)
{
    LogAttribution("AppsFlyerEventsManager initialised");
    ForEachEvent([this](auto& event, auto method) { event += {this, method}; });
    // The event subscribed above tells of updates, so the settings that are already there have to
    // be read once here.
    CheckShouldLogAdRevenue();
    m_gameplayCounter = CoroutineHelper::Run(CountGameplayTime());
    m_idleWatch = CoroutineHelper::Run(ResetWhenIdle());
    CoreEvents::OnAppsflyerInitialised.Raise();
    m_adExclusiveCounter = CoroutineHelper::Run(CountAdExclusiveTime());
}

AppsFlyerEventsManager::~AppsFlyerEventsManager()
{
    ForEachEvent([this](auto& event, auto method) { event -= {this, method}; });
    // The routines use this object and two of them loop without end, so they must not outlive it.
    m_gameplayCounter.Stop();
    m_idleWatch.Stop();
    m_adExclusiveCounter.Stop();
}

// Subscribing and unsubscribing share this list, so a handler added here is also removed in the
// destructor. Each handler's parameters have to match its event.
void AppsFlyerEventsManager::ForEachEvent(auto&& change)
{
    using Self = AppsFlyerEventsManager;
    change(GameCoreEvents::LevelCompleted, &Self::HandleLevelAchievedEvent);
    change(GameSettingsEvents::GameSettingsUpdated, &Self::CheckShouldLogAdRevenue);
    change(AdsProviderEvents::OnInterstitialAdShowSucceededEvent, &Self::SendInterstitialViewedEvent);
    change(AdsProviderEvents::OnInterstitialAdClickedEvent, &Self::SendInterstitialClickedEvent);
    change(AdsProviderEvents::OnRewardedVideoAdStartedEvent, &Self::SendRewardedAdViewedEvent);
    change(AdsProviderEvents::OnRewardedVideoAdClickedEvent, &Self::SendRewardedAdClickedEvent);
    change(AdEvents::OnMediatorRevenuePaidEvent, &Self::OnMediatorRevenuePaidEvent);
    change(AdEvents::InterstitialAdShown, &Self::SendInterstitialWatchedEvent);
    change(AdEvents::RewardAdShown, &Self::SendRewardWatchedEvent);
    change(CoreEvents::OnCombinedRevenuePaidEvent, &Self::VerifyAndSendCombinedRevenueEvent);
}

// The IDs depend on the moment: the vendor's comes after the terms are accepted, the player's once
// the server has a player. Whoever passes them on has to ask again when either changes.
JsonTable AppsFlyerEventsManager::GetPlayerIds()
{
    JsonTable ids{{"app_install_id", BucketUseStats::InstallId()}};
    if (BucketCore::TermsOfUseAccepted())
        ids["vendorID"] = VendorID::Get();
    if (const IServerSystem* const server = Riredara::Core->mainServer; server && server->HasPlayer())
        ids["game_player_id"] = server->GetPlayerID();
    return ids;
}

void AppsFlyerEventsManager::SendAppsFlyerEvent(const std::string& name, const Parameters& parameters, int value)
{
    const QXGameSettings::AppsFlyer settings = Settings();
    const auto event = CustomEvents::Find(settings.customEvents, name);
    // Whole hours, rounded down: with a limit of 72, an event still goes out 71 hours and 59
    // minutes after the installation, and none from 72 hours on.
    const std::int64_t hours = Riredara::Core->useStats->GetTimeSinceInstallTime() / HOUR_LENGTH_MILLISECONDS;
    if (!event.enabled || hours >= settings.systemDisableAfterHours) {
        LogAttribution("AppsFlyerEventsManager event is turned off and will not be sent: " + name);
        return;
    }
    const std::string filled = CustomEvents::FillIn(name, std::to_string(value));
    // A name that filling in changes has a placeholder; its value must be listed in the settings,
    // and the filled name must be new in this run. The value is checked first, so an unlisted one
    // isn't remembered. Plain names skip both tests and can be sent repeatedly.
    if (filled != name && (!std::ranges::count(event.eventValues, value) || !m_completedEvents.insert(filled).second))
        return;
    LogAttribution("AppsFlyerEventsManager - Sending event: " + filled);
    m_service.SendEvent(filled, parameters);
    AppsFlyerRegisteredEvent.Raise(filled, parameters);
}

// The first event carries the level as it is given, the second counts one higher: level 4 is sent
// as af_level 4 and as af_level5_completed. A missing score leaves out its parameter.
void AppsFlyerEventsManager::SendLevelAchievedEvent(int level, std::optional<float> score)
{
    Parameters parameters{{"af_level", std::to_string(level)}};
    if (score) {
        char digits[64];
        std::snprintf(digits, sizeof digits, "%.8f", *score);
        parameters["af_score"] = digits;
    }
    SendAppsFlyerEvent("af_level_achieved", parameters);
    SendAppsFlyerEvent(X_LEVEL_ACHIEVED, {}, level + 1);
}

void AppsFlyerEventsManager::HandleLevelAchievedEvent()
{
    SendLevelAchievedEvent(Riredara::GameCore->progress->CurrentLevel() - 1, {}); // the next one is current already
}

void AppsFlyerEventsManager::SendInterstitialViewedEvent()
{
    SendAppsFlyerEvent("af_ad_view", AdParameters("interstitial"));
}

void AppsFlyerEventsManager::SendInterstitialClickedEvent(const std::string&)
{
    SendAppsFlyerEvent("af_ad_click", AdParameters("interstitial"));
}

void AppsFlyerEventsManager::SendRewardedAdViewedEvent(const CoreAdImpressionData&)
{
    SendAppsFlyerEvent("af_ad_view", AdParameters("reward"));
}

void AppsFlyerEventsManager::SendRewardedAdClickedEvent(const std::string&)
{
    SendAppsFlyerEvent("af_ad_click", AdParameters("reward"));
}

void AppsFlyerEventsManager::SendInterstitialWatchedEvent(const std::string&)
{
    // The count is read here, not raised, so BucketUseStats must already include this ad when the
    // event comes.
    const int count = BucketUseStats::InterstitialsWatched();
    LogAttribution("CustomEvent - interstitials count: " + std::to_string(count));
    SendAppsFlyerEvent(X_INT_WATCHED, {}, count);
}

void AppsFlyerEventsManager::SendRewardWatchedEvent(const std::string&)
{
    const int count = BucketUseStats::RewardsWatched();
    LogAttribution("CustomEvent - rewards count: " + std::to_string(count));
    SendAppsFlyerEvent(X_RV_WATCHED, {}, count);
}

void AppsFlyerEventsManager::OnMediatorRevenuePaidEvent(const CoreMediatorImpressionData& impression)
{
    if (impression.mediatorName == "VOTRIX")
        return;
    // Other formats, and impressions without a format, stay out of this run's sum. A missing
    // revenue adds 0.
    if (impression.adFormat == AdFormat::INTERSTITIAL || impression.adFormat == AdFormat::REWARD)
        HandleOnAdRevenuePaid(impression.revenue.value_or(0));
    // This sum comes from the saved statistics, not from m_totalRevenue, and is in dollars: 0.25
    // becomes 25 cents.
    const double cents = double{BucketUseStats::AdRevenue()} * 100;
    const int lastTold = BucketAttribution::LastAdRevenueOverCentsThreshold();
    LogAttribution("CustomEvent - ad revenue " + std::to_string(std::lround(cents))
                   + "c, last fired threshold: " + std::to_string(lastTold));
    ProcessRevenueEvent(AD_REVENUE_OVER_Xc, cents, lastTold, &BucketAttribution::SetLastAdRevenueOverCentsThreshold);
    if (m_shouldLogAdRevenue)
        LogAppsFlyerAdRevenue(impression);
}

void AppsFlyerEventsManager::CheckShouldLogAdRevenue()
{
    // Kept as a flag, so that an impression needn't look it up; each update of the settings
    // refreshes it.
    m_shouldLogAdRevenue = Settings().sendRevenueData;
    LogAttribution(std::string("AppsFlyerEventsManager - sendRevenueData: ")
                   + (m_shouldLogAdRevenue ? "True" : "False"));
}

// For each full step that this run has earned, again and again.
void AppsFlyerEventsManager::HandleOnAdRevenuePaid(double revenue)
{
    m_totalRevenue += revenue;
    LogAttribution("Custom event - total ad revenue: " + std::to_string(m_totalRevenue));
    // Rounded to whole cents before the division, so that a sum stored slightly below 10 cents
    // still completes a step of 10.
    const float cents = std::nearbyint(static_cast<float>(m_totalRevenue) * 100);
    for (const int step : CustomEvents::Find(Settings().customEvents, X_C_ADS).eventValues) {
        // Holds how often this step has fired. With a step of 5 and 12 cents in all, two are due;
        // at 14 cents nothing is new, at 15 the third follows. One large payment can fire several
        // times. A step of 0 or less is never due, which also avoids dividing by zero.
        int& fired = m_monetaryEventsFired[step];
        for (const int due = step > 0 ? static_cast<int>(cents) / step : 0; fired < due; ++fired) {
            SendAppsFlyerEvent(X_C_ADS, {}, step);
            // SendAppsFlyerEvent lets a filled name through once a run, so the name is forgotten
            // here to let the next full step send it again.
            m_completedEvents.erase(CustomEvents::FillIn(X_C_ADS, std::to_string(step)));
        }
    }
}

// The caller supplies the last threshold told and the setter that stores a new one, so ad revenue
// and combined revenue advance separately. Each sum still has to pass the checks of
// SendAppsFlyerEvent.
void AppsFlyerEventsManager::ProcessRevenueEvent(const char* eventName, double cents, int lastTold,
                                                 void (*remember)(const int&))
{
    const auto event = CustomEvents::Find(Settings().customEvents, eventName);
    CustomEvents::ForEachNewSum(event.eventValues, cents, lastTold, remember, [&](int sum) {
        SendAppsFlyerEvent(eventName, {}, sum);
        LogAttribution("CustomEvent - Fired revenue event for " + std::to_string(sum) + "c");
    });
}

// The total comes in dollars and is compared in cents: 1.5 becomes 150.
void AppsFlyerEventsManager::VerifyAndSendCombinedRevenueEvent(float total)
{
    ProcessRevenueEvent(REVENUE_OVER_Xc, total * 100, BucketAttribution::LastFiredRevenueThreshold(),
                        &BucketAttribution::SetLastFiredRevenueThreshold);
}

// Runs for any format, unlike the sum of this run. A missing format is sent as an empty ad unit
// and a missing revenue as 0, so the impression is still reported.
void AppsFlyerEventsManager::LogAppsFlyerAdRevenue(const CoreMediatorImpressionData& impression) const
{
    const Device& device = Device::Get();
    const CoreConfig& core = *QXConfig::Core();
    const AttributionService::AdRevenue revenue{
        .network = impression.adNetworkName,
        .mediationNetwork = GetMediationNetwork(impression.mediatorName),
        .currency = "USD",
        .revenue = impression.revenue.value_or(0),
        .parameters = {{"customer_user_id", JsonSerializer::JsonEncode(GetPlayerIds())},
                       {"ad_unit", impression.adFormat ? FormatNames[static_cast<int>(*impression.adFormat)] : ""},
                       {"placement", impression.adNetworkPlacementID},
                       {"segment", impression.adSegmentName},
                       {"device_category",
                        JsonSerializer::JsonEncode(JsonTable{{"os_version", device.system},
                                                             {"device_model", device.model},
                                                             {"app_name", core.m_productName},
                                                             {"sdk_version", core.m_tovaloSdkVersion}})}}};
    m_service.LogAdRevenue(revenue);
    LogAttribution("Logging AppsFlyer ad impression: " + revenue.network + " / " + revenue.mediationNetwork + " / "
                   + std::to_string(revenue.revenue) + " / "
                   + JsonSerializer::JsonEncode(JsonTable(revenue.parameters.begin(), revenue.parameters.end())));
}

std::string AppsFlyerEventsManager::GetMediationNetwork(const std::string& mediatorName) const
{
    const std::vector<std::string> known = m_service.GetMediationNetworks();
    // The mediator's name may be any part of a known network's name, in any case: "abc" finds
    // "My_ABC". The first match wins, and without one the last network stands in, so the service
    // has to name at least one.
    const auto network =
        std::ranges::find_if(known, [&](const std::string& name) { return boost::icontains(name, mediatorName); });
    return network == known.end() ? known.back() : *network;
}

Routine AppsFlyerEventsManager::CountGameplayTime()
{
    while (true) {
        co_await RealSeconds(MIN_GAMEPLAY_EVENT_WAIT_TIME);
        // Adds 1 for a second without an ad and 0 during one.
        m_gameplayTime += !IsAdShowing();
        // 120 seconds send the value 2. While an ad holds the count at 120, or when it gets there
        // again after a reset, the same minute comes up repeatedly, and m_completedEvents stops
        // the repeats.
        if (m_gameplayTime % MINUTE_LENGTH_SECONDS == 0)
            SendAppsFlyerEvent(X_MINS_GAMEPLAY, {}, m_gameplayTime / MINUTE_LENGTH_SECONDS);
    }
}

// Who doesn't touch the screen for long doesn't play.
Routine AppsFlyerEventsManager::ResetWhenIdle()
{
    // Read once, when the routine starts, so later settings don't change it. With 0 or less the
    // loop is skipped and idling resets nothing.
    const auto threshold = static_cast<float>(Settings().idleThresholdSeconds);
    float idle = 0;
    while (threshold > 0) {
        co_await NextFrame();
        // An ad halts the idle time without clearing it. The unscaled time goes on even when the
        // game's own time is slowed or stopped.
        if (!IsAdShowing())
            idle += Time::UnscaledDelta();
        // Checked after the addition, so a frame with a touch ends at 0 and can't reach the
        // threshold.
        if (IsPointerDown())
            idle = 0;
        if (idle >= threshold) {
            LogAttribution("Idle observed - Resetting non idle gameplay timer");
            idle = 0;
            m_gameplayTime = 0;
        }
    }
}

Routine AppsFlyerEventsManager::CountAdExclusiveTime()
{
    while (true) {
        co_await RealSeconds(MIN_GAMEPLAY_EVENT_WAIT_TIME);
        // This time is kept by the use statistics, so the resets of m_gameplayTime don't touch it.
        const std::int64_t seconds = Riredara::Core->useStats->GetAdExclusiveSessionTime();
        if (seconds % MINUTE_LENGTH_SECONDS == 0)
            SendAppsFlyerEvent(X_MINGAMEPLAY, {}, static_cast<int>(seconds / MINUTE_LENGTH_SECONDS));
    }
}

void AppsFlyerEventsManager::DoOnApplicationPause(bool paused)
{
    // A pause while an ad is showing keeps the minutes played; any other pause starts them again
    // from 0. Returning changes nothing.
    if (!paused || IsAdShowing())
        return;
    LogAttribution("Pause observed - Resetting non idle gameplay timer");
    m_gameplayTime = 0;
}
