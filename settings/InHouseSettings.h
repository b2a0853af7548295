#pragma once

#include "settings/GameSettings.h"

#include <span>
#include <string>
#include <string_view>

// The publisher's own settings server keeps all about a game in one document, under names of its own:
//
//     const GameSettings settings = InHouseSettings::GetGameSettings(document);
//
// A game translates its part with a list of names like the one here.
struct InHouseSettings {
    struct Name {
        std::string_view theirs, ours; // "adSettings.playerAdScore"; a "*" is each entry of what stands there
    };

    static GameSettings GetGameSettings(std::string_view document); // throws ReadError
    static std::string Translate(std::string_view document, std::span<const Name> names);
};
