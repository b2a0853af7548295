/*
 * Caches the last known connection state and raises an event when a fresh query differs from it.
 * The checker's callback, a resume and IsConnected all go through UpdateConnectionStatus, so the
 * comparison and the event sit in one place. Failures of the checker end in the log and do not
 * reach the caller.
 */
#include "boot/QXConnectivityManager.h"

#include "boot/CoreEvents.h"
#include "boot/Debugger.h"

#include <string>
#include <utility>

void QXConnectivityManager::StartMonitoring()
{
    if (std::exchange(m_isMonitoring, true))
        return;
    try {
        m_checker.StartMonitoring({this, &QXConnectivityManager::UpdateConnectionStatus});
        Debugger::Log("QXConnectivityManager :: Android monitoring started", SharedSystems::CORE);
    } catch (const std::exception& error) {
        Debugger::Error(std::string("QXConnectivityManager :: Failed to start Android monitoring: ") + error.what());
    }
    // The state begins as false, so a device that is already online raises the event here, without
    // waiting for the checker's first callback.
    UpdateConnectionStatus();
}

void QXConnectivityManager::StopMonitoring()
{
    if (!std::exchange(m_isMonitoring, false))
        return;
    try {
        m_checker.StopMonitoring();
        Debugger::Log("QXConnectivityManager :: Android monitoring stopped", SharedSystems::CORE);
    } catch (const std::exception& error) {
        Debugger::Error(std::string("QXConnectivityManager :: Failed to stop Android monitoring: ") + error.what());
    }
}

bool QXConnectivityManager::IsConnected()
{
    UpdateConnectionStatus();
    return m_isConnected;
}

void QXConnectivityManager::OnApplicationPause(bool paused)
{
    if (!paused)
        UpdateConnectionStatus();
}

void QXConnectivityManager::UpdateConnectionStatus()
{
    // A check that throws counts as disconnected.
    bool isConnected = false;
    try {
        isConnected = m_checker.IsConnectedToInternet();
    } catch (const std::exception& error) {
        Debugger::Error(std::string("QXConnectivityManager :: Failed to check Android connectivity: ") + error.what());
    }
    // The new state is stored before the event goes out, so a handler that calls IsConnected does
    // not raise it again for the same change.
    if (std::exchange(m_isConnected, isConnected) == isConnected)
        return;
    Debugger::Log(std::string("QXConnectivityManager :: Connection status changed to ")
                      + (isConnected ? "CONNECTED" : "DISCONNECTED"),
                  SharedSystems::CORE);
    CoreEvents::OnConnectivityStatusChanged.Raise(isConnected);
}
