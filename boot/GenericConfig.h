#pragma once

#include "boot/MonoSingleton.h"
#include "engine/content/Resources.h"
#include "engine/fields/Records.h"

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// The settings of one piece of a game, in a document that has the name of their record:
//
//     const TabToolbarConfig* config = GenericConfig<TabToolbarConfig>::Instance();
//
// reads resources/TabToolbarConfig.json, or else resources/Configs/TabToolbarConfig.json.
template <class T> struct GenericConfig {
    static constexpr const char* CONFIG_LOCATION_OLD = "Configs";

    // Read on first use, and kept. Null if there is no such document.
    static const T* Instance()
    {
        const std::string name = FullTypeName<T>();
        for (const std::string& path : {name, CONFIG_LOCATION_OLD + ("/" + name)})
            if (!s_instance && Resources::Has(path))
                ReadRecord(Resources::Read(path).value_or("{}"), s_instance.emplace());
        return s_instance ? &*s_instance : nullptr;
    }

    // For tools that write such documents.
    static void ValidateDirectory(const std::filesystem::path& directory) { create_directories(directory); }
    static void CreateConfig() { } // a record has its defaults without a document

private:
    static inline std::optional<T> s_instance;
};

struct TovaloUtils {
    // Where a package of the SDK stands if it is a submodule of the game.
    static std::string GetCorrectedTovaloPath(std::string path)
    {
        constexpr std::string_view Own = "Assets/Tovalo/TovaloSDK";
        if (const std::size_t found = path.find(Own); found != path.npos)
            path.replace(found, Own.size(), "Assets/Submodules");
        return path;
    }
};
