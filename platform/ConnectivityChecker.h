#pragma once

#include "engine/core/Callback.h"

// What the device knows of its way to the internet. The calls may throw.
class ConnectivityChecker {
public:
    virtual ~ConnectivityChecker() = default;

    virtual bool IsConnectedToInternet() = 0;

    // The callback hears, between two frames, that the answer may have changed.
    virtual void StartMonitoring(Callback<> changed) = 0;
    virtual void StopMonitoring() = 0;
};

// On a desktop any network counts; it is looked at once a second.
class DesktopConnectivityChecker : public ConnectivityChecker {
public:
    ~DesktopConnectivityChecker() override { StopMonitoring(); }

    bool IsConnectedToInternet() override;
    void StartMonitoring(Callback<> changed) override;
    void StopMonitoring() override;

private:
    void Look();

    Callback<> m_changed;
    double m_nextLook = 0;
    bool m_wasConnected = false;
};
