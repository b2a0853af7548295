#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/SceneObject.h"

#include <string>

// What the system of a phone tells every app.
#define SYSTEM_MESSAGES(X)                                                                                             \
    X(RegisteredForRemoteNotifications) /* with the push token */                                                      \
    X(FailedToRegisterForRemoteNotifications)                                                                          \
    X(ReceivedRemoteNotification) /* with its text */                                                                  \
    X(ReceivedLocalNotification)                                                                                       \
    X(OpenURL) /* with the address */                                                                                  \
    X(ReceivedMemoryWarning)                                                                                           \
    X(SignificantTimeChange)                                                                                           \
    X(WillChangeStatusBarFrame)                                                                                        \
    X(WillChangeStatusBarOrientation)                                                                                  \
    X(ApplicationDidFinishLaunching)                                                                                   \
    X(ApplicationDidBecomeActive)                                                                                      \
    X(ApplicationWillResignActive)                                                                                     \
    X(ApplicationWillTerminate)

#define SYSTEM_MESSAGE_VALUE(name) name,
enum class SystemMessage { SYSTEM_MESSAGES(SYSTEM_MESSAGE_VALUE) };
#undef SYSTEM_MESSAGE_VALUE

// What the player's phone and its store tell and do for an app that asks; answers to callbacks come in a later turn.
class DeviceServices {
public:
    virtual ~DeviceServices() = default;

    virtual std::string GetLanguageCode() = 0; // "fr", "en-GB", "zh-Hant-TW"
    virtual std::string GetCountryBasedOnSimCardOrNetwork() = 0;
    virtual std::string GetInstallMode() const = 0; // "Store", "DeveloperBuild", "Adhoc", "Enterprise" or "Unknown"
    virtual std::string GetInstallerName() const = 0;
    virtual bool IsOnMobileData() const = 0; // and pays for what it loads
    virtual void RequestStoreCountry(Callback<const std::string&> answer) = 0;
    // The number under which advertisers know the player, and whether they may.
    virtual void RequestAdvertisingId(Callback<const std::string&, bool> answer) = 0;
    virtual bool AsksBeforeTracking() const = 0; // or else the player has settled it for all apps

    // Outside of the game's own picture: a line at the bottom of the screen, with a button if it has a title.
    virtual void ShowSnackbar(const std::string& message, const std::string& actionTitle, Callback<> onActionClicked,
                              bool isLong) = 0;
    // A service of somebody else that records where the device is, from now on.
    virtual void StartLocationRecorder(const std::string& key) = 0;
    // From now on, until somebody else listens.
    virtual void ListenToSystem(Callback<SystemMessage, const std::string&> listener) = 0;
};

// A desktop has no advertising number: the answer is the one of players who asked for none. Of the rest it has what
// makes sense there; the log tells of what it lacks.
class DesktopDeviceServices : public DeviceServices {
public:
    ~DesktopDeviceServices() override;

    std::string GetLanguageCode() override;
    std::string GetCountryBasedOnSimCardOrNetwork() override;
    std::string GetInstallMode() const override { return "DeveloperBuild"; }
    std::string GetInstallerName() const override { return {}; }
    bool IsOnMobileData() const override;
    void RequestStoreCountry(Callback<const std::string&> answer) override;
    void RequestAdvertisingId(Callback<const std::string&, bool> answer) override;
    bool AsksBeforeTracking() const override { return false; }
    void ShowSnackbar(const std::string& message, const std::string& actionTitle, Callback<> onActionClicked,
                      bool isLong) override;
    void StartLocationRecorder(const std::string& key) override;
    void ListenToSystem(Callback<SystemMessage, const std::string&> listener) override;

private:
    void TellFocus(bool here);
    void CloseSnackbar();
    void PressSnackbar();

    Callback<SystemMessage, const std::string&> m_listener;
    Ref<SceneObject> m_snackbar;
    Callback<> m_onActionClicked;
};
