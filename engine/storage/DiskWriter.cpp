#include "engine/storage/DiskWriter.h"

#include "engine/core/Log.h"
#include "engine/core/ParseNumber.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"

#include <zlib.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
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

} // namespace

DiskWriter::DiskWriter(const fs::path& folder)
    : m_folder(fs::absolute(folder).lexically_normal())
{
    ReadNotes();
    m_isCalled = !m_notes.empty();
    m_thread = std::thread([this] { Run(); });
    s_running = this;
}

DiskWriter::~DiskWriter()
{
    s_running = nullptr;
    {
        const std::lock_guard lock(m_mutex);
        m_ends = true;
        Call();
    }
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

// A program that was killed may have left some. Where one was cut off, it ends.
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
        const std::string content = Files::Read(path).value_or("");
        std::istringstream note(content);
        State state;
        std::size_t placeSize = 0, size = 0;
        std::uint32_t checksum = 0;
        while (note >> checksum >> placeSize >> size >> state.time && std::max(placeSize, size) <= content.size()) {
            std::string place(placeSize, ' ');
            state.content.resize(size);
            note.ignore().read(place.data(), static_cast<std::streamsize>(placeSize));
            note.read(state.content.data(), static_cast<std::streamsize>(size));
            if (!note || ChecksumOf(place, state.content) != checksum || PlaceOf(m_folder / place) != place)
                break;
            m_waiting[place] = state;
        }
    }
}

bool DiskWriter::Note(const std::string& place, const State& state)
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
    return true;
}

bool DiskWriter::Take(const fs::path& path, std::string_view content)
{
    const std::string place = PlaceOf(path);
    State state{std::string(content), Time::IsSimulated() ? Time::EpochMilliseconds() : 0};
    std::unique_lock lock(m_mutex);
    if (!Note(place, state)) {
        const std::string reason = std::strerror(errno);
        lock.unlock(); // whoever hears of it may want to write that down
        Log::Error("writing " + path.string() + " failed: " + reason);
        return false;
    }
    m_waiting.insert_or_assign(place, std::move(state));
    Call();
    return true;
}

std::optional<std::string> DiskWriter::Find(const fs::path& path)
{
    const std::string place = PlaceOf(path);
    const std::lock_guard lock(m_mutex);
    for (const auto* const states : {&m_waiting, &m_inWork})
        if (const auto found = states->find(place); found != states->end())
            return found->second.content;
    return {};
}

void DiskWriter::Await()
{
    std::unique_lock lock(m_mutex);
    if (m_waiting.empty() && m_inWork.empty())
        return;
    const int last = m_begun + !m_waiting.empty();
    ++m_awaiting;
    Call();
    m_isDone.wait(lock, [&] { return m_ended >= last; });
    --m_awaiting;
}

void DiskWriter::Call()
{
    m_isCalled = true;
    m_isCalledNow.notify_one();
}

// What comes within a second reaches its place together. Until then its note keeps it, and that is on the disk at once:
// nothing is lost if the power fails.
void DiskWriter::Gather(std::unique_lock<std::mutex>& lock)
{
    using std::chrono::steady_clock;
    const auto end = steady_clock::now() + std::chrono::seconds(1);
    while (m_isCalled && !m_ends && m_awaiting == 0 && steady_clock::now() < end) {
        m_isCalled = false;
        const int note = dup(m_note); // whoever writes there may have to close it
        lock.unlock();
        fsync(note);
        close(note);
        lock.lock();
        m_isCalledNow.wait_until(lock, end, [&] { return m_isCalled; });
    }
}

void DiskWriter::Run()
{
    std::unique_lock lock(m_mutex);
    while (!m_ends || m_isCalled) {
        m_isCalledNow.wait(lock, [&] { return m_isCalled; });
        Gather(lock);
        const bool isNoteNew = std::exchange(m_isCalled, false);
        ++m_begun;
        m_inWork = std::exchange(m_waiting, {});
        const std::vector<fs::path> notes = std::exchange(m_notes, {});
        const int note = std::exchange(m_note, -1);
        lock.unlock();
        if (isNoteNew)
            fsync(note); // so the states take effect together, even if the power fails
        if (note >= 0)
            close(note);
        std::vector<std::string> failed;
        for (const auto& [place, state] : m_inWork)
            if (!Files::ReplaceNow(m_folder / place, state.content, state.time))
                failed.push_back(place);
        lock.lock();

        // What can't be written now is tried again with the next state that comes.
        bool isSafe = true;
        for (const std::string& place : failed)
            if (const auto [entry, isNewest] = m_waiting.try_emplace(place, m_inWork[place]); isNewest)
                isSafe &= Note(place, entry->second);
        m_inWork.clear();
        if (isSafe) {
            lock.unlock();
            std::error_code ignored;
            for (const fs::path& old : notes)
                fs::remove(old, ignored);
            const int folder = open(m_folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
            fsync(folder); // or an old note might come back and undo what is written from now on
            close(folder);
            lock.lock();
        } else {
            m_notes.insert(m_notes.begin(), notes.begin(), notes.end());
        }
        ++m_ended;
        m_isDone.notify_all();
    }
}
