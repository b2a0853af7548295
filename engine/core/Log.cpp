/*
 * Sends a line to the console, if that is on, and then to the listeners. The mutex guards their
 * list and numbers; the console switch is atomic and needs no lock.
 */
#include "engine/core/Log.h"

#include <atomic>
#include <cstdio>
#include <mutex>
#include <utility>
#include <vector>

namespace {

struct Listeners {
    std::mutex mutex;
    std::vector<std::pair<int, Log::Listener>> list;
    int lastId = 0;
};

Listeners& TheListeners()
{
    static Listeners* const listeners = new Listeners; // lines may come while statics are torn down
    return *listeners;
}

std::atomic<bool> s_console = true;

} // namespace

void Log::Write(LogKind kind, std::string_view text)
{
    if (s_console) {
        static constexpr const char* Prefixes[] = {"", "warning: ", "ERROR: ", "EXCEPTION: "};
        if (kind != LogKind::Message)
            std::fflush(stdout); // in a file, the lines stand in their order
        std::fprintf(kind == LogKind::Message ? stdout : stderr, "%s%.*s\n", Prefixes[static_cast<int>(kind)],
                     static_cast<int>(text.size()), text.data());
    }
    // Listeners are called from a copy, after the lock is gone, so one may add or remove listeners
    // without a deadlock; one removed meanwhile can still hear this line.
    std::vector<std::pair<int, Listener>> snapshot;
    {
        std::lock_guard lock(TheListeners().mutex);
        snapshot = TheListeners().list;
    }
    for (const auto& [id, listener] : snapshot)
        listener(kind, text);
}

int Log::AddListener(Listener listener)
{
    std::lock_guard lock(TheListeners().mutex);
    // Numbers count up from 1 instead of being positions, so removing one listener leaves the
    // others' numbers valid.
    TheListeners().list.emplace_back(++TheListeners().lastId, std::move(listener));
    return TheListeners().lastId;
}

void Log::RemoveListener(int id)
{
    std::lock_guard lock(TheListeners().mutex);
    std::erase_if(TheListeners().list, [id](const auto& entry) { return entry.first == id; });
}

void Log::SetConsole(bool on)
{
    s_console = on;
}
