#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The content that comes with the game. A resource is named by its path below the folder `resources`, without its
// ending: "Prefabs/Screens/HomeScreen" is resources/Prefabs/Screens/HomeScreen.json.
class Resources {
public:
    // Found above the program or the working folder, unless another is named.
    static const std::filesystem::path& Folder();
    static void UseFolder(std::filesystem::path folder);

    // Empty if there is none; paths that lead out of the folder are none.
    static std::filesystem::path File(std::string_view path, std::string_view ending = ".json");
    static bool Has(std::string_view path, std::string_view ending = ".json") { return !File(path, ending).empty(); }

    // Nothing, and an error in the log, if there is none.
    static std::optional<std::string> Read(std::string_view path, std::string_view ending = ".json");

    // The paths of all in a folder and below it, in order.
    static std::vector<std::string> All(std::string_view folder, std::string_view ending = ".json");
};
