#pragma once

#include <string>
#include <string_view>

// How small and how large the publisher's settings may be, from resources/Configs/SettingLimits.json: by document and
// name, wherever in it the name stands. What isn't there may be any number. A typing mistake must not make a game that
// nobody can play.
struct SettingLimits {
    // The same document, with each number that is out of its limits bent to the nearest that isn't. The log says so
    // once.
    static std::string Bend(const std::string& document, std::string_view json);
};
