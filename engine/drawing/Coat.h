#pragma once

#include "engine/core/Colour.h"
#include "engine/scene/Component.h"

#include <boost/describe/enum.hpp>

// What a surface is made of, whatever colours were on it.
struct Material {
    // Lit as any other thing; showing its colour as it is; or clear in the middle and bright at its edges.
    enum class Kind { Lit, Shining, Glass };

    Colour colour;
    Kind kind = Kind::Lit;
    float gloss = 0.1f;

    friend bool operator==(const Material&, const Material&) = default;

    BOOST_DESCRIBE_NESTED_ENUM(Kind, Lit, Shining, Glass)
    BOOST_DESCRIBE_CLASS(Material, (), (colour, kind, gloss), (), ())
};

// Covers a figure or a thing with one material: as an x-ray sees it, of gold, of ice. All shapes on its object and
// below wear it while it is switched on, and have their own colours back afterwards. The nearest one above a shape
// counts.
//
//     { "type": "Coat", "m_material": { "colour": "#8FD8FF", "kind": "Glass" } }
class Coat : public Component {
public:
    const Material& GetMaterial() const { return m_material; }
    void SetMaterial(const Material& material)
    {
        m_material = material;
        ++m_version;
    }

    // Grows with every change.
    int Version() const { return m_version; }
    void OnEnabled() override { ++m_version; }
    void OnDisabled() override { ++m_version; }
    void OnFieldsChanged() override { ++m_version; }

private:
    Material m_material;
    int m_version = 0;

    BOOST_DESCRIBE_CLASS(Coat, (Component), (), (), (m_material))
};
