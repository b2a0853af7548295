#pragma once

#include "engine/core/Object.h"

#include <map>
#include <string>
#include <string_view>

// All that was made of files among the resources so far.
class LoadedContent : public Counted {
public:
    // Lets go of what nobody holds. It is read again if somebody asks for it.
    static void ForgetUnused();
    // The same between two parts of a game, where much comes back: what was asked for since the last time stays.
    static void ForgetStale();

protected:
    using Maker = Keep<const LoadedContent> (*)(const std::string& text, const std::string& path);

    static const LoadedContent* Load(std::string_view path, std::string_view ending, Maker make);

private:
    struct Known {
        Keep<const LoadedContent> content; // null if there is none
        bool isStale = false; // nobody has asked for it of late
    };
    template <class Condition> static void Forget(Condition isUnneeded);

    static std::map<Maker, std::map<std::string, Known, std::less<>>> s_loaded;
};

// What a file among the resources holds: a template, a library of clips, a picture. It is read when somebody first asks
// for it, and once for all who do. T::FromText makes one of the file's text, or null and an error in the log.
template <class T> class Content : public LoadedContent {
public:
    static constexpr const char* Ending = ".json"; // of its files; a T that is no JSON has its own

    // Null, and an error in the log, if there is none. Whoever needs it for longer holds a Keep or a Resource of it.
    static const T* Load(std::string_view path)
    {
        return static_cast<const T*>(LoadedContent::Load(path, T::Ending, &Make));
    }

private:
    static Keep<const LoadedContent> Make(const std::string& text, const std::string& path)
    {
        return T::FromText(text, path);
    }
};
