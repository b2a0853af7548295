#pragma once

#include "engine/core/Log.h"

#include <string_view>

// Logs the error that is being caught. A Component is told with its place, and hears of it: see Component.h.
void TellOfError(std::string_view where);

// Runs a piece of game code such that an error in it ends only that piece: it is logged, and false comes back.
template <class Where, class Work> bool Guard(Where&& where, Work&& work)
{
    try {
        work();
        return true;
    } catch (...) {
        TellOfError(where);
    }
    return false;
}
