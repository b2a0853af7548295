#pragma once

#include "engine/ui/Graphic.h"

#include <span>
#include <vector>

// Ink that a finger leaves on this rectangle, from the moment of the press: thin where a line begins, fat where it
// turns, and running out. Of a line that goes on outside, only what lies on the rectangle is seen. It shines until it
// is dry, and fades when it is cleared. Whenever it is switched on, it is blank again.
//
// Whoever wants to know what was drawn finds all points in the PointerEvent of the release.
class Scribble : public Graphic {
public:
    // If not, fingers draw nothing, and a line that is being drawn ends.
    void SetCanDraw(bool canDraw);
    void Clear();
    bool IsEmpty() const { return m_lines.empty(); }

    void Paint(FlatPainter& painter, const Rect& rect) override;
    // A line as ink leaves it; wet 1 shines, 0 is dry.
    static void PaintInk(FlatPainter& painter, std::span<const glm::vec2> points, float width, const Colour& colour,
                         float wet = 0);

    void OnEnabled() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnFrame() override;

private:
    struct Line {
        std::vector<glm::vec2> points; // in the space of the rectangle
        float wet = 1;
    };

    static constexpr int Nobody = -1;

    float m_width = 12; // of the brush
    bool m_canDraw = true;

    std::vector<Line> m_lines;
    std::vector<Line> m_cleared; // they fade
    Colour m_clearedColour;
    int m_finger = Nobody; // that draws the last line

    BOOST_DESCRIBE_CLASS(Scribble, (Graphic), (SetCanDraw, Clear), (), (m_width, m_canDraw))
};
