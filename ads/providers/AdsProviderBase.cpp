/*
 * Compares providers by name, and supplies the empty status of those that report none.
 */
#include "ads/providers/AdsProviderBase.h"

#include <boost/json.hpp>

bool AdsProviderBase::DoProvidersNamesMatch(const AdsProviderBase* firstProvider, const AdsProviderBase* secondProvider)
{
    // Two nulls match; a single null matches nobody and isn't asked for its name.
    return firstProvider == secondProvider
        || (firstProvider && secondProvider && firstProvider->GetProviderName() == secondProvider->GetProviderName());
}

boost::json::object AdsProviderBase::GetWaterfallStatusData() const
{
    return {};
}
