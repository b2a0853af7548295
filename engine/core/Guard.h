#pragma once

#include "engine/core/Log.h"

#include <exception>
#include <string>
#include <string_view>

// Runs a piece of game code such that an error in it ends only that piece: it is logged, and false comes back.
template <class Work> bool Guard(std::string_view what, Work&& work)
{
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        Log::Write(LogKind::Exception, "in " + std::string(what) + ": " + error.what());
    } catch (...) {
        Log::Write(LogKind::Exception, "in " + std::string(what) + ": an unknown error");
    }
    return false;
}
