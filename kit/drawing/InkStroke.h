#pragma once

#include "engine/ui/Graphic.h"

#include <vector>

// One line of a drawing, in ink. Its points are those of its own rectangle's space.
class InkStroke : public Graphic {
public:
    InkStroke()
        : Graphic(Colour(0, 0, 0), false)
    {
    }

    std::vector<glm::vec2> points;

    void Paint(FlatPainter& painter, const Rect& rect) override;

private:
    float m_width = 10;

    BOOST_DESCRIBE_CLASS(InkStroke, (Graphic), (), (), (m_width))
};
