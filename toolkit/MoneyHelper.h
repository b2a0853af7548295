#pragma once

#include <string>
#include <string_view>

// Money as the player reads it: "$1,234".
struct MoneyHelper {
    static std::string Format(double amount); // as his language does
    // The pattern says how a number looks in a language, and what stands around it: "#,##0", "#.##0 $", "0.0".
    static std::string Format(double amount, std::string_view pattern);
};

// What the player is paid for, in the bank's books.
struct MoneyConst {
    static constexpr const char* MARKING_MINI_GAME = "marking_mini_game";
};
