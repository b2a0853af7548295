#include "ads/ComponentTypes.h"

#include "ads/HouseAd.h"
#include "engine/fields/ComponentTypes.h"

void ListAdsComponents()
{
    ListComponents<HouseAd>();
}
