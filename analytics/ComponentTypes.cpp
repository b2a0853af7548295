#include "analytics/ComponentTypes.h"

#include "analytics/QXTermsOfUsePopup.h"
#include "analytics/SocialFollowPopup.h"
#include "engine/fields/ComponentTypes.h"
#include "toolkit/ComponentTypes.h"

void ListAnalyticsComponents()
{
    ListToolkitComponents();
    ListComponents<QXTermsOfUsePopup>();
    ListComponents<SocialFollowPopup>();
}
