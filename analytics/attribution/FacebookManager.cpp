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

#include <cstdio>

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

void FacebookManager::DoOnApplicationPause(bool paused)
{
    if (!paused && m_isInitialised)
        m_network.ActivateApp();
}

void FacebookManager::OnMediatorRevenuePaidEvent(const CoreMediatorImpressionData& impression)
{
    if (impression.mediatorName == "VOTRIX" || !QXConfig::Ads().m_enabled)
        return;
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
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    if (!settings)
        return;
    const auto event = CustomEvents::Find(settings->facebookSettings.customEventsAdapter, eventName);
    CustomEvents::ForEachNewSum(event.eventValues, cents, lastTold, remember, [&](int sum) {
        if (event.enabled) {
            char digits[16];
            std::snprintf(digits, sizeof digits, "%05d", sum);
            const std::string name = CustomEvents::FillIn(eventName, digits);
            const std::map<std::string, std::string> parameters = {{"EVENT_PARAM_CURRENCY", "USD"}};
            LogFacebook("FacebookEventsManager  - Sending event: " + name);
            m_network.LogAppEvent(name, sum, parameters);
            FacebookEvents::FacebookRegisteredEvent.Raise(name, parameters);
        } else {
            LogFacebook("FacebookEventsManager event is turned off and will not be sent: " + eventName);
        }
        LogFacebook(std::string("Fired ") + kind + " Revenue event for threshold " + std::to_string(sum));
    });
}
