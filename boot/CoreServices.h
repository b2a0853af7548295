#pragma once

class CoreRequestsHandler;
class CoreUI;
class CurrencyUtils;
class DeviceSettings;
class EventsQueue;
class IServerSystem;
class NativeShareManager;
class NetworkSettingsManager;
class QXAppUpdateManager;
class QXConnectivityManager;
class QXIDFAManager;
class QXInputController;
class QXTermsOfUsePopupManager;
class SaveDataManager;
class UseStatsManager;

// What every start of the program has, whatever is switched off. Reached through Riredara::Core.
struct CoreServices {
    CoreRequestsHandler& requests;
    SaveDataManager& saveData;
    EventsQueue& eventsQueue;
    UseStatsManager& useStats;
    DeviceSettings& device;
    CurrencyUtils& currency;
    CoreUI& ui;
    QXInputController& input;
    NetworkSettingsManager& network;
    QXConnectivityManager& connectivity;
    QXIDFAManager& idfa;
    QXTermsOfUsePopupManager& termsOfUse;
    QXAppUpdateManager& appUpdate;

    IServerSystem* mainServer = nullptr; // once it is there, if any
    NativeShareManager* nativeShare = nullptr; // after loading
};
