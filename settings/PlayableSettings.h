#pragma once

#include <algorithm>
#include <sstream>
#include <string>

// What the publisher's settings or the content want, and nobody could play, is bent to the nearest that somebody can:
// here where only the code knows what that is, by SettingLimits everywhere else.

// The log says it once, however many days it is true.
void WarnOnce(const std::string& text);

template <class Number> Number NearestPlayable(const char* setting, Number wanted, Number least, Number most)
{
    const Number playable = std::clamp(wanted, least, most);
    if (playable != wanted) {
        std::ostringstream told;
        told << setting << " is " << wanted << ", and " << playable << " is played.";
        WarnOnce(told.str());
    }
    return playable;
}
