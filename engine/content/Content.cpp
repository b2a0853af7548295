/*
 * Keeps one table per Maker, keyed by path, so that a second request for a path gets what the
 * first one made. A file that couldn't be read stays as a null entry and is not tried again until
 * it is forgotten. Load takes away the mark that ForgetStale sets, so an entry nobody shares goes
 * at the second ForgetStale without a request between.
 */
#include "engine/content/Content.h"

#include "engine/content/Resources.h"

#include <functional>

std::map<LoadedContent::Maker, std::map<std::string, LoadedContent::Known, std::less<>>> LoadedContent::s_loaded;

const LoadedContent* LoadedContent::Load(std::string_view path, std::string_view ending, Maker make)
{
    auto& alike = s_loaded[make];
    if (const auto found = alike.find(path); found != alike.end()) {
        found->second.isStale = false;
        return found->second.content.get();
    }
    // Making the content may load more into the same map; std::map keeps this reference good
    // through such insertions.
    Known& known = alike[std::string(path)]; // it is there while it is read, for it may name itself
    if (const auto text = Resources::Read(path, ending))
        known.content = make(*text, std::string(path));
    return known.content.get();
}

void LoadedContent::ForgetUnused()
{
    Forget([](const Known&) { return true; });
}

void LoadedContent::ForgetStale()
{
    Forget(&Known::isStale);
    for (auto& [make, alike] : s_loaded)
        for (auto& [path, known] : alike)
            known.isStale = true;
}

template <class Condition> void LoadedContent::Forget(Condition isUnneeded)
{
    const auto isUnused = [&](const auto& entry) {
        const Known& known = entry.second;
        return std::invoke(isUnneeded, known) && (!known.content || !known.content->IsShared());
    };
    for (std::size_t gone = 1; gone > 0;) { // content that only other content held goes with that
        gone = 0;
        for (auto& [make, alike] : s_loaded)
            gone += std::erase_if(alike, isUnused);
    }
}
