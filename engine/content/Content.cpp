#include "engine/content/Content.h"

#include "engine/content/Resources.h"

std::map<LoadedContent::Maker, std::map<std::string, Keep<const LoadedContent>, std::less<>>> LoadedContent::s_loaded;

const LoadedContent* LoadedContent::Load(std::string_view path, std::string_view ending, Maker make)
{
    auto& alike = s_loaded[make];
    if (const auto known = alike.find(path); known != alike.end())
        return known->second.get();
    Keep<const LoadedContent>& loaded =
        alike[std::string(path)]; // it is there while it is read, for it may name itself
    if (const auto text = Resources::Read(path, ending))
        loaded = make(*text, std::string(path));
    return loaded.get();
}

void LoadedContent::ForgetUnused()
{
    const auto isUnused = [](const auto& entry) { return !entry.second || !entry.second->IsShared(); };
    for (std::size_t gone = 1; gone > 0;) { // content that only other content held goes with that
        gone = 0;
        for (auto& [make, alike] : s_loaded)
            gone += std::erase_if(alike, isUnused);
    }
}
