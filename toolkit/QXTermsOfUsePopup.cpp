/*
 * Asks the player to accept the terms: the popup reports that it is open, opens either document on
 * request, and on acceptance stores the consent, reports it and closes.
 */
#include "toolkit/QXTermsOfUsePopup.h"

#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/PlayerPopupSchema.h"
#include "boot/AnalyticsAccess.h"
#include "boot/Riredara.h"
#include "engine/window/OpenUrl.h"
#include "savedata/SdkBuckets.h"
#include "settings/FirebaseCoreSettingsManager.h"

namespace {

void SendPopUpEvent(const std::string& status)
{
    auto event = std::make_unique<PlayerPopupSchema>("PopUpTermsOfUse");
    event->SetCloseType(status);
    // The event is closed with the key it has just been given, so "open" and "close" are two
    // finished events, not the ends of one.
    Riredara::Analytics->CloseEventWithKey<PlayerPopupSchema>(Riredara::Analytics->AddEventWithKey(std::move(event)));
}

// The member pointer picks the link. Without settings a press does nothing.
void Open(std::string QXGameSettings::GDPR::*link)
{
    if (const auto settings = Riredara::GameSettings ? Riredara::GameSettings->GetGameSettings() : nullptr)
        OpenUrl(settings->userConsentForms.gdpr.*link);
}

} // namespace

void QXTermsOfUsePopup::OnStarted()
{
    SendPopUpEvent("open");
    // Wraps the text that is there, so a second run would nest the tags.
    for (const auto& link : {m_privacyPolicyText, m_termsOfServiceText})
        link->SetText("<u>" + link->Text() + "</u>");
}

void QXTermsOfUsePopup::OnPrivacyPolicyPressed()
{
    Open(&QXGameSettings::GDPR::privacyPolicyLink);
}

void QXTermsOfUsePopup::OnTermsOfServicePressed()
{
    Open(&QXGameSettings::GDPR::termsAndConditionsLink);
}

void QXTermsOfUsePopup::OnAcceptPressed()
{
    // Consent is stored before the popup closes with true.
    BucketCore::SetTermsOfUseAccepted(true);
    Riredara::Analytics->LogEvent(TermsAndConditionsAcceptanceEvent(true));
    SendPopUpEvent("close");
    Close(true);
}
