#pragma once

#include <condition_variable>
#include <cstdint>
#include <filesystem>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

// Writes for Files::Replace while the game goes on: a disk may take longer than a frame. Of a file that is replaced
// again before its turn, only the newest state is written.
//
// Whatever ends the program, nothing that was taken is lost. It is noted at once in a file "waiting-1" of the folder,
// which stays until everything in it has reached its place; the next writer there finishes what is left.
class DiskWriter {
public:
    explicit DiskWriter(const std::filesystem::path& folder);
    ~DiskWriter(); // after the last file
    DiskWriter(const DiskWriter&) = delete;
    DiskWriter& operator=(const DiskWriter&) = delete;

    // The one that writes a file, or null.
    static DiskWriter* For(const std::filesystem::path& path);

    // False, and an error in the log, if it can't be noted.
    bool Take(const std::filesystem::path& path, std::string_view content);
    // What was taken for a file and isn't there yet.
    std::optional<std::string> Find(const std::filesystem::path& path);
    // Until all that was taken is in its place, or can't get there for now.
    void Await();

private:
    struct State {
        std::string content;
        std::int64_t time = 0; // of a simulated clock, in milliseconds
    };

    std::string PlaceOf(const std::filesystem::path& path) const;
    void ReadNotes();
    bool Note(const std::string& place, const State& state);
    void Call();
    void Gather(std::unique_lock<std::mutex>& lock);
    void Run();

    static inline DiskWriter* s_running = nullptr;

    std::filesystem::path m_folder;
    std::mutex m_mutex; // for all below
    std::condition_variable m_isCalledNow, m_isDone;
    std::map<std::string, State> m_waiting, m_inWork; // by the file's place in the folder
    std::vector<std::filesystem::path> m_notes; // of what waits
    int m_note = -1; // the last one, while it is open
    int m_lastNumber = 0;
    int m_begun = 0, m_ended = 0; // rounds of writing
    int m_awaiting = 0; // callers of Await
    bool m_isCalled = false, m_ends = false;
    std::thread m_thread;
};
