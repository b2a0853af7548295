#include "platform/CrashReports.h"

#include "engine/storage/Files.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <csignal>
#include <fcntl.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

constexpr std::size_t MostBytes = 16 << 20; // then the file begins anew
constexpr std::array FatalSignals = {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT};

// What a crash can still tell: after one, no memory can be asked for and no lock waited on.
std::atomic<int> s_file = -1;
std::array<char, 8192> s_keys{};
std::atomic<std::size_t> s_keysSize = 0;

void Put(int file, std::string_view text)
{
    while (!text.empty()) {
        const ssize_t written = write(file, text.data(), text.size());
        if (written <= 0)
            return; // a full disk must not stop the game
        text.remove_prefix(static_cast<std::size_t>(written));
    }
}

void TellCrash(int signal)
{
    const int file = s_file;
    char number[] = "CRASH: signal 00\n";
    number[14] = static_cast<char>('0' + signal / 10);
    number[15] = static_cast<char>('0' + signal % 10);
    Put(file, number);
    Put(file, {s_keys.data(), s_keysSize});
    raise(signal); // as it would have ended without us
}

void ListenToCrashes()
{
    static std::array<char, 65536> s_stack; // the program's own may be what has run out
    stack_t stack{};
    stack.ss_sp = s_stack.data();
    stack.ss_size = s_stack.size();
    sigaltstack(&stack, nullptr);
    for (const int signal : FatalSignals) {
        struct sigaction ours {
        }, before{};
        ours.sa_handler = &TellCrash;
        ours.sa_flags = static_cast<int>(SA_RESETHAND) | SA_NODEFER | SA_ONSTACK;
        if (sigaction(signal, nullptr, &before) == 0 && before.sa_handler == SIG_DFL) // a sanitizer has its own
            sigaction(signal, &ours, nullptr);
    }
}

} // namespace

CrashReports::~CrashReports()
{
    if (m_file < 0)
        return;
    s_file = -1;
    close(m_file);
}

void CrashReports::Open()
{
    const fs::path file = Files::DataFolder() / "crash_reports.txt";
    std::error_code error; // the first run has neither a folder nor a file to keep
    fs::create_directories(Files::DataFolder(), error);
    fs::rename(file, Files::DataFolder() / "previous_crash_reports.txt", error);
    if (m_file >= 0)
        close(m_file);
    m_size = 0;
    m_file = open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    s_file = m_file;
    ListenToCrashes();
}

void CrashReports::Write(const std::string& line)
{
    const std::lock_guard lock(m_mutex);
    if (m_file < 0 || m_size > MostBytes)
        Open();
    if (!Files::HasRoomForLogs())
        return;
    Put(m_file, line + '\n');
    m_size += line.size() + 1;
}

void CrashReports::SetKey(const std::string& key, const std::string& value)
{
    const std::lock_guard lock(m_mutex);
    m_keys[key] = value;
    std::string keys;
    for (const auto& [name, held] : m_keys)
        keys.append("  ").append(name).append(" = ").append(held).append("\n");
    const std::size_t size = std::min(keys.size(), s_keys.size());
    std::copy_n(keys.begin(), size, s_keys.begin());
    s_keysSize = size;
}

void CrashReports::Record(const std::string& exception)
{
    std::string report = "EXCEPTION: " + exception;
    {
        const std::lock_guard lock(m_mutex);
        for (const auto& [key, value] : m_keys)
            report.append("\n  ").append(key).append(" = ").append(value);
    }
    Write(report);
}
