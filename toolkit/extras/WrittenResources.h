#pragma once

#include "engine/content/Resources.h"
#include "engine/storage/Files.h"

#include <optional>
#include <string>

// Content that the game writes for itself: recorded runs, drawings. It lies below "Resources" in the player's data
// folder, and is found before what came with the game under the same name.
struct WrittenResources {
    static constexpr const char* Ending = ".bytes";

    static std::filesystem::path File(const std::string& path)
    {
        return Files::DataFolder() / "Resources" / (path + Ending);
    }
    static bool Has(const std::string& path) { return Files::IsThere(File(path)) || Resources::Has(path, Ending); }
    static std::optional<std::string> Read(const std::string& path) // nothing if there is none
    {
        if (auto written = Files::Read(File(path)))
            return written;
        return Resources::Has(path, Ending) ? Resources::Read(path, Ending) : std::nullopt;
    }
    static bool Write(const std::string& path, std::string_view content) { return Files::Replace(File(path), content); }
};
