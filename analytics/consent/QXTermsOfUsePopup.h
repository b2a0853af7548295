#pragma once

#include "engine/ui/Label.h"
#include "toolkit/popups/PopUpBase.h"

// The terms of use, to be read in the browser and accepted here. The back key only puts that off until the next start.
class QXTermsOfUsePopup : public AddressablePopup {
public:
    void OnAcceptPressed();
    void OnPrivacyPolicyPressed();
    void OnTermsOfServicePressed();

    void OnStarted() override;

private:
    bool IsReported() const override { return false; }

    Ref<SceneObject> m_popupContentRoot; // larger on wide screens
    Ref<Label> m_privacyPolicyText;
    Ref<Label> m_termsOfServiceText;

    BOOST_DESCRIBE_CLASS(QXTermsOfUsePopup, (AddressablePopup),
                         (OnAcceptPressed, OnPrivacyPolicyPressed, OnTermsOfServicePressed), (),
                         (m_popupContentRoot, m_privacyPolicyText, m_termsOfServiceText))
};
