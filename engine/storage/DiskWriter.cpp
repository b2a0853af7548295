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
#include <sstream>
#include <unistd.h>
#include <utility>

namespace fs = std::filesystem;

namespace {

constexpr std::string_view NoteName = "waiting-";

std::uint32_t ChecksumOf(std::string_view place, std::string_view content)
{
    uLong checksum = 0;
    for (const std::string_view text : {place, content})
        checksum = crc32_z(checksum, reinterpret_cast<const Bytef*>(text.data()), text.size());
    return static_cast<std::uint32_t>(checksum);
}

struct NotedState {
    off_t at = 0; // in the note
    std::string place, content;
    std::int64_t time = 0;
};

// Where a note was cut off, it ends.
std::vector<NotedState> ReadNote(const fs::path& path)
{
    std::vector<NotedState> states;
    const std::string content = Files::Read(path).value_or("");
    std::istringstream note(content);
    NotedState state;
    std::size_t placeSize = 0, size = 0;
    std::uint32_t checksum = 0;
    while (note >> checksum >> placeSize >> size >> state.time && std::max(placeSize, size) <= content.size()) {
        state.place.resize(placeSize);
        state.content.resize(size);
        note.ignore().read(state.place.data(), static_cast<std::streamsize>(placeSize));
        note.read(state.content.data(), static_cast<std::streamsize>(size));
        if (!note)
            break;
        if (ChecksumOf(state.place, state.content) == checksum)
            states.push_back(state);
        state.at = note.tellg();
    }
    return states;
}

// With another checksum they don't count any more.
bool CrossOut(const fs::path& path, const std::vector<NotedState>& states)
{
    const int note = open(path.c_str(), O_WRONLY | O_CLOEXEC);
    const bool isDone =
        std::ranges::all_of(states, [note](const NotedState& state) { return pwrite(note, "0", 1, state.at) == 1; })
        && fsync(note) == 0;
    close(note);
    return isDone;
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
    const std::string place = fs::absolute(path).lexically_normal().lexically_relative(m_folder);
    return place.starts_with("..") || place == "." ? "" : place;
}

// A program that was killed may have left some.
void DiskWriter::ReadNotes()
{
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
        for (const NotedState& state : ReadNote(path))
            if (PlaceOf(m_folder / state.place) == state.place)
                m_waiting[state.place] = std::make_shared<State>(State{state.content, state.time, path});
    }
}

bool DiskWriter::Note(const std::string& place, State& state)
{
    if (m_note < 0) {
        const fs::path path = m_folder / (std::string(NoteName) + std::to_string(m_lastNumber + 1));
        m_note = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_APPEND | O_CLOEXEC, 0600);
        if (m_note < 0)
            return false;
        ++m_lastNumber;
        m_notes.push_back(path);
    }
    std::ostringstream text;
    text << ChecksumOf(place, state.content) << ' ' << place.size() << ' ' << state.content.size() << ' ' << state.time
         << '\n'
         << place << state.content;
    std::string_view rest = text.view();
    const off_t before = lseek(m_note, 0, SEEK_END);
    while (!rest.empty()) {
        const ssize_t count = write(m_note, rest.data(), rest.size());
        if (count < 0 && errno == EINTR)
            continue;
        if (count <= 0) {
            const int reason = errno;
            if (ftruncate(m_note, before) != 0) // the next state must not follow half of this one
                close(std::exchange(m_note, -1));
            errno = reason;
            return false;
        }
        rest.remove_prefix(static_cast<std::size_t>(count));
    }
    state.note = m_notes.back();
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
    if (!m_due)
        m_due = Clock::now() + std::chrono::seconds(1);
    m_isCalled.notify_one();
    return true;
}

std::optional<std::string> DiskWriter::Find(const fs::path& path)
{
    const std::lock_guard lock(m_mutex);
    const auto found = m_waiting.find(PlaceOf(path));
    return found == m_waiting.end() ? std::nullopt : std::optional(found->second->content);
}

void DiskWriter::Await()
{
    std::unique_lock lock(m_mutex);
    if (m_waiting.empty() && m_notes.empty())
        return;
    m_due = Clock::now();
    m_isCalled.notify_one();
    m_isMoved.wait(lock, [this, caller = ++m_lastCaller] { return m_lastServed >= caller; });
}

void DiskWriter::Run()
{
    std::unique_lock lock(m_mutex);
    while (!m_ends) {
        if (m_due && Clock::now() >= *m_due)
            MoveAll(lock);
        else if (m_note >= 0)
            SyncNote(lock);
        else if (m_due)
            m_isCalled.wait_until(lock, *m_due);
        else
            m_isCalled.wait(lock);
    }
}

void DiskWriter::SyncNote(std::unique_lock<std::mutex>& lock)
{
    const int note = std::exchange(m_note, -1); // what comes meanwhile begins another one
    lock.unlock();
    if (note >= 0) {
        fsync(note);
        close(note);
    }
    lock.lock();
}

// Notes that stay for want of room also hold states that are in their places or have newer ones. These must not come
// back at the next start: the newer notes may be gone by then. Where one can't be crossed out, all later ones count.
void DiskWriter::CrossOutOld(std::unique_lock<std::mutex>& lock, const std::vector<fs::path>& notes)
{
    const auto waiting = m_waiting;
    lock.unlock();
    m_needsAllNotes = std::ranges::any_of(notes, [&waiting](const fs::path& note) {
        std::vector<NotedState> states = ReadNote(note);
        std::erase_if(states, [&](const NotedState& state) {
            const auto found = waiting.find(state.place);
            return found != waiting.end() && found->second->note == note;
        });
        return !states.empty() && !CrossOut(note, states);
    });
    lock.lock();
}

void DiskWriter::MoveAll(std::unique_lock<std::mutex>& lock)
{
    m_due.reset();
    const int lastCaller = m_lastCaller;
    const auto states = m_waiting;
    std::vector<fs::path> notes = std::exchange(m_notes, {});
    SyncNote(lock); // or after a power cut an older one might undo what is written now
    std::erase_if(notes, [&](const fs::path& note) { // on a full disk they may leave no room for the files
        std::error_code failed;
        return !m_needsAllNotes
            && std::ranges::none_of(states, [&note](const auto& state) { return state.second->note == note; })
            && fs::remove(note, failed);
    });

    bool isSafe = true;
    for (const auto& [place, state] : states) {
        lock.unlock();
        const bool isWritten = Files::ReplaceNow(m_folder / place, state->content, state->time);
        lock.lock();
        if (m_waiting[place] != state)
            continue; // a newer one has come, and has its own note
        if (isWritten)
            m_waiting.erase(place);
        else // it is tried again with the next state that comes
            isSafe &= Note(place, *state);
    }
    SyncNote(lock);
    if (isSafe) {
        lock.unlock();
        std::error_code ignored;
        for (const fs::path& old : notes)
            fs::remove(old, ignored);
        const int folder = open(m_folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
        fsync(folder); // or an old note might come back and undo what is written from now on
        close(folder);
        m_needsAllNotes = false;
        lock.lock();
    } else {
        CrossOutOld(lock, notes);
        m_notes.insert(m_notes.begin(), notes.begin(), notes.end());
    }
    m_lastServed = lastCaller;
    m_isMoved.notify_all();
}
