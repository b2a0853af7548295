#pragma once

#include "settings/PlayableSettings.h"

#include <boost/algorithm/string/predicate.hpp>
#include <boost/describe/enum_to_string.hpp>
#include <boost/describe/enumerators.hpp>
#include <boost/mp11/algorithm.hpp>

#include <optional>
#include <string>
#include <string_view>

// Kinds of class, lessons and difficulties stand by name in settings and saved games.
template <class Enum> std::string NameOf(Enum value)
{
    return boost::describe::enum_to_string(value, "");
}

// None if no value has this name, in capital letters or others.
template <class Enum> std::optional<Enum> FromName(std::string_view name)
{
    std::optional<Enum> found;
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<Enum>>([&](const auto& value) {
        if (!found && boost::algorithm::iequals(name, value.name))
            found = value.value;
    });
    return found;
}

// The same for the publisher's settings, which may be misspelt, or for a newer version of the game.
template <class Enum> std::optional<Enum> FromSettings(std::string_view name)
{
    const auto known = FromName<Enum>(name);
    if (!known)
        WarnOnce("The settings name '" + std::string(name) + "', which this version doesn't know");
    return known;
}
