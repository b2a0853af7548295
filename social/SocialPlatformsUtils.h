#pragma once

#include "boot/Debugger.h"
#include "social/GameSaveData.h"

#include <cstdint>

struct SocialPlatformsUtils {
    static void Log(const std::string& text) { Debugger::Log(text, SharedSystems::SOCIAL_PLATFORMS); }

    // "2024-03-05 07:30:00", from and to epoch milliseconds; nothing for any other text.
    static std::string DateTimeToString(std::int64_t dateTime);
    static std::optional<std::int64_t> StringToDateTime(const std::string& text);

    // As the cloud keeps it; nothing if there is none, or if it can't be read.
    static std::optional<GameSaveData> ParseFromBytes(const std::string& bytes);
};
