#pragma once

#include "engine/script/Moves.h"
#include "toolkit/popups/PopUpBase.h"
#include "toolkit/widgets/UIAnimator.h"

// What the player decides about the game: sounds, music, vibration, privacy; and a mail to those who make it. Every
// switch works at once and is remembered.
class SettingsPopUp : public PopUpBase, public Playable {
public:
    void OnStarted() override;

    // Show the switches as they are; those of which the player has nothing to decide are hidden.
    void ConfigureSound();
    void ConfigureHaptic();

    void OnSoundTogglePressed();
    void OnMusicTogglePressed();
    void OnHapticTogglePressed();
    void OnClosePressed() { OnClosedPopUpPressed(); }
    void OnEmailPressed();
    void OnPrivacyPolicyPressed();
    void OnAdPreferencesPressed();
    void OnTermsAndConditionsPressed();

    // A letter to the makers also goes to the log, as an error.
    void OfferMoves(Moves& moves) const override { moves.Avoid("Feedback"); }

private:
    Ref<UIAnimator> m_soundToggle, m_musicToggle, m_hapticToggle; // know "On", "Off", "SlideOn" and "SlideOff"
    Ref<SceneObject> m_privacyPolicyButton, m_adPreferencesButton, m_termsAndConditionsButton;

    BOOST_DESCRIBE_CLASS(SettingsPopUp, (PopUpBase),
                         (OnSoundTogglePressed, OnMusicTogglePressed, OnHapticTogglePressed, OnClosePressed,
                          OnEmailPressed, OnPrivacyPolicyPressed, OnAdPreferencesPressed, OnTermsAndConditionsPressed),
                         (),
                         (m_soundToggle, m_musicToggle, m_hapticToggle, m_privacyPolicyButton, m_adPreferencesButton,
                          m_termsAndConditionsButton))
};
