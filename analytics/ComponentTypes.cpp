/*
 * Lists two popups as component classes; a further one needs its own line here.
 */
#include "analytics/ComponentTypes.h"

#include "analytics/consent/QXTermsOfUsePopup.h"
#include "analytics/sharing/SocialFollowPopup.h"
#include "engine/fields/ComponentTypes.h"

void ListAnalyticsComponents()
{
    ListComponents<QXTermsOfUsePopup>();
    ListComponents<SocialFollowPopup>();
}
