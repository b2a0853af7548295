/*
 * Logs each distinct text as a warning only once per run.
 */
#include "settings/PlayableSettings.h"

#include "boot/Debugger.h"

#include <set>

void WarnOnce(const std::string& text)
{
    static std::set<std::string> s_told;
    if (s_told.insert(text).second)
        Debugger::Warning(text);
}
