#pragma once

#include "engine/core/Event.h"
#include "platform/BackEndServices.h"

// Starts the services of the mobile back end, once per run. Whatever builds on them waits for the event and does
// without them until then.
class FirebaseManager : public Counted {
public:
    explicit FirebaseManager(BackEndServices& services);

    void InitialiseFirebase();
    bool IsInitialized() const { return m_isInitialized; }
    Event<bool> OnFirebaseInitialisedEvent; // false if this device can't run them

    BackEndServices& Services() const { return m_services; }

private:
    void TakeResult(const std::string& problem);

    BackEndServices& m_services;
    bool m_initialisationStarted = false;
    bool m_isInitialized = false;
};
