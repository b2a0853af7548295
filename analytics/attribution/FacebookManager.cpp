/*
 * Reports app events to a social network and turns revenue totals into events that are told once.
 * Construction starts a routine that waits for the network, and only if that works does it listen
 * for revenue. A payment then leads to TellSums, where CustomEvents picks the sums newly reached
 * and remembers them in the bucket. They leave through SendFacebookEvent, which has the last word
 * by the settings' switch, the listed values and what this run has already sent.
 */
#include "analytics/attribution/FacebookManager.h"

#include "ads/vocabulary/AdEvents.h"
#include "analytics/attribution/CustomEvents.h"
#include "boot/CoreEvents.h"
#include "boot/CoroutineHelper.h"
#include "boot/Debugger.h"
#include "boot/QXConfig.h"
#include "platform/Arrival.h"
#include "savedata/SdkBuckets.h"
#include "settings/FirebaseCoreSettingsManager.h"

#include <algorithm>
#include <cstdio>
#include <utility>

namespace {

constexpr const char* AdSums = "fb_ad_revenue_spend_{0}_cents";
constexpr const char* AllSums = "fb_total_revenue_spend_{0}_cents";

void LogFacebook(const std::string& text)
{
    Debugger::Log("Facebook :: " + text, SharedSystems::CORE);
}

} // namespace

FacebookManager::FacebookManager(SocialNetwork& network)
    : m_network(network)
{
    CoroutineHelper::Run(Begin());
}

FacebookManager::~FacebookManager()
{
    AdEvents::OnMediatorRevenuePaidEvent -= {this, &FacebookManager::OnMediatorRevenuePaidEvent};
    CoreEvents::OnCombinedRevenuePaidEvent -= {this, &FacebookManager::OnCombinedRevenuePaidEvent};
}

Routine FacebookManager::Begin()
{
    const Arrival<bool> works;
    m_network.Initialise(works);
    co_await works.IsHere();
    m_isInitialised = *works;
    if (!m_isInitialised)
        co_return;
    Debugger::Log("Facebook Initialized", SharedSystems::CORE);
    m_network.ActivateApp();
    AdEvents::OnMediatorRevenuePaidEvent += {this, &FacebookManager::OnMediatorRevenuePaidEvent};
    CoreEvents::OnCombinedRevenuePaidEvent += {this, &FacebookManager::OnCombinedRevenuePaidEvent};
    LogFacebook("FacebookEventsManager initialised");
}

// Begin makes the first activation itself, so this one counts only returns to the foreground after
// the network has answered.
void FacebookManager::DoOnApplicationPause(bool paused)
{
    if (!paused && m_isInitialised)
        m_network.ActivateApp();
}

void FacebookManager::OnMediatorRevenuePaidEvent(const CoreMediatorImpressionData& impression)
{
    if (impression.mediatorName == "VOTRIX" || !QXConfig::Ads().m_enabled)
        return;
    // The total comes from the bucket and not from the impression, which only serves as the signal
    // to look. It is multiplied by 100 because the sums are in cents: 1.25 becomes 125.
    const double total = BucketUseStats::AdRevenue();
    LogFacebook(" totalAdRevenue: " + std::to_string(total));
    TellSums("Ad", AdSums, total * 100, BucketCore::LastFiredAdRevenueEventThreshold(),
             &BucketCore::SetLastFiredAdRevenueEventThreshold);
}

void FacebookManager::OnCombinedRevenuePaidEvent(float total)
{
    LogFacebook(" totalCombinedRevenue: " + std::to_string(total));
    TellSums("Total", AllSums, total * 100, BucketCore::LastFiredTotalRevenueEventThreshold(),
             &BucketCore::SetLastFiredTotalRevenueEventThreshold);
}

void FacebookManager::TellSums(const char* kind, const std::string& eventName, double cents, int lastTold,
                               void (*remember)(const int&))
{
    // Without settings nothing is remembered either, so a sum reached now can still be told at a
    // later payment.
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    if (!settings)
        return;
    const auto event = CustomEvents::Find(settings->facebookSettings.customEventsAdapter, eventName);
    // With sums of 50, 100 and 200, 50 told last and 99.6 cents earned, the amount rounds to 100:
    // only 100 is told, and 200 has to wait.
    CustomEvents::ForEachNewSum(event.eventValues, cents, lastTold, remember, [&](int sum) {
        SendFacebookEvent(eventName, sum);
        LogFacebook(std::string("Fired ") + kind + " Revenue event for threshold " + std::to_string(sum));
    });
}

void FacebookManager::SendFacebookEvent(const std::string& eventName, std::optional<int> value, Parameters parameters)
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    // The conditional makes a temporary list, a copy if there are settings, and the reference
    // keeps it alive until the method ends.
    const CustomEvents::List& events = settings ? settings->facebookSettings.customEventsAdapter : CustomEvents::List();
    const bool isKnown = std::ranges::count(events, eventName, &QXGameSettings::CustomEvent::eventName) > 0;
    const auto event = CustomEvents::Find(events, eventName);
    if (!m_isInitialised)
        return;
    // Find hands back a disabled event for an unknown name too, so isKnown is needed to tell the
    // two apart: an unlisted plain name is still sent.
    if (isKnown && !event.enabled)
        return LogFacebook("FacebookEventsManager event is turned off and will not be sent: " + eventName);
    char digits[16];
    // Five digits at least, so 100 turns the ad event into fb_ad_revenue_spend_00100_cents. Longer
    // numbers keep all their digits.
    std::snprintf(digits, sizeof digits, "%05d", value.value_or(0));
    const std::string name = CustomEvents::FillIn(eventName, digits);
    // The name differs only if it had a place for the number. The value is checked before the
    // insert, so an unlisted one leaves no trace in the set. Plain names may be sent again and
    // again.
    if (name != eventName
        && (!std::ranges::count(event.eventValues, value.value_or(0)) || !m_completedEvents.insert(name).second))
        return;
    // A currency that the caller has put in stays, as emplace doesn't overwrite.
    parameters.emplace("EVENT_PARAM_CURRENCY", "USD");
    LogFacebook("FacebookEventsManager  - Sending event: " + name);
    m_network.LogAppEvent(name, value.value_or(0), parameters);
    FacebookEvents::FacebookRegisteredEvent.Raise(name, parameters);
}
