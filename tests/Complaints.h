#pragma once

#include "engine/core/Log.h"

#include <string>
#include <vector>

// Collects the warnings and errors of a test and keeps them off the console.
class Complaints : public std::vector<std::string> {
public:
    Complaints()
    {
        m_listener = Log::AddListener([this](LogKind kind, std::string_view text) {
            if (kind == LogKind::Message)
                return;
            constexpr std::string_view Dressing = "\nERROR :: "; // what the logger puts before an error
            emplace_back(text.starts_with(Dressing) ? text.substr(Dressing.size()) : text);
        });
        Log::SetConsole(false);
    }
    ~Complaints()
    {
        Log::SetConsole(true);
        Log::RemoveListener(m_listener);
    }
    Complaints(const Complaints&) = delete;
    Complaints& operator=(const Complaints&) = delete;

private:
    int m_listener;
};
