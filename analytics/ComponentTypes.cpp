#include "analytics/ComponentTypes.h"

#include "analytics/QXTermsOfUsePopup.h"
#include "analytics/SocialFollowPopup.h"
#include "engine/fields/ComponentTypes.h"

void ListAnalyticsComponents()
{
    ListComponents<QXTermsOfUsePopup>();
    ListComponents<SocialFollowPopup>();
}
