/*
 * Reads revenue and a JSON text out of the ad data that the base class holds. Without an ad the
 * revenue is empty and the text is an error object, so callers get an answer in either case.
 */
#pragma once

#include "ads/fakeads/FakeAdsEvents.h"
#include "ads/vocabulary/ImpressionDataWrapperBase.h"
#include "engine/fields/Json.h"

#include <boost/json.hpp>

// Follows an ad of the test mediator.
class FAImpressionDataWrapper : public ImpressionDataWrapperBase<FakeAdSettingsInfo> {
public:
    FAImpressionDataWrapper()
        : ImpressionDataWrapperBase("FakeAds")
    {
    }

    std::optional<double> GetRevenue() const override
    {
        // Empty in two cases: no ad is loaded, or the ad has no bid yet.
        return GetImpressionData() ? GetImpressionData()->revenue : std::nullopt;
    }
    std::string GetJsonRepresentation() const override
    {
        Debugger::Assert(IsLoaded(), "Calling GetJsonRepresenation() when no ad is loaded");
        // Needed beside the assertion, because the data is dereferenced below.
        if (!IsLoaded())
            return R"({"Error": "Mediator Json Empty for FakeAds"})";
        const FakeAdSettingsInfo& ad = *GetImpressionData();
        // A missing revenue is written as 0 here, so the text can't tell it from a bid of nothing,
        // as GetRevenue can. Of the network only the name goes in, not the range of its bids.
        return WriteJson(boost::json::object{{"auctionId", ad.auctionId},
                                             {"adUnit", ad.adUnit},
                                             {"country", ad.country},
                                             {"ab", ad.ab},
                                             {"segmentName", ad.segmentName},
                                             {"adNetwork", ad.adNetwork.name},
                                             {"instanceName", ad.instanceName},
                                             {"instanceId", ad.instanceId},
                                             {"revenue", ad.revenue.value_or(0)},
                                             {"lifetimeRevenue", ad.lifetimeRevenue}});
    }
};
