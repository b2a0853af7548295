#pragma once

#include "engine/core/Colour.h"
#include "engine/ui/Rect.h"

class FlatPainter;

// Something to see in a rectangle of the interface. An object shows one; what belongs to it stands on objects below.
class Graphic : public Component {
public:
    const Colour& Tint() const { return m_colour; }
    void SetTint(const Colour& colour) { m_colour = colour; }

    // If not, fingers reach what lies behind.
    bool CatchesFingers() const { return m_catchesFingers; }
    void SetCatchesFingers(bool catches) { m_catchesFingers = catches; }

    // In the space of the rectangle, whose origin is its pivot.
    virtual void Paint(FlatPainter& painter, const Rect& rect) = 0;

    void OnEnabled() override { Rect::Need(*Owner()).m_graphic = this; }
    void OnDisabled() override { Rect::Need(*Owner()).m_graphic = nullptr; }

protected:
    explicit Graphic(const Colour& colour = {}, bool catchesFingers = true)
        : m_colour(colour)
        , m_catchesFingers(catchesFingers)
    {
    }

private:
    Colour m_colour;
    bool m_catchesFingers;

    BOOST_DESCRIBE_CLASS(Graphic, (Component), (), (), (m_colour, m_catchesFingers))
};
