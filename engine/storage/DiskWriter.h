#pragma once

#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

// Writes for Files::Replace while the game goes on: a disk may take longer than a frame.
//
// What was taken is never lost, whatever ends the program:
//
// 1. Before Take returns, it stands in a note, a file "waiting-1" of the folder: no kill can harm it any more.
// 2. At once, beside the game, the disk is made to hold the note: nor can a power cut.
// 3. Within a second the newest state of each file takes its place, and the notes go.
//
// Only the third may wait, so that what is saved ten times in a second is moved once. What a program left undone, the
// next one does that writes in the folder.
//
// On a full disk some states find no room in their places. Each has a note of its own, so that one that must stay holds
// nothing that is out of date, and the next start brings nothing old back.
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
    // Removes a file, and what was taken for it. False if that is all in its place: then anybody can remove it.
    bool Remove(const std::filesystem::path& path);
    // Until all that was taken is in its place, or can't get there for now.
    void Await();

private:
    using Clock = std::chrono::steady_clock;

    struct State {
        std::optional<std::string> content; // none: the file is removed
        std::int64_t time = 0; // of a simulated clock, in milliseconds
        std::filesystem::path note; // that holds it
        bool isOnDisk = false; // the note
    };

    std::string PlaceOf(const std::filesystem::path& path) const;
    void ReadNotes();
    bool Note(const std::string& place, State& state);
    void Run();
    void SyncNotes(std::unique_lock<std::mutex>& lock);
    void MoveAll(std::unique_lock<std::mutex>& lock);

    static inline DiskWriter* s_running = nullptr;

    std::filesystem::path m_folder;
    std::mutex m_mutex; // for all below; free while somebody waits for the disk
    std::condition_variable m_isCalled, m_isMoved;
    std::map<std::string, std::shared_ptr<State>> m_waiting; // by the file's place in the folder
    std::vector<std::filesystem::path> m_notes; // of what waits, and older ones
    bool m_hasNew = false; // some may not be on the disk yet
    int m_lastNumber = 0;
    std::optional<Clock::time_point> m_due; // when what waits is moved
    int m_lastCaller = 0, m_lastServed = 0; // of Await
    bool m_ends = false;
    std::thread m_thread;
};
