/*
 * Turns ad events into Firebase analytics events. Each paid impression is passed on as
 * ad_impression with its revenue, and each shown ad raises a count that is kept in BucketAds, not
 * in this object. The subscriptions last from construction to destruction, so the services given
 * must live as long.
 */
#include "analytics/reports/FirebaseRevenueImpression.h"

#include "ads/vocabulary/AdEvents.h"
#include "boot/Debugger.h"
#include "platform/BackEndServices.h"
#include "savedata/SdkBuckets.h"

#include <boost/json.hpp>

namespace {

constexpr int AdsForEvent = 5;

void LogFirebase(const std::string& text)
{
    Debugger::Log(text, SharedSystems::FIREBASE);
}

} // namespace

FirebaseRevenueImpression::FirebaseRevenueImpression(BackEndServices& services)
    : m_services(services)
{
    AdEvents::OnMediatorRevenuePaidEvent += {this, &FirebaseRevenueImpression::TakeRevenue};
    AdEvents::AdShown += {this, &FirebaseRevenueImpression::CountAd};
}

FirebaseRevenueImpression::~FirebaseRevenueImpression()
{
    AdEvents::OnMediatorRevenuePaidEvent -= {this, &FirebaseRevenueImpression::TakeRevenue};
    AdEvents::AdShown -= {this, &FirebaseRevenueImpression::CountAd};
}

void FirebaseRevenueImpression::TakeRevenue(const CoreMediatorImpressionData& impression)
{
    // A missing revenue appears as an empty text in the log, but goes out as a value of 0 in the
    // event.
    LogFirebase("Logging Firebase ad impression: "
                + (impression.revenue ? std::to_string(*impression.revenue) : std::string()));
    m_services.LogEvent("ad_impression",
                        {{"ad_platform", impression.mediatorName},
                         {"ad_source", impression.adNetworkName},
                         {"ad_unit_name", impression.adUnitIdentifier},
                         {"ad_format", impression.adFormatStandard},
                         {"value", impression.revenue.value_or(0)},
                         {"currency", "USD"}});
}

void FirebaseRevenueImpression::CountAd(const std::string&)
{
    const int ads = BucketAds::IncrementAndSetCustomFirebaseAdCount(1);
    LogFirebase("Ads watched count: " + std::to_string(ads));
    // Counts 1 to 4 are only logged, 5 sends ads_watched_5 and 10 sends ads_watched_10. The number
    // is part of the name, so each milestone is an event of its own.
    if (ads % AdsForEvent != 0)
        return;
    const std::string event = "ads_watched_" + std::to_string(ads);
    LogFirebase("Logging event: " + event);
    m_services.LogEvent(event, {});
}
