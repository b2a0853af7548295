#pragma once

#include "engine/core/Callback.h"

#include <functional>

class CoreRequestsHandler;
class CoreUI;
class CurrencyUtils;
class DeviceSettings;
class EventsQueue;
class IServerSystem;
class NativeShareManager;
class NetworkSettingsManager;
class QXConnectivityManager;
class QXIDFAManager;
class QXInputController;
class SaveDataManager;
class UseStatsManager;

// What every start of the program has, whatever is switched off. Reached through Riredara::Core:
//
//     Riredara::Core->ui->ShowInfoPopUp();
struct CoreServices {
    CoreRequestsHandler* requests = nullptr;
    SaveDataManager* saveData = nullptr;
    EventsQueue* eventsQueue = nullptr;
    UseStatsManager* useStats = nullptr;
    DeviceSettings* device = nullptr;
    CurrencyUtils* currency = nullptr;
    CoreUI* ui = nullptr;
    QXInputController* input = nullptr;
    NetworkSettingsManager* network = nullptr;
    QXConnectivityManager* connectivity = nullptr;
    QXIDFAManager* idfa = nullptr;

    Callback<> startInAppUpdate; // if the store can put in a new version by itself
    std::function<bool()> IsInAppUpdateAvailable = [] { return false; };
    IServerSystem* mainServer = nullptr; // comes later, and only if there is one
    NativeShareManager* share = nullptr; // comes just before the game's scene
};
