#pragma once

#include <boost/describe/class.hpp>
#include <glm/vec2.hpp>

#include <span>
#include <vector>

// What a hand has drawn on an answer, and how much that looks like a tick and like a cross.
//
//     mark.AddStroke(points);
//     if (mark.GetIncorrectConfidence() > 0.15f) ...
//
// The strokes are reduced to their corners and joined at their nearest ends. A tick is a path with both ends above a
// corner, a cross one that meets itself about the middle of two arms. Scribbles have such corners and meetings too,
// but far more ink than the arms of a mark need.
//
// Points are units of the reference screen, y up.
class DrawnMark {
public:
    using Stroke = std::vector<glm::vec2>;

    // From the press to the release. A tap adds nothing, and neither does endless scribbling.
    void AddStroke(std::span<const glm::vec2> points);
    void Clear();

    // The hand rests, and nothing has been recognised. More strokes may still complete what is there, such as the first
    // line of a cross; but from now on they also count without it, so that a mark can be drawn over a scribble. A whole
    // tick counts alone: it was drawn again, and doesn't cross out the first.
    void Rest() { m_restedAfter = m_strokes.size(); }

    // From 0 to 1: that it is a tick and no cross, and that it is a cross.
    float GetCorrectConfidence() const;
    float GetIncorrectConfidence() const;

private:
    struct Path {
        Stroke corners;
        float ink = 0; // how long all strokes are
        float widestGap = 0; // between the nearest ends of two strokes
        float touching = 0; // how much two lines are a cross that only touch
    };

    bool IsTickSinceRest() const;
    float Highest(float (DrawnMark::*score)(const Path&) const) const;
    Path Join(std::span<const Stroke> strokes) const;
    Stroke ProcessRawStroke(const Stroke& stroke) const;
    void ProcessStroke(Stroke corners, Path& path) const;
    float CheckForCorrectMark(const Path& path) const;
    float CheckForIncorrectMark(const Path& path) const;
    float TickWithoutCross(const Path& path) const;

    float m_distThreshold = 0.01f; // between two corners, as a share of the screen's width
    float m_angleThreshold = 55; // by how many degrees the path turns at a corner
    glm::vec2 m_correctMarkAngleThreshold{10, 110}; // how far a tick is open, in degrees

    std::vector<Stroke> m_strokes;
    std::size_t m_restedAfter = 0;

    BOOST_DESCRIBE_CLASS(DrawnMark, (), (), (), (m_distThreshold, m_angleThreshold, m_correctMarkAngleThreshold))
};
