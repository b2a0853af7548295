#pragma once

#include <string>

// Which of the two teachers the player is, and which one was chosen first.
struct SelectedCharacter {
    static constexpr const char* MALE = "male";
    static constexpr const char* FEMALE = "female";

    static bool HasSelectedChar() { return !GetSelectedCharString().empty(); }
    static std::string GetSelectedCharString();
    static std::string GetInitialSelectedCharString();
    static bool IsMale() { return GetSelectedCharString() == MALE; }
};
