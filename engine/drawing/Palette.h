#pragma once

#include "engine/core/Colour.h"
#include "engine/scene/Component.h"

#include <map>
#include <string>

// The colours of a figure by name: "skin", "hair", "top". Shapes on its object and below use them, so that one body
// serves a whole class. Setting one shows at once.
//
//     { "type": "Palette", "m_colours": { "skin": "#8D5A3C", "top": "#FFC531" } }
class Palette : public Component {
public:
    const Colour* Find(const std::string& name) const;
    void Set(const std::string& name, const Colour& colour);

    // Grows with every change.
    int Version() const { return m_version; }
    void OnFieldsChanged() override { ++m_version; }

private:
    std::map<std::string, Colour> m_colours;
    int m_version = 0;

    BOOST_DESCRIBE_CLASS(Palette, (Component), (), (), (m_colours))
};
