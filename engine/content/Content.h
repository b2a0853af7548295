#pragma once

#include "engine/content/Resources.h"
#include "engine/core/Object.h"

#include <map>

// What a file among the resources holds: a template, a library of clips, a picture. It is read when somebody first asks
// for it, and once for all who do. T::FromText makes one of the file's text, or null and an error in the log.
template <class T> class Content : public Counted {
public:
    static constexpr const char* Ending = ".json"; // of its files; a T that is no JSON has its own

    // Null, and an error in the log, if there is none.
    static const T* Load(std::string_view path)
    {
        if (const auto known = s_loaded.find(path); known != s_loaded.end())
            return known->second.get();
        Keep<const T>& loaded = s_loaded[std::string(path)]; // it is there while it is read, for it may name itself
        if (const auto text = Resources::Read(path, T::Ending))
            loaded = T::FromText(*text, std::string(path));
        return loaded.get();
    }

    // Lets go of what nobody holds a Keep or a Resource of.
    static void ForgetUnused()
    {
        std::erase_if(s_loaded, [](const auto& entry) { return !entry.second || !entry.second->IsShared(); });
    }

private:
    static inline std::map<std::string, Keep<const T>, std::less<>> s_loaded;
};
