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
}

void FacebookManager::DoOnApplicationPause(bool paused)
{
    if (!paused && m_isInitialised)
        m_network.ActivateApp();
}

void FacebookManager::OnMediatorRevenuePaidEvent(const CoreMediatorImpressionData& impression)
{
    if (impression.mediatorName != "VOTRIX" && QXConfig::Ads().m_enabled)
        TellSums(AdSums, double{BucketUseStats::AdRevenue()} * 100, BucketCore::LastFiredAdRevenueEventThreshold(),
                 &BucketCore::SetLastFiredAdRevenueEventThreshold);
}

void FacebookManager::OnCombinedRevenuePaidEvent(float total)
{
    TellSums(AllSums, total * 100, BucketCore::LastFiredTotalRevenueEventThreshold(),
             &BucketCore::SetLastFiredTotalRevenueEventThreshold);
}

void FacebookManager::TellSums(const std::string& eventName, double cents, int lastTold, void (*remember)(const int&))
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    if (!settings)
        return;
    const auto event = CustomEvents::Find(settings->facebookSettings.customEventsAdapter, eventName);
    CustomEvents::ForEachNewSum(event.eventValues, cents, lastTold, remember, [&](int sum) {
        char digits[16];
        std::snprintf(digits, sizeof digits, "%05d", sum);
        const std::string name = CustomEvents::FillIn(eventName, digits);
        if (event.enabled)
            m_network.LogAppEvent(name, sum, {{"EVENT_PARAM_CURRENCY", "USD"}});
        Debugger::Log("Facebook :: " + name + (event.enabled ? "" : " is turned off"), SharedSystems::CORE);
    });
}
