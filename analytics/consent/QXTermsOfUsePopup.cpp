#include "analytics/consent/QXTermsOfUsePopup.h"

#include "analytics/consent/GDPRManager.h"
#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/PlayerPopupSchema.h"
#include "boot/Riredara.h"
#include "savedata/SdkBuckets.h"

namespace {

constexpr const char* POPUP_TYPE = "PopUpTermsOfUse";

} // namespace

void QXTermsOfUsePopup::OnStarted()
{
    PlayerPopupSchema::Send(POPUP_TYPE, "open");
    for (const auto& link : {m_privacyPolicyText, m_termsOfServiceText})
        link->SetText("<u>" + link->Text() + "</u>");
}

void QXTermsOfUsePopup::OnPrivacyPolicyPressed()
{
    Riredara::GDPR->OnPrivacyButtonClicked();
}

void QXTermsOfUsePopup::OnTermsOfServicePressed()
{
    Riredara::GDPR->OnTermsAndConditionsButtonClicked();
}

void QXTermsOfUsePopup::OnAcceptPressed()
{
    BucketCore::SetTermsOfUseAccepted(true);
    Riredara::Analytics->LogEvent(TermsAndConditionsAcceptanceEvent(true));
    PlayerPopupSchema::Send(POPUP_TYPE, "close");
    Close(true);
}
