#pragma once

#include <string>
#include <string_view>
#include <vector>

struct PlatformUtils {
    static std::string GetEffectiveRuntimePlatform(); // "Linux", "Android", "iOS"
};

// What the outside is told of this build. Versions are numbers with dots between them.
struct Application {
    static std::string GetApplicationVersion();
    static std::string GetApplicationVersion(int depth); // so many numbers; missing ones are 0

    // Whether a version is older than another. Only as many numbers count as the other one has.
    static bool PrecedesVersion(std::string_view version, std::string_view versionToCompare);

    // Two to four numbers; none for anything else. Of two versions that begin alike the shorter one is older.
    static std::vector<int> ParseVersion(std::string_view version);

    static std::string GetCurrentPlatformString(); // "android", "ios", "mac", "windows" or "unknown"
};
