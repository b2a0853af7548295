/*
 * Shows the player's sound, music and haptic settings as switches and passes the legal and support
 * buttons on to the services behind them. At the start each switch is shown or hidden and set to
 * its present state, and the links get their texts. A press on a switch changes the service first,
 * then reads the value back to save, animate and sound the result. The pop-up holds no copy of the
 * settings, so the services remain the one source of what is on.
 */
#include "screens/home/SettingsPopUp.h"

#include "analytics/consent/GDPRManager.h"
#include "boot/Application.h"
#include "boot/AttributionAccess.h"
#include "boot/AudioAccess.h"
#include "boot/CoreServices.h"
#include "boot/HapticsAccess.h"
#include "boot/IServerSystem.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/ui/Label.h"
#include "engine/window/OpenUrl.h"
#include "platform/Network.h"
#include "savedata/SdkBuckets.h"
#include "savedata/VendorID.h"
#include "settings/FirebaseCoreSettingsManager.h"
#include "toolkit/popups/CoreUI.h"
#include "toolkit/Tovalo.h"

namespace {

// Templates may go without some of these switches and buttons.
void Show(const Ref<UIAnimator>& toggle, bool isThere, bool isOn)
{
    if (!toggle)
        return;
    toggle->Owner()->SetActive(isThere);
    // Sets the resting state without the slide that Confirm plays after a press.
    if (isThere)
        toggle->PlayAnimation(isOn ? "On" : "Off");
}

void Write(const Ref<SceneObject>& button, const std::string& text)
{
    if (button)
        button->GetInChildren<Label>()->SetText("<u>" + text + "</u>");
}

void Confirm(UIAnimator& toggle, bool isOn)
{
    // The callers have already changed the setting, so this save can include it.
    Riredara::Core->saveData->Save(false);
    toggle.PlayAnimation(isOn ? "SlideOn" : "SlideOff");
    Riredara::Audio->PlaySFX(isOn ? Sounds().ButtonPositive : Sounds().ButtonNegative);
}

} // namespace

void SettingsPopUp::OnStarted()
{
    ConfigureSound();
    ConfigureHaptic();
    Write(m_privacyPolicyButton, Riredara::GDPR->GetPrivacyButtonText());
    Write(m_adPreferencesButton, Riredara::GDPR->GetAdPreferencesButtonText());
    // Some players have no such preferences to change; the button is hidden for them, though its
    // text is written all the same.
    if (m_adPreferencesButton)
        m_adPreferencesButton->SetActive(Riredara::GDPR->HasAdPreferences());
    Write(m_termsAndConditionsButton, Tovalo::GetLocalisedText("PopUpSettings.TermsAndConditions"));
    Riredara::Audio->PlaySFX(Sounds().ButtonPositive);
}

void SettingsPopUp::ConfigureSound()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    const bool isEnabled = QXConfig::Audio().m_enabled;
    // The local configuration can rule out both switches at once. The fetched settings can only
    // take away one or the other, and while there are none they forbid nothing: with audio enabled
    // and just enableMusic false, the sound switch stays and the music switch goes.
    Show(m_soundToggle, isEnabled && (!settings || settings->audio.enableSFX), Riredara::Audio->SFXEnabled());
    Show(m_musicToggle, isEnabled && (!settings || settings->audio.enableMusic), Riredara::Audio->MusicEnabled());
}

void SettingsPopUp::ConfigureHaptic()
{
    // Hidden as well on a device that can't vibrate, whatever the configuration says.
    Show(m_hapticToggle, QXConfig::Haptics().m_enabled && Riredara::Haptics->GetSupported(),
         Riredara::Haptics->GetEnabled());
}

void SettingsPopUp::OnSoundTogglePressed()
{
    Riredara::Audio->SetSFXEnabled(!Riredara::Audio->SFXEnabled());
    Confirm(*m_soundToggle, Riredara::Audio->SFXEnabled());
}

void SettingsPopUp::OnMusicTogglePressed()
{
    Riredara::Audio->SetMusicEnabled(!Riredara::Audio->MusicEnabled());
    Confirm(*m_musicToggle, Riredara::Audio->MusicEnabled());
}

void SettingsPopUp::OnHapticTogglePressed()
{
    Riredara::Haptics->SetEnabled(!Riredara::Haptics->GetEnabled());
    Confirm(*m_hapticToggle, Riredara::Haptics->GetEnabled());
}

void SettingsPopUp::OnEmailPressed()
{
    // Offline the player gets the information pop-up instead, and neither a report nor a mail is
    // started.
    if (!Network::IsReachable()) {
        Riredara::Core->ui->ShowInfoPopUp();
        Riredara::Audio->PlaySFX(Sounds().ButtonNegative);
        return;
    }
    const std::string installId = BucketUseStats::InstallId();
    const IServerSystem* const server = Riredara::Core->mainServer;
    // There may be no server system; the empty ID then leaves the PlayerID line out of the mail.
    const std::string playerId = server ? server->GetPlayerID() : "";
    // The crash reports of this player are marked with it, so that the mail and they can be put together.
    Debugger::Exception(std::runtime_error("User Feedback Triggered Exception - Install ID: " + installId));
    // The body lists the device and vendor IDs, then the localised text with the install ID, then
    // the player ID if there is one, and the version. No line break is added after the localised
    // text, so it has to end with its own.
    OpenMail(Tovalo::GetLocalisedText("SettingsScreen.EmailRecipient"),
             Tovalo::GetLocalisedText("SettingsScreen.EmailSubject", {Tovalo::GetLocalisedText("Generic.GameName")}),
             "AppsFlyerID - " + Riredara::Attribution->GetDeviceID() + "\nVendorID - " + VendorID::Get() + "\n"
                 + Tovalo::GetLocalisedText("SettingsScreen.EmailBody", {installId})
                 + (playerId.empty() ? "" : "PlayerID - " + playerId + "\n") + "App version - "
                 + QXConfig::Build().BuildVersion());
    Riredara::Audio->PlaySFX(Sounds().ButtonPositive);
}

void SettingsPopUp::OnPrivacyPolicyPressed()
{
    Riredara::GDPR->OnPrivacyButtonClicked();
}

void SettingsPopUp::OnAdPreferencesPressed()
{
    // Reached only where OnStarted has left the button visible, that is, where HasAdPreferences
    // was true.
    Riredara::GDPR->OnAdPreferencesButtonClicked();
}

void SettingsPopUp::OnTermsAndConditionsPressed()
{
    Riredara::GDPR->OnTermsAndConditionsButtonClicked();
}
