/*
 * Turns resource names into files below one folder, which is looked for at the first use and then
 * kept unless UseFolder names another. Read and Has both go through File, so the same paths are
 * refused everywhere.
 */
#include "engine/content/Resources.h"

#include "engine/core/Log.h"
#include "engine/storage/Files.h"

#include <algorithm>

namespace fs = std::filesystem;

namespace {

fs::path s_folder;

fs::path FindFolder()
{
    std::error_code error;
    // Climbs from the program first, then from the working folder, and takes the nearest
    // "resources"; the root itself is not looked at. A link that can't be read gives an empty
    // start, which ends its loop at once.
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
    // Normalizing comes first so that hidden climbs show: "Icons/../../x" becomes "../x" and is
    // refused, while "Icons/../x" is just "x".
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

std::vector<std::string> Resources::All(std::string_view folder, std::string_view ending)
{
    std::vector<std::string> paths;
    std::error_code error;
    // With an error code, a missing folder gives an empty list instead of an exception.
    for (const auto& entry : fs::recursive_directory_iterator(Folder() / folder, error))
        if (entry.is_regular_file() && entry.path().extension() == ending)
            paths.push_back(entry.path().lexically_relative(Folder()).replace_extension().string());
    std::ranges::sort(paths);
    return paths;
}
