/*
 * Draws a line by turning a list of points into one tube, whose radius follows a width curve.
 * SetPoints and SetLook store their input and lead to Build, which replaces the whole shape, while
 * AddLine makes such lines for drawers.
 */
#include "toolkit/extras/movement/LineRenderer.h"

#include <utility>

void LineRenderer::SetPoints(std::vector<glm::vec3> points)
{
    if (points != std::exchange(m_points, points))
        Build();
}

void LineRenderer::SetLook(const std::string& colour, const Curve& width)
{
    if (!colour.empty())
        m_colour = colour;
    m_widthCurve = width;
    Build();
}

void LineRenderer::Build()
{
    if (!m_shape)
        m_shape = Owner()->Add<Shape>();
    if (m_points.size() < 2)
        return m_shape->SetPieces({});
    ShapePiece tube{.kind = ShapeKind::Tube, .colour = m_colour};
    // At least two points are left here, so the division is by 1 or more: three points get the
    // shares 0, 0.5 and 1.
    for (std::size_t i = 0; i < m_points.size(); ++i) {
        const float share = static_cast<float>(i) / static_cast<float>(m_points.size() - 1);
        tube.points.emplace_back(m_points[i], m_width / 2 * (m_widthCurve.points.empty() ? 1 : m_widthCurve.At(share)));
    }
    m_shape->SetPieces({std::move(tube)});
}

LineRenderer* LineDrawer::AddLine() const
{
    if (const Template* const line = m_lineRenderPrefab.Get())
        return line->Instantiate<LineRenderer>(Owner());
    auto* const line = SceneObject::Create("LineRender", Owner())->Add<LineRenderer>();
    line->SetLook(m_lineMat, m_lineCurve);
    return line;
}
