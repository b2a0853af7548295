/*
 * Log, Warning and Error all end in Write, which in a debug build puts the line into a file and
 * onto the console, each with a filter of its own, and in every build hands it to the crash
 * report. Switches and level are atomics, and the file and the ignored stack traces have a mutex
 * each, as lines may come from several threads. The names of the game's areas have no lock, so
 * Init belongs before other threads log.
 */
#include "boot/Debugger.h"

#include "boot/DebuggerSettings.h"
#include "boot/QXConfig.h"
#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/StackTrace.h"
#include "engine/fields/Records.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <fstream>
#include <mutex>
#include <set>

namespace {

#define LOG_SYSTEM_NAME(name) #name,
// Made from the same list as the enum in SharedSystems, so that an area's number is the index of
// its name.
constexpr const char* Names[] = {LOG_SYSTEMS(LOG_SYSTEM_NAME)};
#undef LOG_SYSTEM_NAME

constexpr const char* LogFile = "quorvel_log.txt";
constexpr const char* PreviousLogFile = "previous_quorvel_log.txt";

constexpr std::size_t MostAreas = 256;
std::array<std::atomic<bool>, MostAreas> s_enabled;
std::vector<std::string> s_gameSystems;
std::atomic<int> s_level = Debugger::MESSAGE | Debugger::WARNING | Debugger::ERROR;
std::atomic<Debugger::CrashReport*> s_crashReport;

std::mutex s_ignoreMutex;
std::set<std::string> s_ignoreDebug; // stack traces

std::mutex s_fileMutex;
std::ofstream s_file;

// A number that is no area counts as the default one, which is never on: logging must not stop the program.
bool IsArea(int system)
{
    return system >= 0 && static_cast<std::size_t>(system) < SharedSystems::COUNT + s_gameSystems.size();
}
bool IsEnabled(int system)
{
    return IsArea(system) && s_enabled[static_cast<std::size_t>(system)];
}
std::string NameOf(int system)
{
    if (!IsArea(system))
        return "DEFAULT";
    // The game's areas follow the shared ones: with 54 of those, number 55 is s_gameSystems[1].
    return system < SharedSystems::COUNT ? Names[system] : s_gameSystems[system - std::size_t{SharedSystems::COUNT}];
}
const char* NameOf(Debugger::Severity severity)
{
    return severity == Debugger::MESSAGE ? "MESSAGE" : severity == Debugger::WARNING ? "WARNING" : "ERROR";
}

bool IsDebug()
{
    const CoreConfig* const core = QXConfig::Core();
    return core && core->IsDebug();
}

bool IsIgnored()
{
    const std::lock_guard lock(s_ignoreMutex);
    // The set is tested first, as a stack trace is costly to make and needless while nothing is
    // ignored.
    return !s_ignoreDebug.empty() && s_ignoreDebug.contains(StackTrace());
}

void Write(std::string_view text, int system, Debugger::Severity severity)
{
    const std::string line = NameOf(system) + " :: " + std::string(text);
    if (IsDebug()) {
        // The file takes a line only if both level and area allow it. On the console the area
        // counts for messages alone; warnings show even when theirs is off.
        if ((s_level & severity) && IsEnabled(system)) {
            const std::lock_guard lock(s_fileMutex);
            if (s_file.is_open() && Files::HasRoomForLogs())
                s_file << Time::EpochMilliseconds() << " :: " << NameOf(severity) << " :: " << line << '\n';
        }
        if (severity == Debugger::ERROR) {
            if (!IsIgnored())
                Log::Error("\nERROR :: " + std::string(text));
        } else if (severity == Debugger::WARNING)
            Log::Warning("\n" + line);
        else if (IsEnabled(system))
            Log::Message("\n" + line);
    }
    Debugger::LeaveTrail(std::string(NameOf(severity)) + " " + line);
}

} // namespace

void Debugger::SetCrashReport(CrashReport* report)
{
    s_crashReport = report;
}

void Debugger::Init(const std::vector<std::string>& gameSystems)
{
    s_gameSystems = gameSystems;
    // Keeps the number of each area below MostAreas, the size of s_enabled: 54 shared ones leave
    // room for 202, and names beyond that are cut off.
    s_gameSystems.resize(std::min(gameSystems.size(), MostAreas - SharedSystems::COUNT));
    for (auto& enabled : s_enabled)
        enabled = true;
    if (IsDebug()) {
        const std::filesystem::path file = Files::DataFolder() / LogFile;
        std::error_code error; // the first run has neither a folder nor a file to keep
        std::filesystem::create_directories(Files::DataFolder(), error);
        // Must come before the file is opened, or the new one would be moved away. If it fails,
        // new lines are appended to whatever the old file holds.
        std::filesystem::rename(file, Files::DataFolder() / PreviousLogFile, error);
        const std::lock_guard lock(s_fileMutex);
        s_file = std::ofstream(file, std::ios::app);
    }
    if (!Resources::Has("DebuggerSettings/DebuggerSettings"))
        return;
    DebuggerSettings settings;
    ReadRecord(Resources::Read("DebuggerSettings/DebuggerSettings").value_or("{}"), settings);
    for (const DebuggerSetting& setting : settings.m_debuggerSettings)
        SetLoggingEnabled(setting.m_isEnabled, setting.m_debugSystem);
}

void Debugger::CloseFileStream()
{
    const std::lock_guard lock(s_fileMutex);
    s_file.close();
}

void Debugger::Log(std::string_view text, int system, Colour, const void*)
{
    Write(text, system, MESSAGE);
}
void Debugger::Warning(std::string_view text, int system, const void*)
{
    Write(text, system, WARNING);
}
void Debugger::Error(std::string_view text, const void*)
{
    Write(text, DefaultSystem, ERROR);
}

void Debugger::Exception(const std::exception& exception, const void*)
{
    Error(exception.what() + ("\nStacktrace:\n" + StackTrace()));
    if (CrashReport* const report = s_crashReport)
        report->LogException(exception);
}

void Debugger::LeaveTrail(const std::string& line)
{
    // The pointer is read once, so a SetCrashReport on another thread cannot make it null between
    // test and call. The report is not owned here and must outlive such calls.
    if (CrashReport* const report = s_crashReport)
        report->LogMessage(line);
}

void Debugger::Assert(bool condition, std::string_view message)
{
    if (!condition && IsDebug())
        Error(message);
}

bool Debugger::IsLoggingEnabled(int system)
{
    return IsDebug() && (system == DefaultSystem || IsEnabled(system));
}

void Debugger::SetLoggingEnabled(bool enabled, int system)
{
    if (IsDebug() && IsArea(system))
        s_enabled[static_cast<std::size_t>(system)] = enabled;
}

void Debugger::EnableAllSystems(bool enabled)
{
    for (int system = 0; IsArea(system); ++system)
        SetLoggingEnabled(enabled, system);
}

void Debugger::SetLoggingLevel(int mask)
{
    // Only the file heeds the mask: WARNING | ERROR, which is 272, keeps messages out of there but
    // not off the console.
    if (IsDebug())
        s_level = mask;
}

void Debugger::IgnoreStackTrace(const std::string& stackTrace)
{
    const std::lock_guard lock(s_ignoreMutex);
    s_ignoreDebug.insert(stackTrace);
}
