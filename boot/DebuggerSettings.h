#pragma once

#include "boot/Debugger.h"
#include "engine/fields/Values.h"

#include <array>
#include <vector>

// Whether the log lines of one area are shown. Content names the area, the player's data holds its number.
struct DebuggerSetting {
    SharedSystems::Systems m_debugSystem = SharedSystems::COUNT; // none
    bool m_isEnabled = false;
};
BOOST_DESCRIBE_STRUCT(DebuggerSetting, (), (m_debugSystem, m_isEnabled))

#define LOG_SYSTEM_CHOICE(name) fields::EnumName{#name, SharedSystems::name},
template <> inline constexpr auto fields::Choices<SharedSystems::Systems> = std::array{LOG_SYSTEMS(LOG_SYSTEM_CHOICE)};
#undef LOG_SYSTEM_CHOICE

// What the log shows: resources/DebuggerSettings/DebuggerSettings.json. Areas that it doesn't name are on.
struct DebuggerSettings {
    std::vector<DebuggerSetting> m_debuggerSettings;
    bool m_debugConsoleEnabled = true;
};
BOOST_DESCRIBE_STRUCT(DebuggerSettings, (), (m_debuggerSettings, m_debugConsoleEnabled))
