/*
 * Logs the exception now being handled, with its place.
 */
#include "engine/core/Guard.h"

#include "engine/core/Ref.h"

#include <exception>
#include <string>
#include <utility>

void TellOfError(std::string_view where)
{
    std::string place(where), what = "an unknown error";
    try {
        // Throws the current exception again to learn its type; outside a catch block this would
        // end the program.
        throw;
    } catch (const MissingError& error) {
        what = error.what();
        if (std::string found = PlaceOf(error); !found.empty())
            place = std::move(found);
    } catch (const std::exception& error) {
        what = error.what();
    } catch (...) {
    }
    Log::Write(LogKind::Exception, "in " + place + ": " + what);
}
