#pragma once

#include <filesystem>
#include <fstream>
#include <optional>
#include <string>
#include <vector>

// Holds every event of a pipeline that hasn't left yet, one a line, in a file that is written as they come. Save data
// is written only when the player leaves; whatever happens to the program before, the next run finds its events here.
// On a full disk there is no journal rather than one with gaps, which would count for more than the save data. The next
// Replace or Clear begins it anew.
class EventJournal {
public:
    explicit EventJournal(std::filesystem::path file)
        : m_path(std::move(file))
    {
    }

    // Nothing if there is no journal, or none that can be read; such a one is put aside.
    std::optional<std::vector<std::string>> Read();
    void Replace(const std::vector<std::string>& events);
    void Add(const std::string& event);
    void Clear(); // they have left

private:
    void Open(const std::filesystem::path& file, std::ios::openmode mode);
    void Check();
    void GiveUp();

    std::filesystem::path m_path;
    std::ofstream m_file;
    bool m_isWhole = true;
};
