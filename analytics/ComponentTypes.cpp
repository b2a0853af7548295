#include "analytics/ComponentTypes.h"

#include "analytics/QXTermsOfUsePopup.h"
#include "engine/fields/ComponentTypes.h"

void ListAnalyticsComponents()
{
    ListComponents<QXTermsOfUsePopup>();
}
