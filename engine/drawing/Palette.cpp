#include "engine/drawing/Palette.h"

#include <algorithm>

const Colour* Palette::Find(const std::string& name) const
{
    const auto found = std::ranges::find(m_colours, name, &Entry::name);
    return found == m_colours.end() ? nullptr : &found->colour;
}

void Palette::Set(const std::string& name, const Colour& colour)
{
    const auto found = std::ranges::find(m_colours, name, &Entry::name);
    if (found == m_colours.end())
        m_colours.push_back({name, colour});
    else
        found->colour = colour;
    ++m_version;
}
