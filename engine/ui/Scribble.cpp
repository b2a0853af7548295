/*
 * Collects the path of one finger at a time as a line and strokes it with a brush of changing
 * width. OnPointerDown starts a line, OnFrame adds the finger's path to it and dries the others,
 * and Paint draws the cleared lines beneath the current ones. While m_finger is set, its line has
 * to stay the last in m_lines.
 */
#include "engine/ui/Scribble.h"

#include "engine/drawing/FlatPainter.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerEvent.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <algorithm>
#include <utility>

namespace {

constexpr float Apart = 4; // two points of a line, at the least
constexpr float SecondsToDry = 0.8f;
constexpr float SecondsToFade = 0.16f;

// How a brush goes through the points: x, y and the width there.
void Brush(std::span<const glm::vec2> points, float width, std::vector<glm::vec3>& brush)
{
    float length = 0;
    for (std::size_t i = 1; i < points.size(); ++i)
        length += glm::distance(points[i - 1], points[i]);
    // Neither end takes more than half of the line: with width 12 and length 40, both take 20
    // instead of 36 and 72.
    const float begins = std::min(width * 3, length / 2), ends = std::min(width * 6, length / 2);

    brush.clear();
    float way = 0;
    for (std::size_t i = 0; i < points.size(); ++i) {
        constexpr std::size_t Near = 2;
        // Directions are taken over two points each way, held at the ends of the line, so that one
        // shaky point makes no bend.
        const glm::vec2 from = points[i - std::min(i, Near)], here = points[i];
        const glm::vec2 to = points[std::min(i + Near, points.size() - 1)];
        way += i > 0 ? glm::distance(points[i - 1], here) : 0;
        float share = 1;
        // A single point has no length and keeps the full width; smoothstep between two equal
        // edges would divide by zero.
        if (length > 0) {
            share = glm::mix(0.5f, 1.0f, glm::smoothstep(0.0f, begins, way))
                * glm::mix(0.33f, 1.0f, glm::smoothstep(0.0f, ends, length - way));
            // At the first point from is here, at the last to is here, and neither gap can be
            // normalised. The factor is 1 straight on, 1.15 in a right angle and 1.3 where the
            // line turns back.
            if (from != here && to != here) // fatter in a bend
                share *= 1.15f - 0.15f * glm::dot(glm::normalize(here - from), glm::normalize(to - here));
        }
        brush.emplace_back(here, width * share);
    }
}

} // namespace

void Scribble::SetCanDraw(bool canDraw)
{
    m_canDraw = canDraw;
    if (!canDraw)
        m_finger = Nobody;
}

void Scribble::Clear()
{
    if (IsEmpty()) // or what fades would be gone at once
        return;
    // Lines that are still fading from an earlier Clear are replaced. The colour is kept apart
    // because OnFrame lowers its alpha.
    m_cleared = std::exchange(m_lines, {});
    m_clearedColour = Tint();
}

void Scribble::OnEnabled()
{
    Graphic::OnEnabled();
    m_lines.clear();
    m_cleared.clear();
    m_finger = Nobody;
}

void Scribble::OnPointerDown(PointerEvent& event)
{
    if (!m_canDraw || m_finger != Nobody)
        return;
    m_finger = event.finger;
    m_lines.emplace_back();
}

void Scribble::OnFrame()
{
    m_clearedColour.a -= Time::Delta() / SecondsToFade;
    if (m_clearedColour.a <= 0)
        m_cleared.clear();
    // The line under the finger stays wet until it is let go.
    for (Line& line : m_lines)
        if (m_finger == Nobody || &line != &m_lines.back())
            line.wet = std::max(0.0f, line.wet - Time::Delta() / SecondsToDry);
    const Touch* const touch = Input::Find(m_finger);
    // Clear may have emptied m_lines in the middle of a line. Then there is no last line to add
    // to, and the finger draws again only after a new press.
    if (!touch || m_lines.empty()) {
        m_finger = Nobody;
        return;
    }
    auto& points = m_lines.back().points;
    for (const glm::vec2 position : touch->path) {
        const glm::vec2 point = Canvas::ToLocal(*Rect::Of(Owner()), position);
        if (points.empty() || glm::distance(points.back(), point) >= Apart)
            points.push_back(point);
    }
    // Checked after the path was taken, so that the last stretch before the release still belongs
    // to the line.
    if (!touch->IsDown())
        m_finger = Nobody;
}

void Scribble::Paint(FlatPainter& painter, const Rect& rect)
{
    const FlatPainter::Scope inside(painter);
    painter.Clip(rect.Min(), rect.Max());
    for (const Line& line : m_cleared)
        PaintInk(painter, line.points, m_width, m_clearedColour);
    for (const Line& line : m_lines)
        PaintInk(painter, line.points, m_width, Tint(), line.wet);
}

void Scribble::PaintInk(FlatPainter& painter, std::span<const glm::vec2> points, float width, const Colour& colour,
                        float wet)
{
    static std::vector<glm::vec3> s_brush;
    if (points.empty())
        return;
    Brush(points, width, s_brush);
    painter.Stroke(s_brush, colour);
    if (wet == 0)
        return;
    // The same brush again, moved and narrowed: where it is 10 wide, the shine lies 1.4 to the
    // left and 1.8 up, and is 2.2 wide.
    for (glm::vec3& point : s_brush) // the light from the upper left
        point = {point.x - point.z * 0.14f, point.y + point.z * 0.18f, point.z * 0.22f};
    painter.Stroke(s_brush, Colour(1, 1, 1, 0.45f * wet));
}
