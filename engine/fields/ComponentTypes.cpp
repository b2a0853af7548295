/*
 * Maps names of component classes to their types, in one table for the whole program that
 * ListComponent fills and FindComponentType searches.
 */
#include "engine/fields/ComponentTypes.h"

#include "engine/core/Log.h"

#include <map>
#include <utility>

namespace {

// The keys are views, so the name of a type must outlive the table.
std::map<std::string_view, const ComponentType*>& Types()
{
    static std::map<std::string_view, const ComponentType*> types;
    return types;
}

} // namespace

void fields::ListComponent(const ComponentType& type)
{
    // The later type takes the place even when the clash is logged; listing the same one twice is
    // silent.
    if (const ComponentType* const other = std::exchange(Types()[type.name], &type); other && other != &type)
        Log::Error("two component classes are called " + std::string(type.name));
}

const ComponentType* FindComponentType(std::string_view name)
{
    const auto found = Types().find(name);
    return found == Types().end() ? nullptr : found->second;
}
