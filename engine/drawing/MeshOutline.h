#pragma once

#include "engine/drawing/Shape.h"
#include "engine/scene/SceneObject.h"

#include <span>
#include <vector>

// A line around a thing or a figure, with all shapes below it, that says: this one.
//
//     { "type": "MeshOutline", "m_outlineColor": "#FFC531", "m_outlineWidth": 5 }
class MeshOutline : public Component {
public:
    // What of it is drawn.
    enum class Mode {
        OutlineAll, // the line, also through what stands before it
        OutlineVisible, // where nothing stands before it
        OutlineHidden, // only where something does
        OutlineAndSilhouette, // the whole line, and what is hidden of the thing is filled
        SilhouetteOnly, // what is hidden of it is filled
    };

    static std::span<const MeshOutline* const> Active() { return s_active; }
    // The one that a shape is in, or null.
    static const MeshOutline* Around(const Shape& shape)
    {
        for (const MeshOutline* const outline : s_active)
            if (shape.Owner() == outline->Owner() || shape.Owner()->IsBelow(*outline->Owner()))
                return outline;
        return nullptr;
    }

    Mode OutlineMode() const { return m_outlineMode; }
    void SetOutlineMode(Mode mode) { m_outlineMode = mode; }
    const Colour& OutlineColor() const { return m_outlineColor; }
    void SetOutlineColor(const Colour& colour) { m_outlineColor = colour; }
    float OutlineWidth() const { return m_outlineWidth; } // in units of the interface
    void SetOutlineWidth(float width) { m_outlineWidth = width; }

    // Whether the line goes out from the triangles themselves, not from the normals that smooth their light.
    bool RecalculatesNormals() const { return m_recalculateNormals; }

    void OnEnabled() override { s_active.push_back(this); }
    void OnDisabled() override { std::erase(s_active, this); }

private:
    static inline std::vector<const MeshOutline*> s_active;

    Mode m_outlineMode = Mode::OutlineAll;
    Colour m_outlineColor;
    float m_outlineWidth = 2;
    bool m_recalculateNormals = false;

    BOOST_DESCRIBE_NESTED_ENUM(Mode, OutlineAll, OutlineVisible, OutlineHidden, OutlineAndSilhouette, SilhouetteOnly)
    BOOST_DESCRIBE_CLASS(MeshOutline, (Component), (), (),
                         (m_outlineMode, m_outlineColor, m_outlineWidth, m_recalculateNormals))
};
