/*
 * Looks colours up by name; each Set raises the version, even if the colour stays the same.
 */
#include "engine/drawing/Palette.h"

const Colour* Palette::Find(const std::string& name) const
{
    const auto found = m_colours.find(name);
    return found == m_colours.end() ? nullptr : &found->second;
}

void Palette::Set(const std::string& name, const Colour& colour)
{
    m_colours[name] = colour;
    ++m_version;
}
