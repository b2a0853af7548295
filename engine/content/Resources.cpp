#include "engine/content/Resources.h"

#include "engine/core/Log.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <map>

namespace fs = std::filesystem;

namespace {

fs::path s_folder;
std::map<Resources::Maker, std::map<std::string, Keep<const Counted>, std::less<>>> s_loaded;

fs::path FindFolder()
{
    std::error_code error;
    for (fs::path start : {fs::read_symlink("/proc/self/exe", error).parent_path(), fs::current_path(error)})
        for (fs::path above = start; above != above.root_path(); above = above.parent_path())
            if (fs::is_directory(above / "resources", error))
                return above / "resources";
    return "resources";
}

} // namespace

const fs::path& Resources::Folder()
{
    if (s_folder.empty())
        s_folder = FindFolder();
    return s_folder;
}

void Resources::UseFolder(fs::path folder)
{
    s_folder = std::move(folder);
}

fs::path Resources::File(std::string_view path, std::string_view ending)
{
    const fs::path relative = fs::path(path).lexically_normal();
    if (relative.empty() || relative.is_absolute() || *relative.begin() == "..")
        return {};
    fs::path file = Folder() / relative;
    file += ending;
    std::error_code error;
    return fs::is_regular_file(file, error) ? file : fs::path();
}

std::optional<std::string> Resources::Read(std::string_view path, std::string_view ending)
{
    const fs::path file = File(path, ending);
    auto content = file.empty() ? std::nullopt : Files::Read(file);
    if (!content)
        Log::Error("there is no resource \"" + std::string(path) + std::string(ending) + "\"");
    return content;
}

const Counted* Resources::Load(std::string_view path, std::string_view ending, Maker make)
{
    auto& alike = s_loaded[make];
    if (const auto known = alike.find(path); known != alike.end())
        return known->second.get();
    Keep<const Counted>& loaded = alike[std::string(path)]; // it is there while it is read, for it may name itself
    if (const auto text = Read(path, ending))
        loaded = make(*text, std::string(path));
    return loaded.get();
}

void Resources::ForgetUnused()
{
    const auto isUnused = [](const auto& entry) { return !entry.second || !entry.second->IsShared(); };
    for (std::size_t gone = 1; gone > 0;) { // content that only other content held goes with that
        gone = 0;
        for (auto& [make, alike] : s_loaded)
            gone += std::erase_if(alike, isUnused);
    }
}

std::vector<std::string> Resources::All(std::string_view folder, std::string_view ending)
{
    std::vector<std::string> paths;
    std::error_code error;
    for (const auto& entry : fs::recursive_directory_iterator(Folder() / folder, error))
        if (entry.is_regular_file() && entry.path().extension() == ending)
            paths.push_back(entry.path().lexically_relative(Folder()).replace_extension().string());
    std::ranges::sort(paths);
    return paths;
}
