/*
 * Compares Network::IsReachable with the last reading from the engine's turn event and calls the
 * listener when they differ. StartMonitoring takes the first reading itself, so only later changes
 * are told.
 */
#include "platform/ConnectivityChecker.h"

#include "engine/Engine.h"
#include "engine/scene/Time.h"
#include "platform/Network.h"

#include <utility>

bool DesktopConnectivityChecker::IsConnectedToInternet()
{
    return Network::IsReachable();
}

void DesktopConnectivityChecker::StartMonitoring(Callback<> changed)
{
    // Starting again replaces the listener and leaves Look subscribed once.
    StopMonitoring();
    m_changed = std::move(changed);
    m_wasConnected = IsConnectedToInternet();
    Engine::OnTurn += {this, &DesktopConnectivityChecker::Look};
}

void DesktopConnectivityChecker::StopMonitoring()
{
    Engine::OnTurn -= {this, &DesktopConnectivityChecker::Look};
}

void DesktopConnectivityChecker::Look()
{
    if (Time::RealSinceStart() < m_nextLook)
        return;
    m_nextLook = Time::RealSinceStart() + 1;
    const bool isConnected = IsConnectedToInternet();
    // The new reading is stored before the callback runs: true, true, false calls it once, at the
    // third look.
    if (std::exchange(m_wasConnected, isConnected) != isConnected)
        m_changed();
}
