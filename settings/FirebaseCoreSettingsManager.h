#pragma once

#include "settings/FirebaseServerManager.h"
#include "settings/GameSettings.h"

// Holds the settings of the services around the game, and tells everybody when those of this run have arrived.
class FirebaseCoreSettingsManager {
public:
    explicit FirebaseCoreSettingsManager(FirebaseServerManager& server);
    virtual ~FirebaseCoreSettingsManager();
    FirebaseCoreSettingsManager(const FirebaseCoreSettingsManager&) = delete;
    FirebaseCoreSettingsManager& operator=(const FirebaseCoreSettingsManager&) = delete;

    void DoOnApplicationPause(bool isPaused);

    // Null if the game comes without that document.
    std::shared_ptr<const GameSettings> GetGameSettings() const { return m_settings; }
    std::shared_ptr<const AppUpdateSettings> GetAppUpdateSettings() const { return m_appUpdateSettings; }
    bool HasSettings() const { return false; } // of an ad system's own; no server brings any

    // Those of the manager in Riredara; null, too, before the start-up has come to it.
    static std::shared_ptr<const GameSettings> CurrentGameSettings();

protected:
    void SendGameSettingsReceivedAnalyticEvent();

private:
    void TakeDocuments();
    void OnRemoteConfigUpdated();
    virtual void Announce();

    FirebaseServerManager& m_server;
    std::shared_ptr<const GameSettings> m_settings;
    std::shared_ptr<const AppUpdateSettings> m_appUpdateSettings;
    std::int64_t m_totalTimeInPause = 0;
    std::int64_t m_lastPauseTime = 0;
};
