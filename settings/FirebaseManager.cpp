/*
 * Runs the dependency check at most once per object and passes its outcome on to the listeners.
 */
#include "settings/FirebaseManager.h"

#include "boot/Debugger.h"

FirebaseManager::FirebaseManager(BackEndServices& services)
    : m_services(services)
{
}

void FirebaseManager::InitialiseFirebase()
{
    if (m_initialisationStarted)
        return;
    // Set before the call, so that a second request during the check starts no other.
    m_initialisationStarted = true;
    m_services.CheckDependencies({this, &FirebaseManager::TakeResult});
}

void FirebaseManager::TakeResult(const std::string& problem)
{
    m_isInitialized = problem.empty();
    if (m_isInitialized)
        Debugger::Log("Firebase Initialised", SharedSystems::FIREBASE);
    else
        Debugger::Error("Could not resolve all Firebase dependencies: " + problem);
    // Raised last, so that listeners who ask IsInitialized find the same answer.
    OnFirebaseInitialisedEvent.Raise(m_isInitialized);
}
