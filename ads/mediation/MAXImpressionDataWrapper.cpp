/*
 * Turns the followed ad into the JSON text that reports about it carry, or into an error object
 * when no ad is loaded.
 */
#include "ads/mediation/MAXImpressionDataWrapper.h"

#include "engine/fields/Json.h"

#include <boost/json.hpp>

std::string MAXImpressionDataWrapper::GetJsonRepresentation() const
{
    Debugger::Assert(IsLoaded(), "Calling GetJsonRepresenation() when no ad is loaded");
    // Tested apart from the assertion, since the dereference below needs an ad; the caller still
    // gets a JSON object.
    if (!IsLoaded())
        return R"({"Error": "Mediator Json Empty for MAX"})";
    const MediationService::AdInfo& ad = *GetImpressionData();
    // The country comes from the service, the other values from the ad itself.
    return WriteJson(boost::json::object{{"ad_unit_identifier", ad.adUnitIdentifier},
                                         {"ad_format", ad.adFormat},
                                         {"creative_identifier", ad.creativeIdentifier},
                                         {"network_name", ad.networkName},
                                         {"network_placement", ad.networkPlacement},
                                         {"placement", ad.placement},
                                         {"revenue", ad.revenue},
                                         {"revenue_precision", ad.revenuePrecision},
                                         {"country_code", m_service.GetCountryCode()}});
}
