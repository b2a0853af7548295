#pragma once

#include "engine/core/Event.h"

#include <string>

class PopUpBase;

// What the SDK layer announces to anyone who listens: start-up, pop-ups, the player leaving and coming back, the
// network, statistics. Nothing is remembered: who comes late hears only what comes next.
//
//     CoreEvents::OnSdkInitialised += {this, &CoreUIManager::ShowCanvas};
struct CoreEvents {
    static inline Event<> OnSdkInitialised; // once, after all start-up steps
    static inline Event<> SystemBackPressed;

    static inline Event<PopUpBase*> PopupShown; // made, but not yet initialised
    static inline Event<PopUpBase*> PopupClosed; // its object is destroyed

    // The player leaves (true) or comes back: before anybody else acts on it, and after nearly all have.
    static inline Event<bool> HighPriorityOnApplicationPause;
    static inline Event<bool> LowPriorityOnApplicationPause;
    static inline Event<> HighPriorityOnApplicationQuit; // before the save data is written
    static inline Event<> LowPriorityOnApplicationQuit; // last of all

    static inline Event<> NewPlayRecorded;
    static inline Event<> OnIDFACompleted;
    static inline Event<> OnGameplayCanvasSet;
    static inline Event<> PlayerCreated;
    static inline Event<> PlayerUpdated;
    static inline Event<> OnAppsflyerInitialised;
    static inline Event<float> OnCombinedRevenuePaidEvent; // US dollars
    static inline Event<> OnServerTimeReceived; // the first in this run
    static inline Event<const std::string&> OnCountryCodeReceived; // the game server's
    static inline Event<const std::string&> OnStoreCountryCodeReceived;
    static inline Event<const std::string&> OnLocalCurrencyCodeReceived; // in which the player pays: "EUR"
    static inline Event<> OnTermsOfUseAccepted;
    static inline Event<> OnSessionChanged; // a return was late enough to begin a new session
    static inline Event<> OnBucketDataUpdated; // what the cloud holds is in the buckets now
    static inline Event<bool> OnConnectivityStatusChanged;
};

// How many pop-ups are open, told whenever that changes.
struct UIEvents {
    static inline Event<int> PopUpShown;
    static inline Event<int> PopUpClosed;
};
