#include "platform/Network.h"

#include "engine/scene/Time.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>

bool Network::IsReachable()
{
    if (Time::IsSimulated())
        return s_simulated;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0)
        return false;
    bool found = false;
    for (const ifaddrs* one = all; one; one = one->ifa_next) {
        const bool hasAddress =
            one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
        found |= hasAddress && (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
    }
    freeifaddrs(all);
    return found;
}
