#pragma once

#include "boot/Debugger.h"
#include "engine/fields/Values.h"

#include <array>
#include <vector>

#define LOG_SYSTEM_CHOICE(name) fields::EnumName{#name, SharedSystems::name},
template <> inline constexpr auto fields::Choices<SharedSystems::Systems> = std::array{LOG_SYSTEMS(LOG_SYSTEM_CHOICE)};
#undef LOG_SYSTEM_CHOICE

// Whether the log lines of one area are shown. Content names the area, the player's data holds its number.
struct DebuggerSetting {
    SharedSystems::Systems m_debugSystem = SharedSystems::COUNT; // none
    bool m_isEnabled = false;

    std::string SystemName() const
    {
        return std::string(
            m_debugSystem < SharedSystems::COUNT ? fields::Choices<SharedSystems::Systems>[m_debugSystem].name : "");
    }
    DebuggerSetting Clone() const { return *this; }
};
BOOST_DESCRIBE_STRUCT(DebuggerSetting, (), (m_debugSystem, m_isEnabled))

// What the log shows: resources/DebuggerSettings/DebuggerSettings.json. Areas that it doesn't name are on.
struct DebuggerSettings {
    std::vector<DebuggerSetting> m_debuggerSettings;
    bool m_debugConsoleEnabled = true;

    void SetAllEnabled(bool enabled)
    {
        for (DebuggerSetting& setting : m_debuggerSettings)
            setting.m_isEnabled = enabled;
    }
};
BOOST_DESCRIBE_STRUCT(DebuggerSettings, (), (m_debuggerSettings, m_debugConsoleEnabled))
