#pragma once

#include "engine/scene/Component.h"
#include "platform/RemoteConfiguration.h"
#include "settings/FirebaseManager.h"
#include "settings/FirebaseSettingsCacheManager.h"

#include <optional>

// Brings the remote values into the game: once per run, as soon as the service can be reached, and again whenever the
// publisher changes them while the game runs. Until the first attempt has ended, every value reads as missing.
class RemoteConfigManager : public Component {
public:
    static constexpr double CONNECTION_CHECK_INTERVAL_SECONDS = 1.0;

    // Fresh values have come from the service; once per run at the most.
    static inline Event<> OnRemoteConfigUpdated;
    // The publisher has changed some since.
    static inline Event<> OnRemoteConfigChanged;

    // What the loading screen waits for: fresh values, or the news that there will be none.
    Event<> OnSettled;

    void Initialize(RemoteConfiguration& service, FirebaseManager& firebase, bool isDevelopment);
    void OnDestroyed() override;
    bool HasConnectedToRemote() const { return m_hasConnectedToRemote; }

    std::string GetString(const std::string& key, const std::string& missing = "") const;
    bool GetBool(const std::string& key, bool missing) const;
    double GetDouble(const std::string& key, double missing) const;
    std::int64_t GetLong(const std::string& key, std::int64_t missing) const;
    // The active value, or else that of the last run with the service.
    std::string GetLastKnown(const std::string& key);

private:
    template <class T> T Read(const std::string& key, T missing) const;

    void Begin(bool hasServices);
    Routine FetchUntilConnected();
    Wait Answered();
    void TakeAnswer(const std::string& failure) { m_answer = failure; }

    void TakeLiveUpdate(const std::string& failure);
    void FinishLiveUpdate(const std::string& failure);

    RemoteConfiguration* m_service = nullptr;
    Keep<FirebaseManager> m_firebase;
    FirebaseSettingsCacheManager m_settingsCacheManager;
    bool m_isDevelopment = false;
    bool m_isConfigInitialized = false; // the first attempt has ended, well or not
    bool m_hasConnectedToRemote = false;
    bool m_isInternetAvailable = false; // when the last fetch was asked for
    std::optional<std::string> m_answer; // of the service, to what was last asked
};
