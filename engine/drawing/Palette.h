#pragma once

#include "engine/core/Colour.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

// The colours of a figure by name: "skin", "hair", "top". Shapes on its object and below use them, so that one body
// serves a whole class. Setting one shows at once.
class Palette : public Component {
public:
    struct Entry {
        std::string name;
        Colour colour;

        BOOST_DESCRIBE_CLASS(Entry, (), (name, colour), (), ())
    };

    const Colour* Find(const std::string& name) const;
    void Set(const std::string& name, const Colour& colour);

    // Grows with every change.
    int Version() const { return m_version; }
    void OnFieldsChanged() override { ++m_version; }

private:
    std::vector<Entry> m_colours;
    int m_version = 0;

    BOOST_DESCRIBE_CLASS(Palette, (Component), (), (), (m_colours))
};
