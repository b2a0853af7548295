/*
 * Puts together what others are told of an ad of the mediation service, and hands header bids to
 * that service. GetCoreImpressionData fills the record for the ad systems, while
 * SendCustomImpressionData builds an analytics event from the same ad and can flush it at once.
 * Both read the ad through its wrapper and take the mediator's name from the provider. RequestBid
 * works the other way: it asks for a bid, stores the answer with the ad unit and then calls back.
 */
#include "ads/mediation/MAXService.h"

#include "ads/AdsLog.h"
#include "ads/providers/AdsProviderWaterfall.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/CoreRequestsHandler.h"
#include "boot/CoreServices.h"
#include "boot/Riredara.h"

namespace {

// The format as all providers call it.
std::string GetAdFormatStandard(const std::string& adFormat)
{
    if (adFormat == "INTER")
        return "interstitial";
    if (adFormat == "REWARDED")
        return "reward";
    // Both of these formats are reported under the same name.
    return adFormat == "BANNER" || adFormat == "LEADER" ? "banner" : "";
}

std::string ReturnAllCompetitorsAuctionResultJson(MAXImpressionDataWrapper& ad)
{
    const std::string& json = ad.GetCompetitorImpressionData().allCompetitorsAuctionResultJson;
    // Results of a whole auction take precedence. Without them the ad's own JSON is wrapped under
    // the mediator's key, as in {"MAX":{...}}, so that the text is an object by mediator.
    const std::string result = json.empty() ? "{\"MAX\":" + ad.GetJsonRepresentation() + "}" : json;
    // The limit itself still fits: with a limit of 1000, a text of 1000 bytes passes and one of
    // 1001 is replaced.
    if (static_cast<std::int64_t>(result.size()) <= AdsProviderWaterfall::GetMediatorJsonMaxCount())
        return result;
    // The replacement is a JSON object too, and keeps the size for whoever looks into it: 1001
    // bytes give "Json Size Too Big, Size: 1001 For MAX ".
    return R"({"Error": "Json Size Too Big, Size: )" + std::to_string(result.size()) + " For MAX \"}";
}

} // namespace

QXGameSettings::AdsAPSPlatform MAXService::GetBiddingSettings()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    // Without settings the caller gets a default-constructed value, so it has no null to check
    // for.
    return settings ? settings->adsMediatorMAX.aps.android : QXGameSettings::AdsAPSPlatform();
}

CoreMediatorImpressionData MAXService::GetCoreImpressionData(const MAXImpressionDataWrapper& ad, AdFormat format) const
{
    // Dereferenced without a check, unlike in SendCustomImpressionData, so the caller has to make
    // sure that an ad is loaded.
    const MediationService::AdInfo& info = *ad.GetImpressionData();
    return CoreMediatorImpressionData{.adUnitIdentifier = ad.GetAdUniqueID(),
                                      .adRequestUnitIdentifier = ad.GetAdRequestUniqueID(),
                                      .adFormat = format,
                                      .adFormatStandard = GetAdFormatStandard(info.adFormat),
                                      .adFormatFromProvider = info.adFormat,
                                      .revenue = info.revenue,
                                      .jsonRepresentation = ad.GetJsonRepresentation(),
                                      .mediatorName = m_provider.GetProviderName(),
                                      .adNetworkName = info.networkName,
                                      .adNetworkPlacementID = info.networkPlacement,
                                      .adCreativeId = info.creativeIdentifier,
                                      .adAuctionType = info.revenuePrecision};
}

void MAXService::SendCustomImpressionData(MAXImpressionDataWrapper& ad, const char* type, bool sendInstantly) const
{
    LogAds("MAX - SendCustomImpressionData() type of T: AdImpressionUnifiedSchema");
    // Has to come before the dereference below; without an ad the event is dropped with an error
    // in the log.
    if (!ad.IsLoaded()) {
        Debugger::Error("MAX - Impression data is null");
        return;
    }
    const MediationService::AdInfo& info = *ad.GetImpressionData();
    // A copy, so that the text put in below, which may be the size error, does not end up in the
    // ad's own record.
    CoreCompetitorImpressionData competitors = ad.GetCompetitorImpressionData();
    competitors.allCompetitorsAuctionResultJson = ReturnAllCompetitorsAuctionResultJson(ad);
    LogAds("MAX - SendCustomImpressionData() adImpressionSchema type: " + std::string(type));
    Riredara::Analytics->AddEvent(AdImpressionUnifiedSchema({.type = type,
                                                             .mediatorName = m_provider.GetProviderName(),
                                                             .unitId = info.adUnitIdentifier,
                                                             .unitFormat = GetAdFormatStandard(info.adFormat),
                                                             .location = ad.GetAdLocation(),
                                                             .bid = ad.GetRevenue(),
                                                             .competitors = competitors,
                                                             .networkName = info.networkName,
                                                             .networkPlacementId = info.networkPlacement,
                                                             .uniqueId = ad.GetAdUniqueID(),
                                                             .creativeId = info.creativeIdentifier,
                                                             .loadTime = ad.GetLoadDuration()}));
    // Comes after AddEvent, so that the flush covers this event as well.
    if (sendInstantly) {
        Riredara::Analytics->FlushSession();
        Riredara::Core->requests->FlushQueueAndCache();
    }
}

void MAXService::RequestBid(const HeaderBidding::Request& request, const std::string& adUnit, Callback<> answered)
{
    // The ad unit and the callback are captured by value, because the references would be gone if
    // the answer came after the return. This object is captured as a pointer and has to exist
    // until then.
    m_bidding->RequestBid(request, [this, adUnit, answered](bool hasBid, const std::string& answer) {
        // A failure is stored as well, under a key of its own. It has to be set before the
        // callback, so that a load started from there already finds it.
        m_service->SetLocalExtraParameter(adUnit, hasBid ? "header_bid_response" : "header_bid_error", answer);
        answered();
    });
}
