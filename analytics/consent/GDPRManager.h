#pragma once

#include "boot/IServerSystem.h"
#include "engine/scene/Routine.h"
#include "platform/ConsentForms.h"
#include "platform/Statistics.h"
#include "savedata/DeviceSettings.h"
#include "toolkit/loading/EventsQueue.h"

#include <memory>
#include <string>
#include <vector>

// Decides whether the player may be tracked, for analytics and for ads made to measure. Outside of the EU everybody
// may be. Inside, the device must allow it and the player must have agreed, in a form that is a step of the start-up
// and can be opened again from the settings.
//
// The bucket keeps both answers under a name each, and the servers hear of them.
class GDPRManager {
public:
    static constexpr const char* VERSION = "1.0"; // the player's answer to the form
    static constexpr const char* DEVICE_CONSENT = "device_constent"; // what the device allows; spelled so everywhere

    // The servers may come later.
    GDPRManager(ConsentForms& forms, Statistics& statistics, DeviceSettings& device, EventsQueue& eventsQueue,
                const std::vector<std::unique_ptr<IServerSystem>>& servers);
    ~GDPRManager();
    GDPRManager(const GDPRManager&) = delete;
    GDPRManager& operator=(const GDPRManager&) = delete;

    bool HasGivenConsent() const;
    bool HasAnsweredGDPR() const;
    bool DoesGDPRApply() const;
    bool CanTrack() const;
    std::string GetConsentCTString() const { return m_forms.GetPurposeConsents(); }

    // For the settings.
    bool HasAdPreferences() const { return m_hasForm && DoesGDPRApply(); } // that the player could change
    std::string GetPrivacyButtonText() const;
    std::string GetAdPreferencesButtonText() const;
    void OnPrivacyButtonClicked();
    void OnAdPreferencesButtonClicked();
    void OnTermsAndConditionsButtonClicked();

    void ShowConsentForm();
    void RevokeConsent(const std::string& consentID); // of either answer

    void DoOnApplicationPause(bool paused);

private:
    void TryShowGDPRPopUp();
    bool HasUnheardAnswer() const;
    Routine RequestConsentForm();
    Routine LoadConsentForm();
    Routine AskPlayer();
    bool HasAgreedInForm() const;
    void TakeAnswer();

    Routine AskDevice();
    void HandleIDFAReceived(bool);
    void HandleCountryReceived(const std::string&) { UpdateConsent(); }
    void HandleGameSettingsUpdated();
    void HandleOnPlayerUpdated();
    void UpdateRecord();
    void UpdateConsent();
    void TellServers(const std::string& consentID, bool agreed) const;

    ConsentForms& m_forms;
    Statistics& m_statistics;
    DeviceSettings& m_device;
    EventsQueue& m_eventsQueue;
    const std::vector<std::unique_ptr<IServerSystem>>& m_servers;
    bool m_trackingEnabled = false; // by the device
    bool m_hasGameSettings = false;
    bool m_hasForm = false;
    RoutineHandle m_wait; // until the game begins without the service
};
