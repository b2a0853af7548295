/*
 * Fetches the remote values in a routine that tries again until a fetch made online has succeeded,
 * and takes live updates from the service besides. Initialize has to come first, since it sets the
 * service and the Firebase manager that the rest works with. The service answers through
 * callbacks: the routine asks, waits until m_answer is filled and goes on from there. New values
 * are announced before they are saved, and the typed getters read through GetString from what is
 * active.
 */
#include "settings/RemoteConfigManager.h"

#include "boot/Debugger.h"
#include "engine/fields/Records.h"
#include "engine/scene/SceneObject.h"
#include "platform/Network.h"

#include <algorithm>

void RemoteConfigManager::Initialize(RemoteConfiguration& service, FirebaseManager& firebase, bool isDevelopment)
{
    m_service = &service;
    m_firebase = &firebase;
    m_isDevelopment = isDevelopment;
    // Firebase may be up already, and its event may have passed, so Begin is then called directly.
    if (firebase.IsInitialized())
        Begin(true);
    else
        firebase.OnFirebaseInitialisedEvent += {this, &RemoteConfigManager::Begin};
}

void RemoteConfigManager::OnDestroyed()
{
    m_firebase->OnFirebaseInitialisedEvent -= {this, &RemoteConfigManager::Begin};
}

void RemoteConfigManager::Begin(bool hasServices)
{
    // Taken off first, so that another raise of the event can't start a second routine.
    m_firebase->OnFirebaseInitialisedEvent -= {this, &RemoteConfigManager::Begin};
    if (!hasServices) {
        OnSettled.Raise();
        return;
    }
    const std::string environment = m_isDevelopment ? "development" : "production";
    m_firebase->Services().SetUserProperty("environment", environment);
    Debugger::Log("RemoteConfig environment set to: " + environment, SharedSystems::FIREBASE);
    Debugger::Log(std::string("RemoteConfig initialising, internet connection: ")
                      + (Network::IsReachable() ? "True" : "False"),
                  SharedSystems::FIREBASE);
    m_service->OnUpdate += {this, &RemoteConfigManager::TakeLiveUpdate};
    StartRoutine(FetchUntilConnected());
}

Routine RemoteConfigManager::FetchUntilConnected()
{
    constexpr double LongestPause = 60; // a service in trouble is not helped by being asked every second
    // The pauses after failures run 1, 2, 4, 8, 16, 32 and then 60 seconds, as 64 is cut to the
    // longest.
    for (double pause = CONNECTION_CHECK_INTERVAL_SECONDS;; pause = std::min(2 * pause, LongestPause)) {
        m_isInternetAvailable = Network::IsReachable();
        Debugger::Log("RemoteConfig - Fetching remote config...", SharedSystems::FIREBASE);
        // Emptied before asking: an answer that came inside the call would be lost if this stood
        // after it.
        m_answer.reset();
        m_service->Fetch(m_isInternetAvailable, {this, &RemoteConfigManager::TakeAnswer});
        co_await Answered();
        if (m_answer->empty()) {
            // The answer to the fetch must go, or the wait below would end at once, without that
            // of Activate.
            m_answer.reset();
            m_service->Activate({this, &RemoteConfigManager::TakeAnswer});
            co_await Answered();
        }
        m_isConfigInitialized = true;
        // An empty answer means success. Offline, even a success only stands for cached values, so
        // the loop goes on.
        if (m_answer->empty() && m_isInternetAvailable)
            break;

        if (m_answer->empty())
            Debugger::Log("RemoteConfig - Using cached data. Will attempt re-fetch once connectivity is restored.",
                          SharedSystems::FIREBASE);
        else
            Debugger::Error("Firebase RemoteConfig - Fetch was unsuccessful with status: " + *m_answer
                            + ". Cached data will be used until connectivity is restored.");
        co_await Seconds(pause);
        // The pause is only the least wait; without a network, this then looks every second until
        // there is one.
        while (!Network::IsReachable())
            co_await Seconds(CONNECTION_CHECK_INTERVAL_SECONDS);
        if (!m_isInternetAvailable)
            Debugger::Log("RemoteConfig - internet connection restored, re-fetching remote config",
                          SharedSystems::FIREBASE);
    }
    Debugger::Log("RemoteConfig - Fetching remote data completed", SharedSystems::FIREBASE);
    m_hasConnectedToRemote = true;
    OnSettled.Raise();
    OnRemoteConfigUpdated.Raise();
    m_settingsCacheManager.SaveSettings(m_service->Active()); // last, or values that end the game would end every start
}

Wait RemoteConfigManager::Answered()
{
    return Until([this] { return m_answer.has_value(); });
}

void RemoteConfigManager::TakeLiveUpdate(const std::string& failure)
{
    if (failure.empty())
        m_service->Activate({this, &RemoteConfigManager::FinishLiveUpdate});
    else
        Log::Error("Error occurred while listening: " + failure);
}

void RemoteConfigManager::FinishLiveUpdate(const std::string& failure)
{
    // The answer can come late, when the component is no longer alive.
    if (!failure.empty() || !IsAlive())
        return;
    Debugger::Log("RemoteConfig was updated!", SharedSystems::FIREBASE);
    OnRemoteConfigChanged.Raise();
    m_settingsCacheManager.SaveSettings(m_service->Active());
}

std::string RemoteConfigManager::GetString(const std::string& key, const std::string& missing) const
{
    if (!m_isConfigInitialized)
        return missing;
    const auto found = m_service->Active().find(key);
    return found == m_service->Active().end() ? missing : found->second;
}

std::string RemoteConfigManager::GetLastKnown(const std::string& key)
{
    const std::string active = GetString(key);
    // An active value that is empty counts as missing here, so the cached one is taken.
    return active.empty() ? m_settingsCacheManager.Get(key) : active;
}

template <class T> T RemoteConfigManager::Read(const std::string& key, T missing) const
{
    // The parameter is this function's own copy: ReadRecord writes into it, and without a text the
    // default comes back unchanged.
    if (const std::string text = GetString(key); !text.empty())
        ReadRecord(text, missing);
    return missing;
}

bool RemoteConfigManager::GetBool(const std::string& key, bool missing) const
{
    return Read(key, missing);
}
double RemoteConfigManager::GetDouble(const std::string& key, double missing) const
{
    return Read(key, missing);
}
std::int64_t RemoteConfigManager::GetLong(const std::string& key, std::int64_t missing) const
{
    return Read(key, missing);
}
