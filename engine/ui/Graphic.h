#pragma once

#include "engine/core/Colour.h"
#include "engine/ui/Rect.h"

// Something to see in a rectangle of the interface; an object shows one.
class Graphic : public Component {
public:
    const Colour& Tint() const { return m_colour; }
    void SetTint(const Colour& colour) { m_colour = colour; }

    // If not, fingers reach what lies behind.
    bool CatchesFingers() const { return m_catchesFingers; }
    void SetCatchesFingers(bool catches) { m_catchesFingers = catches; }

    void OnEnabled() override { Rect::Need(*Owner()).m_graphic = this; }
    void OnDisabled() override { Rect::Need(*Owner()).m_graphic = nullptr; }

protected:
    Colour m_colour;
    bool m_catchesFingers = true;

    BOOST_DESCRIBE_CLASS(Graphic, (Component), (), (m_colour, m_catchesFingers), ())
};
