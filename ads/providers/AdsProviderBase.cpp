#include "ads/providers/AdsProviderBase.h"

#include <boost/json.hpp>

boost::json::object AdsProviderBase::GetWaterfallStatusData() const
{
    return {};
}
