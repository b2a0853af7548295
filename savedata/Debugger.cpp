/*
 * Passes messages on to the engine's log; only plain ones are filtered, by a switch for each area.
 */
#include "savedata/Debugger.h"

#include "engine/core/Log.h"

#include <atomic>

namespace {

// Indexed directly by area number, which must lie between 0 and SOCIAL_PLATFORMS. Static storage
// starts each switch off.
std::atomic<bool> s_enabled[SharedSystems::SOCIAL_PLATFORMS + 1];

} // namespace

void Debugger::Log(std::string_view text, int system)
{
    if (s_enabled[system])
        ::Log::Message(text);
}

void Debugger::Warning(std::string_view text, int)
{
    ::Log::Warning(text);
}

void Debugger::Error(std::string_view text)
{
    ::Log::Error(text);
}

void Debugger::Exception(const std::exception& exception)
{
    ::Log::Write(LogKind::Exception, exception.what());
}

void Debugger::Assert(bool condition, std::string_view message)
{
    if (!condition)
        Error(message);
}

void Debugger::SetLoggingEnabled(bool enabled, int system)
{
    s_enabled[system] = enabled;
}
