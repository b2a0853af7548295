/*
 * Holds two settings documents from the server manager and takes them anew after each remote
 * update. The constructor takes them at once, so the getters need not wait for an update. On an
 * update the fields are replaced before the events are raised, so that listeners who ask again get
 * the new documents.
 */
#include "settings/FirebaseCoreSettingsManager.h"

#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "settings/GameSettingsEvents.h"

FirebaseCoreSettingsManager::FirebaseCoreSettingsManager(FirebaseServerManager& server)
    : m_server(server)
{
    TakeDocuments();
    RemoteConfigManager::OnRemoteConfigUpdated += {this, &FirebaseCoreSettingsManager::OnRemoteConfigUpdated};
}

FirebaseCoreSettingsManager::~FirebaseCoreSettingsManager()
{
    // The event is static and outlives this object; a handler left in it would run on a destroyed
    // manager.
    RemoteConfigManager::OnRemoteConfigUpdated -= {this, &FirebaseCoreSettingsManager::OnRemoteConfigUpdated};
}

std::shared_ptr<const GameSettings> FirebaseCoreSettingsManager::CurrentGameSettings()
{
    return Riredara::GameSettings ? Riredara::GameSettings->GetGameSettings() : nullptr;
}

void FirebaseCoreSettingsManager::TakeDocuments()
{
    m_settings = m_server.Get<GameSettings>("CoreSettings");
    m_appUpdateSettings = m_server.Get<AppUpdateSettings>("AppUpdateSettings");
}

void FirebaseCoreSettingsManager::OnRemoteConfigUpdated()
{
    TakeDocuments();
    Announce();
}

void FirebaseCoreSettingsManager::Announce()
{
    SendGameSettingsReceivedAnalyticEvent();
    GameSettingsEvents::GameSettingsUpdated.Raise();
}

void FirebaseCoreSettingsManager::SendGameSettingsReceivedAnalyticEvent()
{
    GameSettingsEvents::GameSettingsReceived.Raise(m_totalTimeInPause);
}

void FirebaseCoreSettingsManager::DoOnApplicationPause(bool isPaused)
{
    const std::int64_t now = Time::SteadyMilliseconds();
    // Paused at 5000 and resumed at 8000 adds 3000; a resume before the first pause adds nothing.
    if (isPaused)
        m_lastPauseTime = now;
    else if (m_lastPauseTime > 0)
        m_totalTimeInPause += now - m_lastPauseTime;
}
