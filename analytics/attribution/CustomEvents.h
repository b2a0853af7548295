#pragma once

#include "settings/GameSettings.h"

#include <functional>
#include <string>
#include <vector>

// What services are told that bring the game its players: the publisher's settings name the events, and the numbers
// that count for those with a "{0}" in their name.
struct CustomEvents {
    using List = std::vector<QXGameSettings::CustomEvent>;

    // One that is turned off, if the settings don't know it.
    static QXGameSettings::CustomEvent Find(const List& events, const std::string& name);
    static std::string FillIn(std::string name, const std::string& number);

    // Sums in cents are told once for each install. Calls for each that is newly reached, after it is remembered.
    static void ForEachNewSum(const std::vector<int>& sums, double cents, int lastTold, void (*remember)(const int&),
                              const std::function<void(int)>& tell);
};
