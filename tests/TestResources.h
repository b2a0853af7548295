#pragma once

#include "engine/content/Content.h"
#include "engine/content/Resources.h"
#include "engine/storage/Files.h"
#include "tests/TempFolder.h"

#include <filesystem>
#include <fstream>

// Takes the place of the game's content for one test.
class TestResources {
public:
    TestResources()
    {
        LoadedContent::ForgetUnused(); // the game's, which may have the same names
        Resources::UseFolder(m_folder / "");
    }
    ~TestResources()
    {
        LoadedContent::ForgetUnused();
        Resources::UseFolder({});
    }
    void Add(const std::string& path, std::string_view content, const char* ending = ".json") const
    {
        const std::filesystem::path file = m_folder / (path + ending).c_str();
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file, std::ios::binary) << content; // no power failure matters here
    }

private:
    TempFolder m_folder;
};
