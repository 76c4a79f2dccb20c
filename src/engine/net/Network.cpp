#include "engine/net/Network.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>

#include <memory>

bool engine::HasNetworkFor(const std::string& serverUrl) {
    if (serverUrl.empty())
        return false;
    if (serverUrl.starts_with("http://127.0.0.1") || serverUrl.starts_with("http://localhost"))
        return true;
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0)
        return true; // the requests will show
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> all(first, freeifaddrs);
    for (const ifaddrs* entry = first; entry; entry = entry->ifa_next) {
        const bool hasAddress = entry->ifa_addr &&
            (entry->ifa_addr->sa_family == AF_INET || entry->ifa_addr->sa_family == AF_INET6);
        const bool isConnected = entry->ifa_flags & IFF_RUNNING; // the cable is in, the radio has its cell
        if (hasAddress && isConnected && !(entry->ifa_flags & IFF_LOOPBACK))
            return true;
    }
    return false;
}
