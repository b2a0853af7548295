#pragma once

#include "platform/ConnectivityChecker.h"

// Whether the device is online, as it says itself. CoreEvents::OnConnectivityStatusChanged tells of every change.
class QXConnectivityManager {
public:
    explicit QXConnectivityManager(ConnectivityChecker& checker)
        : m_checker(checker)
    {
    }
    ~QXConnectivityManager() { StopMonitoring(); }
    QXConnectivityManager(const QXConnectivityManager&) = delete;
    QXConnectivityManager& operator=(const QXConnectivityManager&) = delete;

    void Initialize() { StartMonitoring(); }
    void StartMonitoring();
    void StopMonitoring();

    bool IsConnected(); // asks anew
    void OnApplicationPause(bool paused);

private:
    void UpdateConnectionStatus();

    ConnectivityChecker& m_checker;
    bool m_isConnected = false;
    bool m_isMonitoring = false;
};
