#include "engine/fields/ComponentTypes.h"

#include <boost/core/demangle.hpp>

#include <map>

namespace {

std::map<std::string, const ComponentType*, std::less<>>& Types()
{
    static std::map<std::string, const ComponentType*, std::less<>> types;
    return types;
}

} // namespace

void fields::ListComponent(ComponentType& type, const std::type_info& info)
{
    std::string name = boost::core::demangle(info.name());
    if (const auto space = name.rfind("::"); space != name.npos)
        name.erase(0, space + 2);
    type.name = Types().insert_or_assign(std::move(name), &type).first->first;
}

const ComponentType* FindComponentType(std::string_view name)
{
    const auto found = Types().find(name);
    return found == Types().end() ? nullptr : found->second;
}
