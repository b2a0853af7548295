#pragma once

#include "boot/CoreRequest.h"

#include <vector>

// The file in which requests that failed, or never left, wait for the next run.
class CoreRequestsCache {
public:
    static std::vector<CoreRequest> Read(); // none if there is no file, or if it is damaged
    static bool Write(const std::vector<CoreRequest>& requests); // false if the file is still the old one
    static void NukeCache();
};
