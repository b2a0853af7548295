/*
 * Keeps the newest state of each file in memory and in a note until a thread of its own has put it
 * in its place. Take writes the note and wakes the thread; Run makes the notes last through a
 * power cut, then MoveAll writes the files and deletes notes that no state needs. One mutex guards
 * what both sides share, and the thread lets go of it during slow disk work. Notes left in the
 * folder are read before the thread starts.
 */
#include "engine/storage/DiskWriter.h"

#include "engine/core/Log.h"
#include "engine/core/ParseNumber.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"

#include <zlib.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <fstream>
#include <sstream>
#include <unistd.h>
#include <utility>

namespace fs = std::filesystem;

namespace {

constexpr std::string_view NoteName = "waiting-";

std::uint32_t ChecksumOf(std::string_view place, std::string_view content)
{
    // The second round goes on from the first, so one number covers both texts.
    uLong checksum = 0;
    for (const std::string_view text : {place, content})
        checksum = crc32_z(checksum, reinterpret_cast<const Bytef*>(text.data()), text.size());
    return static_cast<std::uint32_t>(checksum);
}

} // namespace

DiskWriter::DiskWriter(const fs::path& folder)
    : m_folder(fs::absolute(folder).lexically_normal())
{
    ReadNotes();
    m_thread = std::thread([this] { Run(); });
    s_running = this;
}

DiskWriter::~DiskWriter()
{
    // The order matters: first nobody finds this writer any more, then all that waits is moved,
    // and only then may the thread end, because Run leaves without moving anything once m_ends is
    // set.
    s_running = nullptr;
    Await();
    {
        const std::lock_guard lock(m_mutex);
        m_ends = true;
    }
    m_isCalled.notify_one();
    m_thread.join();
}

DiskWriter* DiskWriter::For(const fs::path& path)
{
    return s_running && !s_running->PlaceOf(path).empty() ? s_running : nullptr;
}

// Empty for what isn't in the folder.
std::string DiskWriter::PlaceOf(const fs::path& path) const
{
    // In the folder /data/save, /data/save/a/b.txt becomes a/b.txt, while /data/x becomes ../x and
    // so gives an empty place.
    const std::string place = fs::absolute(path).lexically_normal().lexically_relative(m_folder);
    return place.starts_with("..") || place == "." ? "" : place;
}

// A program that was killed may have left some. Earlier versions wrote several states into one.
void DiskWriter::ReadNotes()
{
    // Sorted by number, as a folder lists its files in no certain order: the state from waiting-10
    // must replace the one from waiting-9.
    std::map<int, fs::path> notes;
    std::error_code failed;
    for (const auto& entry : fs::directory_iterator(m_folder, failed)) {
        const std::string name = entry.path().filename();
        if (name.starts_with(NoteName))
            if (const auto number = ParseNumber<int>(std::string_view(name).substr(NoteName.size())))
                notes[*number] = entry.path();
    }
    for (const auto& [number, path] : notes) {
        m_lastNumber = number;
        m_notes.push_back(path);
        m_due = Clock::now();
        const std::string content = Files::Read(path).value_or("");
        std::istringstream note(content);
        std::int64_t time = 0;
        std::size_t placeSize = 0, size = 0;
        std::uint32_t checksum = 0;
        // The sizes are held against the whole note before any memory is asked for, so a garbled
        // number can't demand gigabytes.
        while (note >> checksum >> placeSize >> size >> time && std::max(placeSize, size) <= content.size()) {
            std::string place(placeSize, ' '), state(size, ' ');
            note.ignore().read(place.data(), static_cast<std::streamsize>(placeSize));
            note.read(state.data(), static_cast<std::streamsize>(size));
            if (!note || ChecksumOf(place, state) != checksum || PlaceOf(m_folder / place) != place)
                break;
            m_waiting[place] = std::make_shared<State>(State{state, time, path});
        }
    }
}

bool DiskWriter::Note(const std::string& place, State& state)
{
    const std::string& content = *state.content;
    state.note = m_folder / (std::string(NoteName) + std::to_string(m_lastNumber + 1));
    std::ofstream note(state.note, std::ios::binary);
    // The place a/b.txt with the content hi and no simulated time gives the checksum, then 7 2 0,
    // a new line and a/b.txthi. ReadNotes relies on this order.
    note << ChecksumOf(place, content) << ' ' << place.size() << ' ' << content.size() << ' ' << state.time << '\n'
         << place << content << std::flush;
    if (!note) {
        const int reason = errno;
        std::error_code failed;
        fs::remove(state.note, failed); // half of it would take room
        errno = reason;
        return false;
    }
    ++m_lastNumber;
    m_notes.push_back(state.note);
    return true;
}

bool DiskWriter::Take(const fs::path& path, std::string_view content)
{
    const std::string place = PlaceOf(path);
    const auto state =
        std::make_shared<State>(State{std::string(content), Time::IsSimulated() ? Time::EpochMilliseconds() : 0});
    std::unique_lock lock(m_mutex);
    bool isNoted = Note(place, *state);
    if (!isNoted) { // on a full disk the notes of what waits may have taken the room
        lock.unlock();
        // Await takes the mutex itself, so it must be free here.
        Await();
        lock.lock();
        isNoted = Note(place, *state);
    }
    if (!isNoted) {
        const std::string reason = std::strerror(errno);
        lock.unlock(); // whoever hears of it may want to write that down
        Log::Error("writing " + path.string() + " failed: " + reason);
        return false;
    }
    m_waiting[place] = state;
    m_hasNew = true;
    // A time already set stays: states taken at 0, 0.4 and 0.9 seconds are all moved at 1, and
    // steady saving can't put that off.
    if (!m_due)
        m_due = Clock::now() + std::chrono::seconds(1);
    m_isCalled.notify_one();
    return true;
}

std::optional<std::string> DiskWriter::Find(const fs::path& path)
{
    const std::lock_guard lock(m_mutex);
    const auto found = m_waiting.find(PlaceOf(path));
    return found == m_waiting.end() ? std::nullopt : found->second->content;
}

bool DiskWriter::Remove(const fs::path& path)
{
    {
        const std::lock_guard lock(m_mutex);
        const auto found = m_waiting.find(PlaceOf(path));
        if (found == m_waiting.end())
            return false;
        // A new state, not a changed one, since the thread may be writing the old one without the
        // lock. It keeps the note's name, so the note goes only after the file.
        found->second = std::make_shared<State>(State{.note = found->second->note});
    }
    Await();
    return true;
}

void DiskWriter::Await()
{
    std::unique_lock lock(m_mutex);
    if (m_waiting.empty() && m_notes.empty())
        return;
    m_due = Clock::now();
    m_isCalled.notify_one();
    // Each caller draws a number. If a pass began when the last was 3, caller 4 isn't served by it
    // and waits for the next, which surely sees what was taken before the call.
    m_isMoved.wait(lock, [this, caller = ++m_lastCaller] { return m_lastServed >= caller; });
}

void DiskWriter::Run()
{
    std::unique_lock lock(m_mutex);
    while (!m_ends) {
        if (m_due && Clock::now() >= *m_due)
            MoveAll(lock);
        else if (m_hasNew)
            SyncNotes(lock);
        else if (m_due)
            m_isCalled.wait_until(lock, *m_due);
        else
            m_isCalled.wait(lock);
    }
}

void DiskWriter::SyncNotes(std::unique_lock<std::mutex>& lock)
{
    // Cleared before the lock is let go, so that a Take during the syncing sets it again.
    m_hasNew = false;
    const auto states = m_waiting;
    lock.unlock();
    for (const auto& [place, state] : states)
        if (!std::exchange(state->isOnDisk, true)) {
            const int note = open(state->note.c_str(), O_RDONLY | O_CLOEXEC);
            fsync(note);
            close(note);
        }
    lock.lock();
}

void DiskWriter::MoveAll(std::unique_lock<std::mutex>& lock)
{
    m_due.reset();
    const int lastCaller = m_lastCaller;
    auto states = m_waiting;
    std::vector<fs::path> notes = std::exchange(m_notes, {});
    const auto removeIfOld = [&states](const fs::path& note) { // on a full disk they may leave no room for the files
        std::error_code failed;
        return std::ranges::none_of(states, [&note](const auto& state) { return state.second->note == note; })
            && fs::remove(note, failed);
    };
    SyncNotes(lock); // or after a power cut an older one might undo what is written now
    lock.unlock();
    std::erase_if(notes, removeIfOld);
    for (const auto& [place, state] : std::map(states)) {
        const fs::path path = m_folder / place;
        std::error_code failed;
        if (!state->content)
            fs::remove(path, failed);
        else if (!Files::ReplaceNow(path, *state->content, state->time))
            continue; // it is tried again with the next state that comes
        // Must come before removeIfOld, which spares a note that a state still names. Where two
        // states came from one note, it goes with the second.
        states.erase(place);
        if (removeIfOld(state->note))
            std::erase(notes, state->note);
        lock.lock();
        // If a newer state was taken during the writing, the pointers differ and it stays for the
        // next pass.
        if (m_waiting[place] == state)
            m_waiting.erase(place);
        lock.unlock();
    }
    const int folder = open(m_folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    fsync(folder); // or an old note might come back and undo what is written from now on
    close(folder);
    lock.lock();
    // Take may have added notes meanwhile, so the older ones go in front of them.
    m_notes.insert(m_notes.begin(), notes.begin(), notes.end());
    m_lastServed = lastCaller;
    m_isMoved.notify_all();
}
