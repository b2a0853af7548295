/*
 * Makes a uniquely named folder under the system's temporary path and deletes it with all its
 * contents on destruction.
 */
#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

// An empty folder of its own, gone with the test.
class TempFolder {
public:
    TempFolder()
    {
        // mkdtemp writes over the six X's in place, so it needs this writable string.
        std::string name = std::filesystem::temp_directory_path() / "lectova-XXXXXX";
        m_path = mkdtemp(name.data());
    }
    ~TempFolder() { std::filesystem::remove_all(m_path); }
    TempFolder(const TempFolder&) = delete;
    TempFolder& operator=(const TempFolder&) = delete;

    std::filesystem::path operator/(const char* name) const { return m_path / name; }

private:
    std::filesystem::path m_path;
};
