#pragma once

#include "boot/Debugger.h"

#include <initializer_list>
#include <string>

inline void LogXPromo(const std::string& text)
{
    Debugger::Log(text, SharedSystems::XPROMO);
}

// Whoever reads these logs knows each step of an ad by a name. Where one place does the work of several, it speaks for
// all of them: "[CampaignManager] Disposing".
inline void LogXPromo(std::initializer_list<const char*> steps, const std::string& text)
{
    for (const char* const step : steps)
        LogXPromo("[" + std::string(step) + "] " + text);
}
