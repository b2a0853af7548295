#pragma once

// Whether the device has any network, which is no promise that a service answers. A simulated run has one until it is
// taken away.
class Network {
public:
    static bool IsReachable();
    static void SetSimulated(bool reachable) { s_simulated = reachable; }

private:
    static inline bool s_simulated = true;
};
