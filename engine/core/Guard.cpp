#include "engine/core/Guard.h"

#include <exception>

void TellOfError(std::string_view where)
{
    std::string what = "an unknown error";
    try {
        throw;
    } catch (const std::exception& error) {
        what = error.what();
    } catch (...) {
    }
    Log::Write(LogKind::Exception, "in " + std::string(where) + ": " + what);
}
