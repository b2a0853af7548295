#pragma once

#include "engine/ui/Graphic.h"

// A soft shape to put things on: a card, or with a lip below and light from above the face of a button. The rectangle
// is that of the face; lip and shadow hang out below.
class Panel : public Graphic {
public:
    // How far the face is pressed down onto the lip, and how much of its colour is lost, both up to 1.
    void SetState(float depth, float paleness);

    void Paint(FlatPainter& painter, const Rect& rect) override;

private:
    float m_corner = 34;
    float m_lip = 0;
    float m_light = 0; // how much white there is at the upper end
    float m_shadowDrop = 6; // below the lip
    float m_shadowBlur = 10;
    float m_shadowOpacity = 0.28f;

    float m_depth = 0, m_paleness = 0;

    BOOST_DESCRIBE_CLASS(Panel, (Graphic), (), (),
                         (m_corner, m_lip, m_light, m_shadowDrop, m_shadowBlur, m_shadowOpacity))
};
