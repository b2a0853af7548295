/*
 * Tells whether the device has a network by looking at its interfaces, without sending anything; a
 * simulated run gets the flag from SetSimulated instead.
 */
#include "platform/Network.h"

#include "engine/scene/Time.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>

namespace {

bool HasAddress()
{
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0)
        return false;
    bool found = false;
    for (const ifaddrs* one = all; one; one = one->ifa_next) {
        const bool hasAddress =
            one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
        // The loopback doesn't count, as it has an address without any network.
        found |= hasAddress && (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
    }
    freeifaddrs(all);
    return found;
}

} // namespace

bool Network::IsReachable()
{
    if (Time::IsSimulated())
        return s_simulated;
    constexpr std::int64_t MillisecondsAnAnswerHolds = 100; // many ask at once, each event of the start among them
    // Lies 100 ms before zero, so the first call looks even if the clock says 0.
    static std::int64_t s_asked = -MillisecondsAnAnswerHolds;
    static bool s_found = false;
    if (const std::int64_t now = Time::SteadyMilliseconds(); now - s_asked >= MillisecondsAnAnswerHolds) {
        s_found = HasAddress();
        s_asked = now;
    }
    return s_found;
}
