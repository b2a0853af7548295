#pragma once

#include "boot/MonoSingleton.h"
#include "engine/content/Resources.h"
#include "engine/fields/Records.h"

#include <optional>

// The settings of one piece of a game, in a document that has the name of their record:
//
//     const TabToolbarConfig* config = GenericConfig<TabToolbarConfig>::Instance();
//
// reads resources/TabToolbarConfig.json, or else resources/Configs/TabToolbarConfig.json.
template <class T> struct GenericConfig {
    // Read on first use, and kept. Null if there is no such document.
    static const T* Instance()
    {
        const std::string name = FullTypeName<T>();
        for (const std::string& path : {name, "Configs/" + name})
            if (!s_instance && Resources::Has(path))
                ReadRecord(Resources::Read(path).value_or("{}"), s_instance.emplace());
        return s_instance ? &*s_instance : nullptr;
    }

private:
    static inline std::optional<T> s_instance;
};
