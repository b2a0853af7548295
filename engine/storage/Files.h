#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

// Whole files, and the two folders in which a game may write. A failure is told by the result and said in the log, so
// that a caller can simply go on without.
class Files {
public:
    // Says where to write, before anything else does: the folders of the player's account for this program, or one
    // folder that holds everything, for a run that must start fresh or go on from an earlier one.
    static void UseAccount(const std::string& program);
    static void UseFolder(const std::filesystem::path& folder);

    static const std::filesystem::path& DataFolder(); // what the player would miss
    static const std::filesystem::path& CacheFolder(); // what can be fetched or made again

    // Keeps the data folder for this program while the result lives, and no longer than the program does: two that save
    // there would each wipe out what the other has saved. Throws if another one is there, or if nobody can write there.
    struct InUse : std::runtime_error {
        using std::runtime_error::runtime_error;
    };
    struct NothingIsKept : std::runtime_error {
        using std::runtime_error::runtime_error;
    };
    static std::shared_ptr<void> OccupyDataFolder();

    // Nothing if there is no such file, which is no failure, or if it can't be read.
    static std::optional<std::string> Read(const std::filesystem::path& path);

    // Also true for what can't be read. That may still be good: nobody may take it for nothing, and write over it.
    static bool IsThere(const std::filesystem::path& path);
    // Gives what can't be used another name, for whoever can mend it. False if it still stands where it was.
    static bool PutAside(const std::filesystem::path& path);

    // The file holds either its old or its new content at every moment, even if the program is killed or the power
    // fails. Makes the folder if need be. Any thread may replace a file. While a program plays, a DiskWriter does the
    // work, so that nobody waits; readers find the new content all the same.
    static bool Replace(const std::filesystem::path& path, std::string_view content);
    // Returns when it is on the disk. A simulated clock's time, in milliseconds, is that of the file.
    static bool ReplaceNow(const std::filesystem::path& path, std::string_view content, std::int64_t time = 0);
    static bool Remove(const std::filesystem::path& path); // false if there was none

    // By the game's own clock, like Time::EpochMilliseconds.
    static std::optional<std::int64_t> LastWriteMilliseconds(const std::filesystem::path& path);

    // Of the disk that the data folder is on; all 0 if the system doesn't tell.
    static std::filesystem::space_info DiskSpace();
    // Whether that much fits beside all that the player's data may still need: whoever writes what the player would
    // not miss asks first. Logs give way before the rest.
    static bool HasRoomFor(std::uintmax_t bytes);
    static bool HasRoomForLogs();
};
