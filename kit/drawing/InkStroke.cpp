#include "kit/drawing/InkStroke.h"

#include "engine/ui/Scribble.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <algorithm>

// Ink runs smoothly through its points: where they are far apart it needs more of them to stay straight.
void InkStroke::Paint(FlatPainter& painter, const Rect&)
{
    constexpr float Apart = 5;
    static std::vector<glm::vec2> s_dense;
    s_dense.clear();
    for (std::size_t i = 0; i + 1 < points.size(); ++i) {
        const int steps = 1 + static_cast<int>(std::min(glm::distance(points[i], points[i + 1]) / Apart, 200.0f));
        for (int step = 0; step < steps; ++step)
            s_dense.push_back(glm::mix(points[i], points[i + 1], static_cast<float>(step) / static_cast<float>(steps)));
    }
    if (!points.empty())
        s_dense.push_back(points.back());
    Scribble::PaintInk(painter, s_dense, m_width, Tint());
}
