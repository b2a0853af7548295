#pragma once

#include "engine/content/Resource.h"
#include "engine/drawing/Artwork.h"

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <string>
#include <vector>

// The soft-edged shapes of which all figures, rooms and props are made.
//
//   Ball     an egg that fills `size`
//   Box      fills `size`; its edges are rounded by `radius`
//   Tube     through `points` (x, y, z, radius there), smoothly, with round ends; `closed` makes a ring of it
//   Turned   a profile turned around the y axis: `points` are (radius, height) from one end to the other, smoothly;
//            `depth` below 1 flattens it from front to back. Ends that are not at radius 0 stay open
//   Sheet    flat and facing +Z: `size` x and y, or the outline `points` (x, y), whose corners are rounded by `radius`
//            and which must all be seen from its middle; the middle bulges by `bulge`. `picture` names artwork that
//            covers it, as seen from the front
//   Spot     the soft dark spot where something touches what it stands on; fills `size` x and z, lies a little over y
//   Head     the whole of the body that `onHead` speaks of
//   Patch    an oval painted on the head around `center`; `size` x and y are its half width and height in radians
//   Cap      hair that hugs the head down to its `hairline`, `radius` thick
//   Hood     a scarf around the head, `radius` thick, that leaves the face free up to `opening` radians from its middle
//   Curls    `count` balls with a radius of `radius` scattered over a ball of `size`, or with `onHead` over the head
//            above its `hairline`
enum class ShapeKind { Ball, Box, Tube, Turned, Sheet, Spot, Head, Patch, Cap, Hood, Curls };
BOOST_DESCRIBE_ENUM(ShapeKind, Ball, Box, Tube, Turned, Sheet, Spot, Head, Patch, Cap, Hood, Curls)

// One shape as content describes it. Lengths are metres, sizes whole widths, turns degrees; x is to the right of a
// figure that looks along +Z, which is the left of the picture when it looks at the player.
//
//     { "kind": "Tube", "colour": "top", "gloss": 0.05, "mirrored": true,
//       "points": [[0.118, 0.3, 0, 0.05], [0.19, 0.15, 0.02, 0.043], [0.193, 0.08, 0.035, 0.041]], "bones": [0, 1, 1] }
//
// A colour is "#F2555A", the name of a colour in the Palette of the figure, or a mix: "skin 42% #F2555A" is the skin
// with 42 % of that red in it.
//
// On the head, places are given as (azimuth, elevation, height): radians from the middle of the face, positive to +X
// and up, and how far out, where 1 is the surface.
struct ShapePiece {
    ShapeKind kind = ShapeKind::Ball;

    std::string colour; // white if it isn't said, and the violet of soft shadows for a Spot
    std::string edgeColour; // patches fade into it at their edge, sheets towards their lower end
    float gloss = 0.1f; // skin 0.12, cloth 0.05, hair 0.35, shoes and glasses 0.5
    bool shines = false; // shows its colour as it is, whatever the light: a highlight in an eye, the sky
    bool casts = true; // a shadow; walls, ceilings and small things on a face need none

    glm::vec3 position{0};
    glm::vec3 turn{0}; // as the Euler angles of an object
    glm::vec3 size{0.1f};
    std::vector<glm::vec4> points;
    float radius = 0.01f;
    bool closed = false;
    float depth = 1;
    float bulge = 0;
    Resource<Artwork> picture;

    // The parts that each point follows, for what bends: 0 is the object of the shape, 1 the first of its bones.
    // Between two points the surface passes smoothly from one to the other.
    std::vector<int> bones;

    // A second one on the other side, x mirrored, which may follow parts of its own, as a left sleeve does; and copies,
    // each moved and turned by so much from the one before, in these colours by turns. On the head, step moves the
    // points in azimuth and elevation.
    bool mirrored = false;
    std::vector<int> mirroredBones;
    int copies = 1;
    glm::vec3 step{0};
    glm::vec3 stepTurn{0};
    std::vector<std::string> colours;

    // Heads
    bool onHead = false; // points of tubes, and balls at `center`, are places on the head
    glm::vec3 center{0, 0, 1};
    float lower = 1; // stretches the lower half of a patch: 7.5 turns a lip into a laugh
    glm::vec3 hairline{0.66f, 0.1f, -0.5f}; // elevation over the brows, at the ears and in the neck
    float opening = 0.98f;
    int count = 18;

    float detail = 1; // more or fewer segments than usual

    friend bool operator==(const ShapePiece&, const ShapePiece&) = default;
};
BOOST_DESCRIBE_STRUCT(ShapePiece, (),
                      (kind, colour, edgeColour, gloss, shines, casts, position, turn, size, points, radius, closed,
                       depth, bulge, picture, bones, mirrored, mirroredBones, copies, step, stepTurn, colours, onHead,
                       center, lower, hairline, opening, count, detail))
