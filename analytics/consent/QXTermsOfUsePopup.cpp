/*
 * Runs the popup with the terms of use: it fits the content to the screen, underlines the links
 * and passes presses on them to the GDPR manager. Accepting writes the answer to the bucket and
 * then closes the popup.
 */
#include "analytics/consent/QXTermsOfUsePopup.h"

#include "analytics/consent/GDPRManager.h"
#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/PlayerPopupSchema.h"
#include "boot/Debugger.h"
#include "boot/Riredara.h"
#include "engine/window/Display.h"
#include "savedata/SdkBuckets.h"

namespace {

constexpr const char* POPUP_TYPE = "PopUpTermsOfUse";
constexpr float LANDSCAPE_SCALE_FACTOR = 1.5f, PORTRAIT_SCALE_FACTOR = 1;

} // namespace

void QXTermsOfUsePopup::OnStarted()
{
    PlayerPopupSchema::Send(POPUP_TYPE, "open");
    const glm::ivec2 screen = Display::Get().size;
    // A screen of 1920 by 1080 gets 1.5; a square one counts as portrait and gets 1.
    if (m_popupContentRoot)
        m_popupContentRoot->SetScale(screen.x > screen.y ? LANDSCAPE_SCALE_FACTOR : PORTRAIT_SCALE_FACTOR);
    else
        Debugger::Error("popupContentRoot has not been assigned.");
    // The tags go around the text that is there, so a second run would nest them.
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
    // Must come before Close: AnnounceAnswer reads this value to tell acceptance from the back
    // key.
    BucketCore::SetTermsOfUseAccepted(true);
    Riredara::Analytics->LogEvent(TermsAndConditionsAcceptanceEvent(true));
    PlayerPopupSchema::Send(POPUP_TYPE, "close");
    Close(true);
}
