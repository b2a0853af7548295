/*
 * Turns the error being caught into a log line that says where it came from. A bare throw brings
 * the error back to sort it by type, so TellOfError may run only while one is being caught;
 * otherwise the program ends. For a component, the line is written first, and then OnFailed is
 * called if the component is still alive.
 */
#include "engine/scene/Guard.h"

#include "engine/fields/ValueType.h"
#include "engine/scene/World.h"

#include <exception>
#include <string>
#include <utility>

namespace {

std::string PlaceOf(const Component& component)
{
    return std::string(component.Type().name) + " of " + component.Owner()->Path();
}

// Empty if the field isn't one of the component's.
std::string PlaceOf(Component& component, const void* place)
{
    if (component.Type().record)
        for (const Field& field : component.Type().record().fields)
            if (field.of(&component) == place)
                return PlaceOf(component) + ", " + std::string(field.name);
    return {};
}

// The same wherever it is in the world.
std::string PlaceOf(const MissingError& error)
{
    std::string place;
    const auto look = [&](Component& component) {
        if (place.empty())
            place = PlaceOf(component, error.field);
    };
    for (const SceneObject* root : World::Get().Roots())
        root->ForEachInChildren<Component>(true, look);
    return place;
}

} // namespace

void TellOfError(std::string_view where)
{
    std::string place(where), what = "an unknown error";
    try {
        throw;
    } catch (const MissingError& error) {
        what = error.what();
        // If no component below the roots has the field, the caller's text stays.
        if (std::string found = PlaceOf(error); !found.empty())
            place = std::move(found);
    } catch (const std::exception& error) {
        what = error.what();
    } catch (...) {
    }
    Log::Write(LogKind::Exception, "in " + place + ": " + what);
}

void TellOfError(Component& where)
{
    std::string place = PlaceOf(where);
    try {
        throw;
    } catch (const MissingError& error) {
        if (std::string ofField = PlaceOf(where, error.field); !ofField.empty()) // it may be on its way out
            place = std::move(ofField);
    } catch (...) {
    }
    TellOfError(place);
    // Guard gets the text here and not the component, so an error inside OnFailed is logged
    // without calling OnFailed again.
    if (where.IsAlive())
        Guard(place, [&] { where.OnFailed(); });
}
