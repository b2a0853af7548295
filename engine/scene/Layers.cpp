/*
 * Gives each layer name a lasting number, its index in one list that starts with "Default" and
 * only grows.
 */
#include "engine/scene/Layers.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

namespace {

std::vector<std::string>& Names()
{
    static std::vector<std::string> names{"Default"};
    return names;
}

} // namespace

int Layers::Number(std::string_view name)
{
    auto& names = Names();
    const auto found = std::ranges::find(names, name);
    if (found != names.end())
        return static_cast<int>(found - names.begin());
    // Mask shifts a single bit by this number, so 31 is the highest that fits.
    if (names.size() == 32)
        throw std::length_error("there are too many layers for \"" + std::string(name) + "\"");
    names.emplace_back(name);
    return static_cast<int>(names.size() - 1);
}

const std::string& Layers::Name(int number)
{
    // A negative number turns huge in the cast, and at() throws.
    return Names().at(static_cast<std::size_t>(number));
}
