#pragma once

#include "engine/content/Resources.h"
#include "engine/core/Object.h"

// What a file among the resources holds: a template, a library of clips, a picture. It is read when somebody first asks
// for it, and once for all who do. T::FromText makes one of the file's text, or null and an error in the log.
template <class T> class Content : public Counted {
public:
    static constexpr const char* Ending = ".json"; // of its files; a T that is no JSON has its own

    // Null, and an error in the log, if there is none. Whoever needs it for longer holds a Keep or a Resource of it.
    static const T* Load(std::string_view path)
    {
        return static_cast<const T*>(Resources::Load(path, T::Ending, &Make));
    }

private:
    static Keep<const Counted> Make(const std::string& text, const std::string& path)
    {
        return T::FromText(text, path);
    }
};
