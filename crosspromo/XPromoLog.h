#pragma once

#include "boot/Debugger.h"

#include <string>

inline void LogXPromo(const std::string& text)
{
    Debugger::Log(text, SharedSystems::XPROMO);
}
