#pragma once

#include "engine/core/Colour.h"

#include <glm/mat3x2.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

class FlatRenderer;
class LetterAtlas;
class TextLayout;
class Texture;
struct FlatCall;
struct FlatVertex;

// Draws what is flat: the interface, and everything painted on boards, papers and windows. Shapes are collected first,
// which needs no graphics card; Draw shows them all at once, later ones over earlier ones.
//
//     painter.Box({270, 212}, {300, 104}, 42, {Colour(0x64CB8A), Colour(0x3DBE6C)});
//     painter.Text(label, {270, 212});
//     painter.Draw({540, 960});
//
// x goes right and y up. One unit is about a pixel of what is drawn to, unless the place says otherwise; edges are
// smooth at any scale.
class FlatPainter {
public:
    // One colour, or two that run into each other from the top of a shape to its bottom.
    struct Paint {
        Colour top, bottom;

        Paint(const Colour& colour)
            : top(colour)
            , bottom(colour)
        {
        }
        Paint(const Colour& above, const Colour& below)
            : top(above)
            , bottom(below)
        {
        }
    };

    FlatPainter();
    ~FlatPainter();
    FlatPainter(const FlatPainter&) = delete;
    FlatPainter& operator=(const FlatPainter&) = delete;

    // While it lives, the place, opacity and clipping may change for what it draws; then they are as before.
    //
    //     const FlatPainter::Scope tilted(painter);
    //     painter.Move({270, 795});
    //     painter.Turn(0.045f);
    class Scope {
    public:
        explicit Scope(FlatPainter& painter);
        ~Scope();
        Scope(const Scope&) = delete;
        Scope& operator=(const Scope&) = delete;

    private:
        FlatPainter& m_painter;
        std::size_t m_cutCount;
        glm::mat3x2 m_place;
        float m_opacity;
    };

    void Move(glm::vec2 by);
    void Turn(float radians); // counter-clockwise
    void Scale(glm::vec2 by);
    // Columns: where x and y point, and where the origin is.
    void Place(const glm::mat3x2& within);
    void Fade(float opacity);

    // Nothing is seen outside any more. Clipping costs no draw call; the rectangle may be turned.
    void Clip(glm::vec2 min, glm::vec2 max);
    // Only a share of the whole circle is seen, clockwise from an angle that starts at the top.
    void ClipPie(glm::vec2 center, float fromRadians, float share);

    // A rectangle with round corners. Soft spreads the edge by so much to both sides: a shadow.
    void Box(glm::vec2 center, glm::vec2 size, float corner, const Paint& paint, float soft = 0);
    // Only the border of such a rectangle; it grows inwards.
    void Frame(glm::vec2 center, glm::vec2 size, float corner, float width, const Paint& paint, float soft = 0);
    void Disc(glm::vec2 center, float radius, const Paint& paint);
    // Every corner must be seen from the middle; round is how far from the corner its curve begins.
    void Polygon(std::span<const glm::vec2> corners, float round, const Paint& paint);
    void Star(glm::vec2 center, float radius, const Paint& paint);
    // A smooth brush stroke through the points; z is the width there.
    void Stroke(std::span<const glm::vec3> points, const Colour& colour);
    // The close points of that stroke, for whoever wants to know where it goes.
    static void LayBrushLine(std::span<const glm::vec3> points, std::vector<glm::vec3>& line);

    // A texture, or the part of it between two shares of its size, (0, 0) at the bottom left. It must live until Draw.
    void Image(const Texture& texture, glm::vec2 center, glm::vec2 size, const Colour& tint = {},
               glm::vec2 partMin = glm::vec2(0), glm::vec2 partMax = glm::vec2(1));
    // The layout says how it lies around the point.
    void Text(const TextLayout& text, glm::vec2 point, const Colour& tint = {});

    // Draws into the current target, whose bottom left is (0, 0) and whose top right is `size`, and forgets the shapes.
    void Draw(glm::vec2 size);
    // The same for something flat that stands in the room. Depth is tested if the caller has switched that on.
    void Draw(const glm::mat4& toClipSpace);
    void Forget();

private:
    // What is seen lies before a line (a normal, and how far the line is from the origin); or before either of two.
    struct Cut {
        glm::vec3 line, otherLine{0};
        bool isEither = false;
    };

    void StartCall(FlatCall call);
    std::uint32_t Add(glm::vec2 point, const glm::vec3& local, const Colour& colour, const glm::vec4& shape);
    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c);
    void Quad(glm::vec2 min, glm::vec2 max, const glm::vec3& localMin, const glm::vec3& localMax, const Paint& paint,
              const glm::vec4& shape, glm::vec2 lean = glm::vec2(0));
    void Letters(const TextLayout& text, glm::vec2 point, const Colour& tint, float outline,
                 const Colour& outlineColour);
    glm::vec3 LineThrough(glm::vec2 point, glm::vec2 along, glm::vec2 towards) const;
    float SmoothMargin() const;

    glm::mat3x2 m_place{1};
    float m_opacity = 1;
    std::vector<Cut> m_cuts;
    std::vector<FlatVertex> m_vertices;
    std::vector<std::uint32_t> m_indices;
    std::vector<FlatCall> m_calls;
    std::unique_ptr<LetterAtlas> m_letters;
    std::unique_ptr<FlatRenderer> m_renderer; // from the first Draw
};
