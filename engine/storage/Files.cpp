/*
 * Reads, replaces and removes whole files, and knows the two folders they belong in. A change goes
 * to the DiskWriter that answers for a path, or without one to ReplaceNow, which fills a ".new"
 * file and renames it over the target. Read and Remove ask that writer first; methods that look at
 * the disk directly wait for it through AwaitDisk. The folders are plain statics without a lock,
 * so UseAccount or UseFolder must come before whatever uses them. Within, failures travel as
 * system_error from Check and end in a log line and an empty or false result.
 */
#include "engine/storage/Files.h"

#include "engine/core/Log.h"
#include "engine/scene/Time.h"
#include "engine/storage/DiskWriter.h"

#include <cerrno>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <sys/file.h>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>

namespace fs = std::filesystem;
using std::chrono::milliseconds;

namespace {

fs::path s_dataFolder = "data";
fs::path s_cacheFolder = "data/cache";
bool s_isAccountFolder = false; // nobody named another one

using OpenFile = std::unique_ptr<std::FILE, int (*)(std::FILE*)>;

// Takes the reason from errno, so nothing that may change errno can come between the failed call
// and this one.
void Check(bool done, const char* step)
{
    if (!done)
        throw std::system_error(errno, std::system_category(), step);
}

OpenFile Open(const fs::path& path, const char* mode)
{
    OpenFile file(std::fopen(path.c_str(), mode), &std::fclose);
    Check(file != nullptr, "open");
    return file;
}

// Another program that replaces the same file waits in here for its turn, and the one before has renamed the file away
// by the time the lock is free: then there is a new one to open.
OpenFile OpenAlone(const fs::path& path)
{
    // Append mode creates the file but doesn't empty it, so whoever holds the lock loses nothing.
    // Say we wait on inode 7 while its holder renames it over the target: the lock we then get is
    // on the finished file, and emptying that would destroy it. The path now shows another inode
    // or none, so we open again. The "e" keeps the descriptor, and the lock with it, from programs
    // started by this one.
    for (;;) {
        OpenFile file = Open(path, "abe");
        flock(fileno(file.get()), LOCK_EX); // on a disk without locks, go on without
        struct stat ours {
        }, there{};
        Check(fstat(fileno(file.get()), &ours) == 0, "look at");
        if (stat(path.c_str(), &there) == 0 && there.st_ino == ours.st_ino)
            return file;
    }
}

bool HasRoom(std::uintmax_t bytes)
{
    // A capacity of 0 means that the system told nothing; that counts as room, or nothing would
    // ever be written there.
    const fs::space_info disk = Files::DiskSpace();
    return disk.capacity == 0 || disk.available >= bytes;
}

// For what Files doesn't do to a file by itself.
void AwaitDisk(const fs::path& path)
{
    if (DiskWriter* const writer = DiskWriter::For(path); writer && writer->Find(path))
        writer->Await();
}

fs::path AccountFolder(const char* variable, const char* belowHome)
{
    // A relative path in the variable is ignored. With HOME at /home/me and no XDG_DATA_HOME, the
    // data folder's parent is /home/me/.local/share.
    if (const char* const folder = std::getenv(variable); folder && fs::path(folder).is_absolute())
        return folder;
    const char* const home = std::getenv("HOME");
    return fs::path(home ? home : ".") / belowHome;
}

} // namespace

void Files::UseAccount(const std::string& program)
{
    s_dataFolder = AccountFolder("XDG_DATA_HOME", ".local/share") / program;
    s_cacheFolder = AccountFolder("XDG_CACHE_HOME", ".cache") / program;
    s_isAccountFolder = true;
}

void Files::UseFolder(const fs::path& folder)
{
    // Made absolute at once, so that a later change of the working directory doesn't move it.
    s_dataFolder = fs::absolute(folder);
    s_cacheFolder = s_dataFolder / "cache";
    s_isAccountFolder = false;
}

const fs::path& Files::DataFolder()
{
    return s_dataFolder;
}

const fs::path& Files::CacheFolder()
{
    return s_cacheFolder;
}

std::shared_ptr<void> Files::OccupyDataFolder()
{
    std::error_code failed;
    // An account's folder is closed to others at each start, any other only when it was made just
    // now. Errors are passed over here, because opening the lock file below shows whether the
    // folder can be used.
    if (fs::create_directories(s_dataFolder, failed) || s_isAccountFolder) // another one may be shared on purpose
        fs::permissions(s_dataFolder, fs::perms::owner_all, failed);
    const auto refuse = [](int reason) {
        throw NothingIsKept("nothing can be written to " + s_dataFolder.string() + ": "
                            + std::generic_category().message(reason));
    };
    std::FILE* const lock = std::fopen((s_dataFolder / "lock").c_str(), "ae");
    if (!lock)
        refuse(errno);
    // Owned before flock is tried, so that throwing closes the file as well. Closing it gives up
    // the lock, which therefore lasts as long as the last copy of the result.
    std::shared_ptr<void> open(lock, [](void* file) { std::fclose(static_cast<std::FILE*>(file)); });
    if (flock(fileno(lock), LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) // on a disk without locks, go on without
        throw InUse("another game is using " + s_dataFolder.string());
    constexpr std::uintmax_t RoomForASave = 1 << 18;
    // 1 << 18 is 262144 bytes, or 256 KiB. The writer lives for this one statement, and the room
    // is measured again after it.
    if (!HasRoom(RoomForASave))
        DiskWriter{s_dataFolder}; // what a program that was killed has left to be moved may take it
    if (!HasRoom(RoomForASave))
        refuse(ENOSPC); // a full disk opens files all the same
    return open;
}

std::optional<std::string> Files::Read(const fs::path& path)
{
    // What still waits to be written is newer than the file, so it wins.
    if (DiskWriter* const writer = DiskWriter::For(path))
        if (auto content = writer->Find(path))
            return content;
    try {
        // Not through Open, which would throw for a missing file too: that one returns nothing
        // without a word in the log.
        const OpenFile file(std::fopen(path.c_str(), "rbe"), &std::fclose);
        if (!file && errno == ENOENT)
            return {};
        Check(file != nullptr, "open");
        std::string content;
        char block[16384];
        while (const std::size_t count = std::fread(block, 1, sizeof block, file.get()))
            content.append(block, count);
        // fread returns 0 at the end of the file and after an error alike; only ferror tells half
        // a file from a whole one.
        Check(!std::ferror(file.get()), "read");
        return content;
    } catch (const std::system_error& error) {
        Log::Error("reading " + path.string() + " failed: " + error.what());
        return {};
    }
}

bool Files::IsThere(const fs::path& path)
{
    AwaitDisk(path);
    std::error_code failed;
    // The link itself is looked at, so one whose target is gone still counts as there.
    return fs::exists(fs::symlink_status(path, failed));
}

bool Files::PutAside(const fs::path& path)
{
    AwaitDisk(path);
    fs::path aside;
    // The name is empty at first, so the body runs once before IsThere is asked. If
    // ".unreadable-1" is taken, ".unreadable-2" is tried, because rename would silently replace
    // the earlier one.
    for (int number = 1; aside.empty() || IsThere(aside); ++number)
        aside = path.string() + ".unreadable-" + std::to_string(number);
    std::error_code failed;
    fs::rename(path, aside, failed);
    Log::Error(path.string() + " can't be read; "
               + (failed ? "putting it aside failed: " + failed.message() : "it is kept as " + aside.string()));
    return !failed;
}

bool Files::Replace(const fs::path& path, std::string_view content)
{
    if (DiskWriter* const writer = DiskWriter::For(path))
        return writer->Take(path, content);
    // A time of 0 leaves the file the one that the system gives it.
    return ReplaceNow(path, content, Time::IsSimulated() ? Time::EpochMilliseconds() : 0);
}

bool Files::Remove(const fs::path& path)
{
    DiskWriter* const writer = DiskWriter::For(path);
    std::error_code failed;
    return (writer && writer->Remove(path)) || fs::remove(path, failed);
}

bool Files::ReplaceNow(const fs::path& path, std::string_view content, std::int64_t time)
{
    const fs::path aside = path.string() + ".new";
    // Stands outside the try block because the handler needs it: it is null until the lock is held
    // and again after the rename, and only in between is the ".new" file ours to delete.
    OpenFile file(nullptr, &std::fclose);
    try {
        const fs::path folder = fs::absolute(path).parent_path();
        fs::create_directories(folder);

        file = OpenAlone(aside);
        Check(ftruncate(fileno(file.get()), 0) == 0, "empty");
        Check(std::fwrite(content.data(), 1, content.size(), file.get()) == content.size(), "write");
        // Hands the buffered bytes to the system before the time is set, since a later write would
        // change the time again, and before fsync, which doesn't know of them.
        Check(std::fflush(file.get()) == 0, "write");
        if (time != 0)
            fs::last_write_time(
                aside, std::chrono::file_clock::from_sys(std::chrono::sys_time<milliseconds>(milliseconds(time))));
        // Has to come before the rename: otherwise a power failure could leave the new name on a
        // file whose content never reached the disk.
        Check(fsync(fileno(file.get())) == 0, "sync");
        fs::rename(aside, path);
        file.reset(); // what stands aside from now on is another program's
        // The rename is an entry in the folder and lasts only once that is synced too. If this
        // step fails, the result is false although the new content already stands at the path.
        Check(fsync(fileno(Open(folder, "re").get())) == 0, "sync the folder");
        return true;
    } catch (const std::system_error& error) {
        std::error_code failed;
        if (file) // on a full disk half of it leaves no room for anything else
            fs::remove(aside, failed);
        Log::Error("writing " + path.string() + " failed: " + error.what());
        return false;
    }
}

std::optional<std::int64_t> Files::LastWriteMilliseconds(const fs::path& path)
{
    AwaitDisk(path);
    std::error_code missing;
    const fs::file_time_type time = fs::last_write_time(path, missing);
    if (missing)
        return {};
    // The file clock may count from another epoch than the system clock, so the time is converted
    // before it is counted.
    const auto sinceEpoch = std::chrono::file_clock::to_sys(time).time_since_epoch();
    return std::chrono::duration_cast<milliseconds>(sinceEpoch).count();
}

fs::space_info Files::DiskSpace()
{
    // The data folder itself may not be there yet.
    for (fs::path folder = fs::absolute(s_dataFolder);; folder = folder.parent_path()) {
        std::error_code failed;
        const fs::space_info space = fs::space(folder, failed);
        if (!failed)
            return space;
        // The root is its own parent, which ends the climb. With only /a present, a data folder
        // /a/b/c is asked for as /a/b/c, /a/b and then /a.
        if (folder == folder.parent_path())
            return {};
    }
}

bool Files::HasRoomFor(std::uintmax_t bytes)
{
    // Leaves 1 MiB free beyond what is asked for.
    return HasRoom((1 << 20) + bytes);
}

bool Files::HasRoomForLogs()
{
    // 3 MiB on top of the 1 MiB reserve: logs need 4 MiB free.
    return HasRoomFor(3 << 20);
}
