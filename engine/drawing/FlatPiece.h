#pragma once

#include "engine/drawing/TextLayout.h"

#include <boost/describe/enum.hpp>
#include <glm/vec3.hpp>

// The flat shapes of which artwork is made; each lies around its `position`.
//
//   Box      a rectangle of `size` with corners rounded by `corner`; `soft` blurs its edge to both sides
//   Frame    only the border of a box, `width` wide
//   Disc     a circle with the diameter `size` x
//   Polygon  between `corners`, which are rounded from `corner` away and must all be seen from its middle
//   Star     with five points; `size` x is its diameter
//   Stroke   of a brush through `points` (x, y, width there), smoothly
//   Text     `text` in `style`
//   Artwork  what `artwork` is the resource path of, as large as fits into `size`
enum class FlatKind { Box, Frame, Disc, Polygon, Star, Stroke, Text, Artwork };
BOOST_DESCRIBE_ENUM(FlatKind, Box, Frame, Disc, Polygon, Star, Stroke, Text, Artwork)

// One shape as content describes it. x goes right and y up, turns are degrees counter-clockwise.
//
//     { "kind": "Box", "position": [-4, -2], "size": [66, 84], "corner": 10, "colour": "#FFFFFF" }
struct FlatPiece {
    FlatKind kind = FlatKind::Box;
    Colour colour;
    Colour lowerColour{0, 0, 0, 0}; // what the colour runs into at the lower end; nothing for a single colour

    glm::vec2 position{0};
    float turn = 0;
    glm::vec2 size{10};
    float corner = 0;
    float width = 2;
    float soft = 0;
    std::vector<glm::vec2> corners;
    std::vector<glm::vec3> points;
    std::string text;
    TextStyle style;
    std::string artwork;

    // Copies, each moved and turned by so much from the one before.
    int copies = 1;
    glm::vec2 step{0};
    float stepTurn = 0;

    friend bool operator==(const FlatPiece&, const FlatPiece&) = default;
};
BOOST_DESCRIBE_STRUCT(FlatPiece, (),
                      (kind, colour, lowerColour, position, turn, size, corner, width, soft, corners, points, text,
                       style, artwork, copies, step, stepTurn))
