/*
 * Turns a list of pieces into the vertices, paints and triangles of one Mesh. For each copy of a
 * piece, and again for its mirror image, MeshBuilder::Add sets place and colour, and Build calls
 * the method for the piece's kind. Many of these describe a surface by two numbers, u and v, and
 * leave it to Surface or Rings to measure normals and pass the points to Grid; Box and Spot use
 * Grid directly, and Sheet makes a fan. All of it ends in Put, which writes a vertex, and
 * Triangle, which settles the order of corners. A piece fails by an exception, which Mesh::Build
 * logs.
 */
#include "engine/core/Log.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/RoundCorners.h"
#include "engine/scene/SceneObject.h"

#include <glm/gtc/constants.hpp>
#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>
#include <cmath>
#include <optional>
#include <stdexcept>

using glm::vec2;
using glm::vec3;
using glm::vec4;

namespace {

constexpr float Pi = glm::pi<float>();
constexpr float GoldenAngle = 2.4f; // scatters things evenly

// A smooth curve through points; t runs from 0 to 1, by equal steps from point to point.
vec4 Spline(const std::vector<vec4>& points, float t, bool closed = false)
{
    const int count = static_cast<int>(points.size());
    const int spans = closed ? count : count - 1;
    // Four open points have three spans, so t = 0.5 gives 1.5: halfway between the second and the
    // third point. A closed curve takes any t, as a step beyond its end comes round to its
    // beginning.
    const float at = (closed ? t - std::floor(t) : std::clamp(t, 0.0f, 1.0f)) * static_cast<float>(spans);
    // At t = 1 the last span is used with f = 1, as no span begins at the last point.
    const int i = std::min(static_cast<int>(at), spans - 1);
    const float f = at - static_cast<float>(i);
    const auto point = [&](int k) {
        // The curve needs a neighbour on either side of a span. An open one repeats its end
        // points; a closed one wraps round, with count added because k can be -1.
        return points[static_cast<std::size_t>(closed ? (k + count) % count : std::clamp(k, 0, count - 1))];
    };
    const vec4 a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
    // A Catmull-Rom curve: it goes through the points themselves, and w, the radius in a tube, is
    // smoothed along with the position.
    return 0.5f
        * (2.0f * b + (c - a) * f + (2.0f * a - 5.0f * b + 4.0f * c - d) * f * f
           + (3.0f * b - a - 3.0f * c + d) * f * f * f);
}

// All heads have one form: a little squarer than an egg, with round cheeks.
vec3 OnHead(float azimuth, float elevation, float height = 1)
{
    constexpr vec3 Half(0.212f, 0.188f, 0.188f);
    constexpr float Exponent = 2.35f;
    // Azimuth 0 looks along z and a quarter turn along x; elevation goes up from there, both in
    // radians.
    const vec3 ray(std::sin(azimuth) * std::cos(elevation), std::sin(elevation),
                   std::cos(azimuth) * std::cos(elevation));
    const vec3 q = glm::pow(glm::abs(ray / Half), vec3(Exponent));
    // The surface is where the powers of the three shares add up to 1, so the ray is scaled by
    // their sum to the power of -1 / Exponent. Straight ahead this gives 0.188 m, and with a
    // height of 1.1 about 0.207 m.
    vec3 point = ray * (std::pow(q.x + q.y + q.z, -1 / Exponent) * height);
    // The cheeks: 7% wider from 0.1 m below the middle downwards, fading to nothing at 0.06 m
    // above it.
    point.x *= 1.07f - 0.07f * glm::smoothstep(-0.1f, 0.06f, point.y);
    return point;
}

// The elevation at which hair ends; the line has it over the brows, at the ears and in the neck.
float HairEnd(const vec3& line, float azimuth)
{
    // Both sides are alike. The azimuth has to be within half a turn either way: line.x holds up
    // to 0.75, line.y from 1.25 to 1.6, and line.z from 2.3 on, with soft changes in between.
    const float side = std::abs(azimuth);
    return glm::mix(glm::mix(line.x, line.y, glm::smoothstep(0.75f, 1.25f, side)), line.z,
                    glm::smoothstep(1.6f, 2.3f, side));
}

// The methods for the kinds take no piece as an argument: they read m_piece, m_place, m_copy and
// m_mirror, which Add sets before each Build. The mesh is only referred to and has to outlive the
// builder.
class MeshBuilder {
public:
    MeshBuilder(Mesh& mesh, float tolerance)
        : m_mesh(mesh)
        , m_tolerance(tolerance)
    {
    }

    void Add(const ShapePiece& piece)
    {
        m_piece = &piece;
        // Fetched anew for each piece, because a new entry in pictured can move the earlier ones
        // and leave an old pointer dangling.
        m_triangles = &TrianglesFor(piece);
        const auto turned = [](const vec3& offset, const vec3& angles) {
            return glm::translate(glm::mat4(1), offset) * glm::mat4_cast(RotationFromEuler(angles));
        };
        m_place = turned(piece.position, piece.turn);
        // On the head a step changes the azimuth, elevation and height in OnHeadStepped; as an
        // offset here it would count twice.
        const glm::mat4 step = turned(piece.onHead ? vec3(0) : piece.step, piece.stepTurn);
        for (m_copy = 0; m_copy < piece.copies; ++m_copy) {
            UseColour(m_copy);
            for (const bool other : {false, true})
                if (!other || piece.mirrored) {
                    m_mirror = other;
                    Build();
                }
            // The step is applied from the left, so it turns about the origin of the object and
            // not about the piece: with quarter turns, four copies stand in a ring around the
            // origin.
            m_place = step * m_place;
        }
    }

private:
    // The order of the fields matters, as Rings and Spot fill them by position.
    struct Point {
        vec3 position, normal;
        float along = 0; // where between the first and the last point of the piece, for what bends
        float edge = 0; // how far it has faded into the edge colour
        float opacity = 1;
        vec2 onPicture{0};
    };

    void Build()
    {
        switch (m_piece->kind) {
        case ShapeKind::Ball: Ball(Center(), m_piece->size * 0.5f); break;
        case ShapeKind::Box: Box(); break;
        case ShapeKind::Tube: Tube(); break;
        case ShapeKind::Turned: Turned(); break;
        case ShapeKind::Sheet: Sheet(); break;
        case ShapeKind::Spot: Spot(); break;
        case ShapeKind::Head: Head(); break;
        case ShapeKind::Patch: Patch(); break;
        case ShapeKind::Cap: Cap(); break;
        case ShapeKind::Hood: Hood(); break;
        case ShapeKind::Curls: Curls(); break;
        }
    }

    std::vector<std::uint32_t>& TrianglesFor(const ShapePiece& piece)
    {
        // A picture decides before the kind does: a spot with a picture goes to that picture's
        // triangles and into no layer. Pieces with equal pictures share one list.
        if (piece.picture.Path().empty())
            return m_mesh.triangles[piece.kind == ShapeKind::Spot ? Mesh::Spots
                                        : piece.casts             ? Mesh::Casting
                                                                  : Mesh::Shadowless];
        const auto found = std::ranges::find(m_mesh.pictured, piece.picture, &Mesh::Pictured::picture);
        return found == m_mesh.pictured.end() ? m_mesh.pictured.emplace_back(piece.picture).triangles
                                              : found->triangles;
    }

    void UseColour(int turn)
    {
        const auto number = [&](const std::string& text) {
            const ColourMix mix = ColourMix::Parse(text);
            auto& colours = m_mesh.colours;
            const auto found = std::ranges::find(colours, mix);
            const auto index = found - colours.begin();
            // Checked before the colour is added, so the last index is 255 and fits into the byte
            // of Paint.
            Need(index < 256, "a shape can have 256 colours");
            if (found == colours.end())
                colours.push_back(mix);
            return static_cast<std::uint8_t>(index);
        };
        const auto& byTurns = m_piece->colours;
        // With three colours, turns 0 to 4 take the first, second, third, first and second. This
        // list goes before the single colour.
        const std::string& told =
            byTurns.empty() ? m_piece->colour : byTurns[static_cast<std::size_t>(turn) % byTurns.size()];
        m_paint.colour = number(!told.empty() ? told : m_piece->kind == ShapeKind::Spot ? "#402140" : "#FFFFFF");
        // Without an edge colour both indices are the same, and the fading that Put records
        // changes nothing.
        m_paint.edgeColour = m_piece->edgeColour.empty() ? m_paint.colour : number(m_piece->edgeColour);
    }

    // How many straight pieces make a circle.
    int Segments(float radius, int least = 5) const
    {
        // A straight piece that spans twice the angle a leaves the circle by radius * (1 - cos a).
        // Setting that equal to the tolerance gives the cosine, and Pi / a the number of pieces: a
        // radius of 0.1 m with a tolerance of 0.00035 and a detail of 1 gives 37.5, so 38.
        const float cosine = 1 - m_tolerance / m_piece->detail / std::max(radius, 1e-4f);
        // Below 0.5 fewer than three pieces would do, and the arc cosine has no value below -1.
        return cosine < 0.5f ? least : std::max(least, static_cast<int>(std::ceil(Pi / std::acos(cosine))));
    }

    // Where to cut a curve so that straight pieces follow it: from 0 to 1, close together in its bends.
    std::vector<float> Cuts(const std::vector<vec4>& curve, bool closed = false) const
    {
        // The cuts ascend from 0 to 1 and are at least two, which Along relies on.
        std::vector<float> cuts{0};
        const auto follow = [&](auto& self, float from, float to, int depth) -> void {
            const vec4 start = Spline(curve, from, closed), end = Spline(curve, to, closed);
            float distance = 0;
            // Three places are tested, since an S-shaped bend can cross the straight line just in
            // its middle. The distance includes w, so a change of the radius leads to cuts too.
            for (const float part : {0.25f, 0.5f, 0.75f})
                distance = std::max(
                    distance,
                    glm::distance(Spline(curve, glm::mix(from, to, part), closed), glm::mix(start, end, part)));
            // A thin tube is a line, whose bends are all there is to see of it.
            const float radius = std::max(start.w, end.w), allowed = 2 * m_tolerance / m_piece->detail;
            // With a tolerance of 0.00035 and a detail of 1, a curve may be off by 0.0007, but a
            // tube of radius 0.001 by no more than 0.0003. The depth limits each starting span to
            // 64 parts.
            if (depth > 0 && distance > (radius > 0 ? std::min(allowed, 0.3f * radius) : allowed)) {
                const float middle = (from + to) / 2;
                self(self, from, middle, depth - 1);
                self(self, middle, to, depth - 1);
            } else {
                cuts.push_back(to);
            }
        };
        // A closed curve begins and ends in the same point, so one span from 0 to 1 would have no
        // straight line to compare with.
        const int start = closed ? 4 : m_piece->bones.size() > 1 ? 6 : 1; // what bends later must be able to
        for (int i = 0; i < start; ++i)
            follow(follow, static_cast<float>(i) / static_cast<float>(start),
                   static_cast<float>(i + 1) / static_cast<float>(start), 6);
        return cuts;
    }

    // From even steps to those of the cuts.
    static float Along(const std::vector<float>& cuts, float v)
    {
        const float at = std::clamp(v, 0.0f, 1.0f) * static_cast<float>(cuts.size() - 1);
        // Cuts of 0, 0.5, 0.75 and 1 with v = 0.5 give 1.5, and so 0.625, halfway from 0.5 to
        // 0.75. The limit lets v = 1 use the last pair.
        const std::size_t i = std::min(static_cast<std::size_t>(at), cuts.size() - 2);
        return glm::mix(cuts[i], cuts[i + 1], at - static_cast<float>(i));
    }

    static void Need(bool condition, const char* what)
    {
        // The exception leaves Add and ends this piece; Mesh::Build goes on with the next one.
        if (!condition)
            throw std::runtime_error(what);
    }

    std::uint32_t PartsAt(float along, const vec3& position)
    {
        // A mirrored half may hang on bones of its own, such as those of the other arm; without
        // them it moves with the same ones.
        const auto& bones = m_mirror && !m_piece->mirroredBones.empty() ? m_piece->mirroredBones : m_piece->bones;
        std::size_t first = 0, second = 0;
        float share = 0;
        if (!bones.empty()) {
            // The bones are spread evenly along the piece. With bones 4, 7 and 9, an along of 0.25
            // gives 0.5: halfway from 4 to 7, with a share of 0.5. Where along stays 0, as in Box,
            // the first bone moves everything.
            const float at = std::clamp(along, 0.0f, 1.0f) * static_cast<float>(bones.size() - 1);
            const auto span = static_cast<std::size_t>(at);
            first = static_cast<std::size_t>(bones[span]);
            second = static_cast<std::size_t>(bones[std::min(span + 1, bones.size() - 1)]);
            share = first == second ? 0 : glm::smoothstep(0.0f, 1.0f, at - static_cast<float>(span));
        }
        // The bounds are indexed by the number of the part, so they grow up to the highest one. A
        // part whose share is nothing doesn't get the position.
        m_mesh.bounds.resize(std::max({m_mesh.bounds.size(), first + 1, second + 1}));
        if (share < 1)
            m_mesh.bounds[first].Add(position);
        if (share > 0)
            m_mesh.bounds[second].Add(position);
        // Eleven bits hold part numbers up to 2047; a higher one would run into its neighbour's
        // bits. A share of 0.5 is stored as 511.
        return static_cast<std::uint32_t>(first | second << 11) | static_cast<std::uint32_t>(share * 1023) << 22;
    }

    std::uint32_t Put(const Point& point)
    {
        const vec3 side(m_mirror ? -1 : 1, 1, 1);
        // The mirror works after the placing, so it reflects at x = 0 of the object and not at the
        // middle of the piece.
        const vec3 position = vec3(m_place * vec4(point.position, 1)) * side;
        // m_place turns and moves but doesn't scale, so its rotation is right for normals as well.
        // The normal must not be zero.
        const vec3 normal = glm::normalize(glm::mat3(m_place) * point.normal) * side;
        const auto whole = [](float share, float most) { return std::lround(share * most); };
        Mesh::Vertex vertex{.position = position};
        for (int i = 0; i < 3; ++i)
            vertex.normal[i] = static_cast<std::int16_t>(whole(normal[i], 32767));
        // Shining is stored as -32767, which no gloss can reach, as gloss is held between 0 and 1.
        vertex.gloss =
            static_cast<std::int16_t>(whole(m_piece->shines ? -1 : std::clamp(m_piece->gloss, 0.0f, 1.0f), 32767));
        vertex.colour[3] = static_cast<std::uint8_t>(whole(point.opacity, 255));
        for (int i = 0; i < 2; ++i)
            vertex.onPicture[i] = static_cast<std::uint16_t>(whole(point.onPicture[i], 65535));
        vertex.parts = PartsAt(point.along, position);
        m_mesh.vertices.push_back(vertex);
        // Colour and edge colour are still those of the last UseColour. Vertices and paints grow
        // together, so one index serves for both.
        m_paint.edgeShare = static_cast<std::uint8_t>(whole(point.edge, 255));
        m_mesh.paints.push_back(m_paint);
        return static_cast<std::uint32_t>(m_mesh.vertices.size() - 1);
    }

    // Seen from outside, its corners follow each other as the cross product of its sides points there.
    void Triangle(std::uint32_t a, std::uint32_t b, std::uint32_t c)
    {
        const auto same = [&](std::uint32_t i, std::uint32_t j) {
            const vec3 apart = m_mesh.vertices[i].position - m_mesh.vertices[j].position;
            // Compares squares: corners closer than 0.01 mm count as one. The triangle would have
            // no area and no direction.
            return glm::dot(apart, apart) < 1e-10f;
        };
        if (same(a, b) || same(b, c) || same(c, a))
            return; // at a pole
        // A mirror turns the order of the corners round, and so does a surface whose u and v run
        // the other way; when both are true they cancel out.
        if (m_mirror != m_inwards)
            std::swap(b, c);
        m_triangles->insert(m_triangles->end(), {a, b, c});
    }

    // Puts (columns + 1) * (rows + 1) points, row by row. On a surface that closes, the first and
    // the last column lie in the same place but are vertices of their own.
    template <class At> void Grid(int columns, int rows, At at)
    {
        const auto first = static_cast<std::uint32_t>(m_mesh.vertices.size());
        for (int j = 0; j <= rows; ++j)
            for (int i = 0; i <= columns; ++i)
                Put(at(i, j));
        const auto width = static_cast<std::uint32_t>(columns + 1);
        // The last point of a row has no neighbour to its right: with two columns a row has three
        // points, and the third is skipped.
        for (std::uint32_t a = first; a < first + width * static_cast<std::uint32_t>(rows); ++a)
            if ((a - first + 1) % width != 0) {
                Triangle(a, a + 1, a + width);
                Triangle(a + width, a + 1, a + width + 1);
            }
    }

    // A grid bent by a function of u (around) and v (along), both from 0 to 1. Normals are measured; they point away
    // from what is inside, which is the middle of the surface unless told.
    template <class Shape> void Surface(int columns, int rows, Shape shape, std::optional<vec3> inside = {})
    {
        const auto ring = [&](float v) { return [&shape, v](float u) { return shape(u, v); }; };
        Rings(
            columns, rows, ring, [](float v) { return v; }, inside);
    }

    // The same where a place along costs more than one around: ring(v) gives the function of u. Along says where v is
    // between the points.
    template <class Ring, class Along>
    void Rings(int columns, int rows, Ring ring, Along along, std::optional<vec3> inside = {})
    {
        std::vector<Point> points;
        vec3 middle(0);
        for (int j = 0; j <= rows; ++j) {
            constexpr float Step = 0.004f;
            const float v = static_cast<float>(j) / static_cast<float>(rows);
            // Only the normal is measured a little away from the pole; the position still comes
            // from v itself. As the step is smaller than the margin, v stays between 0 and 1 in
            // all calls of ring.
            const float inner = std::clamp(v, 0.01f, 0.99f); // at a pole there is no direction around
            const auto here = ring(v), around = ring(inner), ahead = ring(inner + Step), behind = ring(inner - Step);
            const float between = along(v), edge = glm::smoothstep(0.0f, 1.0f, v);
            for (int i = 0; i <= columns; ++i) {
                const float u = static_cast<float>(i) / static_cast<float>(columns);
                // The normal is the cross product of two short differences, one around and one
                // along. At the ends u goes a little below 0 and above 1, so a shape has to accept
                // that.
                const vec3 normal = glm::cross(around(u + Step) - around(u - Step), ahead(u) - behind(u));
                points.push_back({here(u), glm::normalize(normal + vec3(1e-12f)), between, edge});
                middle += points.back().position;
            }
        }
        middle = inside.value_or(middle / static_cast<float>(points.size()));
        // All points vote on whether the normals lead away from the middle, weighted by their
        // distance, so a few hollow places don't change the result. If they lose, normals and
        // triangles are turned together.
        float outward = 0;
        for (const Point& point : points)
            outward += glm::dot(point.normal, point.position - middle);
        m_inwards = outward < 0;
        if (m_inwards)
            for (Point& point : points)
                point.normal = -point.normal;
        Grid(columns, rows, [&](int i, int j) { return points[static_cast<std::size_t>(j * (columns + 1) + i)]; });
        // Box, Sheet and Spot make triangles without coming through here, and would be turned
        // inside out by a value left over from this surface.
        m_inwards = false;
    }

    // Where a ball is, or where the piece is on the head.
    vec3 Center() const { return m_piece->onHead ? OnHeadStepped(m_piece->center) : vec3(0); }

    vec3 OnHeadStepped(const vec3& place) const
    {
        // A place is an azimuth, an elevation and a height. From (-0.4, 0.2, 1) with a step of
        // (0.2, 0, 0), the copy with number 2 is at azimuth 0.
        const vec3 stepped = place + m_piece->step * static_cast<float>(m_copy);
        return OnHead(stepped.x, stepped.y, stepped.z);
    }

    void Ball(const vec3& center, const vec3& half)
    {
        const int segments = Segments(std::max({half.x, half.y, half.z}), 6);
        // From pole to pole is half a circle, so half as many rows give pieces of about the same
        // length.
        Surface(segments, (segments + 1) / 2, [&](float u, float v) {
            const float around = u * 2 * Pi, down = v * Pi;
            return center
                + half * vec3(std::cos(around) * std::sin(down), std::cos(down), std::sin(around) * std::sin(down));
        });
    }

    // A ball whose eighths are pushed apart: what was a point, a line or a corner in between becomes flat.
    void Box()
    {
        const vec3 half = m_piece->size * 0.5f;
        // The rounding can't be more than half of the shortest side, or opposite corners would
        // pass through each other.
        const float radius = std::min({m_piece->radius, half.x, half.y, half.z});
        const int steps = std::clamp((Segments(radius, 4) + 1) / 4, 1, 4);
        const auto first = static_cast<std::uint32_t>(m_mesh.vertices.size());
        // Each quarter has steps + 1 columns of its own, and each half as many rows, so the cells
        // between two quarters or halves stretch into the flat sides. With radius 0 the cells of
        // the corners vanish in Triangle, and the edges are sharp.
        Grid(4 * steps + 4, 2 * steps + 1, [&](int i, int j) {
            // The last column is number 4 * (steps + 1), which comes back to quarter 0 and closes
            // the box.
            const int quarter = i / (steps + 1) % 4;
            const bool above = j <= steps;
            const float around =
                (static_cast<float>(quarter) + static_cast<float>(i % (steps + 1)) / static_cast<float>(steps)) * Pi
                / 2;
            const float down = static_cast<float>(above ? j : j - 1) / static_cast<float>(steps) * Pi / 2;
            const vec3 normal(std::cos(around) * std::sin(down), std::cos(down), std::sin(around) * std::sin(down));
            const vec3 corner(quarter == 0 || quarter == 3 ? 1 : -1, above ? 1 : -1, quarter < 2 ? 1 : -1);
            return Point{corner * (half - radius) + normal * radius, normal};
        });
        // The grid leaves the top and the bottom open. In its first and last row each quarter
        // shrinks to one corner, and side is the distance from one such corner to the next; two
        // triangles close each opening, in opposite orders so that both face outwards.
        const auto width = static_cast<std::uint32_t>(4 * steps + 5), side = static_cast<std::uint32_t>(steps + 1);
        const std::uint32_t last = first + width * static_cast<std::uint32_t>(2 * steps + 1);
        Triangle(first, first + 2 * side, first + side);
        Triangle(first, first + 3 * side, first + 2 * side);
        Triangle(last, last + side, last + 2 * side);
        Triangle(last, last + 2 * side, last + 3 * side);
    }

    void Tube()
    {
        std::vector<vec4> points = m_piece->points;
        Need(points.size() >= 2, "a tube needs two points");
        // On the head the points are given as azimuth, elevation and height, and w stays the
        // radius in metres.
        if (m_piece->onHead)
            for (vec4& point : points)
                point = vec4(OnHeadStepped(vec3(point)), point.w);
        const bool closed = m_piece->closed;

        vec3 side(0); // across the plane in which the tube bends
        float widest = 0, length = 0;
        for (std::size_t i = 0; i < points.size(); ++i) {
            length += i > 0 ? glm::distance(vec3(points[i]), vec3(points[i - 1])) : 0;
            // Adds up the triangles between the first point and each pair of neighbours; the sum
            // stands upright on the plane of the bend.
            side += glm::cross(vec3(points[i] - points[0]), vec3(points[(i + 1) % points.size()] - points[0]));
            widest = std::max(widest, points[i].w);
        }
        const vec3 whole(points.back() - points.front());
        // A straight tube has no such plane. Any direction across it will do: y serves unless the
        // tube is nearly upright, and then x, since a cross product with its own direction would
        // be zero.
        if (glm::dot(side, side) < 1e-12f)
            side = glm::cross(whole, std::abs(whole.y) < 0.9f * glm::length(whole) ? vec3(0, 1, 0) : vec3(1, 0, 0));
        side = glm::normalize(side);

        const int columns = Segments(widest);
        // Rows in each rounded end: 38 columns give 4, the most, and 10 columns give 2. A closed
        // tube has no ends.
        const int cap = closed ? 0 : std::clamp(columns / 5, 1, 4);
        const std::vector<float> cuts = Cuts(points, closed);
        const int body = static_cast<int>(cuts.size()) - 1;
        const float rows = static_cast<float>(body + 2 * cap), capRows = static_cast<float>(cap);
        // The rows of the ends stay at the first or last point, as Along holds v within 0 and 1.
        // With 6 rows in the body and 2 at each end, v = 0.2 is the start of the curve and v = 0.8
        // its end.
        const auto along = [&](float v) { return Along(cuts, (v * rows - capRows) / static_cast<float>(body)); };
        Rings(
            columns, body + 2 * cap,
            [&](float v) {
                const float t = along(v);
                // How many rows v is inside an end: below 0 at the start, above 0 at the far end,
                // and 0 in the body. In the example above, v = 0.1 gives -1, hence a tip of -45
                // degrees: the ring shrinks by the cosine and moves back by the sine, which makes
                // half a ball.
                const float beyond = std::min(v * rows - capRows, 0.0f) + std::max((v - 1) * rows + capRows, 0.0f);
                const float tip = closed ? 0 : std::clamp(beyond / capRows, -1.0f, 1.0f) * Pi / 2;
                const vec4 center = Spline(points, t, closed);
                // A thick tube turns its rings slowly, or they would cut each other inside a bend.
                const float reach = std::max(0.02f, center.w / length);
                const vec3 ahead =
                    glm::normalize(vec3(Spline(points, t + reach, closed) - Spline(points, t - reach, closed)));
                // One side serves for the whole tube, so that the columns of neighbouring rings
                // stay in line and the tube doesn't twist.
                const vec3 up = glm::cross(ahead, side);
                // An end of one step alone would be a spike.
                const vec3 reachOut = std::sin(tip) * (cap == 1 ? 0.6f : 1.0f) * ahead;
                // Captures copies, because the function is called after the local values of this
                // one are gone.
                return [=, out = std::cos(tip)](float u) {
                    const vec3 ring = std::cos(u * 2 * Pi) * side + std::sin(u * 2 * Pi) * up;
                    return vec3(center) + center.w * (reachOut + out * ring);
                };
            },
            along);
    }

    void Turned()
    {
        // In the profile x is the distance from the upright axis and y the height. The depth
        // scales z alone: at 0.5 the shape is half as deep as it is wide.
        const auto& profile = m_piece->points;
        Need(profile.size() >= 2, "a turned shape needs two points");
        float widest = 0;
        for (const vec4& point : profile)
            widest = std::max(widest, point.x);
        const std::vector<float> cuts = Cuts(profile);
        const auto along = [&](float v) { return Along(cuts, v); };
        Rings(
            Segments(widest, 8), static_cast<int>(cuts.size()) - 1,
            [&](float v) {
                return [point = Spline(profile, along(v)), depth = m_piece->depth](float u) {
                    return vec3(std::cos(u * 2 * Pi) * point.x, point.y, std::sin(u * 2 * Pi) * point.x * depth);
                };
            },
            along);
    }

    void Sheet()
    {
        std::vector<vec2> outline;
        for (const vec4& point : m_piece->points)
            outline.emplace_back(point);
        // Without points it is a rectangle of the given size, around the origin.
        if (outline.empty()) {
            const vec2 half = m_piece->size * 0.5f;
            outline = {-half, {half.x, -half.y}, half, {-half.x, half.y}};
        }
        Need(outline.size() >= 3, "a sheet needs three corners");
        vec2 low(outline[0]), high(low);
        float area = 0;
        for (std::size_t i = 0; i < outline.size(); ++i) {
            const vec2 next = outline[(i + 1) % outline.size()];
            low = glm::min(low, outline[i]);
            high = glm::max(high, outline[i]);
            // The sum is twice the area, and positive if the corners go from x towards y: a square
            // with sides of 1 gives 2. The other order is reversed below, so that the triangles
            // face along z.
            area += outline[i].x * next.y - outline[i].y * next.x;
        }
        if (area < 0)
            std::ranges::reverse(outline);

        const vec2 middle = (low + high) * 0.5f, half = (high - low) * 0.5f;
        const auto put = [&](const vec2& at) {
            // x goes from -1 to 1 across the sheet and up from 0 to 1, so the outline needs some
            // width and some height.
            const float x = (at.x - middle.x) / half.x, up = (at.y - low.y) / (high.y - low.y);
            // The bulge is a parabola, full in the middle and 0 at both sides; the normal follows
            // from its slope. The edge colour is strongest at the bottom.
            return Put({.position = vec3(at, m_piece->bulge * (1 - x * x)),
                        .normal = vec3(2 * m_piece->bulge * x / half.x, 0, 1),
                        .edge = 1 - up,
                        .onPicture = vec2(0.5f - x / 2, up)});
        };
        std::vector<vec2> border;
        RoundCorners(outline, m_piece->radius, std::clamp(Segments(m_piece->radius) / 4, 1, 6), border);
        // A fan from the middle of the outline's box: it covers the sheet properly if each place
        // on the border can be reached from there in a straight line inside it.
        const std::uint32_t center = put(middle), first = put(border.front());
        std::uint32_t last = first;
        for (const vec2& at : std::span(border).subspan(1)) {
            const std::uint32_t next = put(at);
            Triangle(center, last, next);
            last = next;
        }
        Triangle(center, last, first);
    }

    void Spot()
    {
        constexpr int Rings = 4;
        constexpr float Darkest = 0.5f;
        const vec3 half = m_piece->size * 0.5f;
        const int columns = std::clamp(Segments(std::max(half.x, half.z)), 8, 16);
        Grid(columns, Rings, [&](int i, int j) {
            const float around = static_cast<float>(i) / static_cast<float>(columns) * 2 * Pi;
            // The opacity is 0.5 in the middle, 0.28 halfway out and 0 at the rim, where it ends
            // without a visible line. The spot lies 4 mm above its own plane.
            const float out = static_cast<float>(j) / Rings, dark = 1 - out * out;
            return Point{{std::cos(around) * out * half.x, 0.004f, std::sin(around) * out * half.z},
                         {0, 1, 0},
                         0,
                         0,
                         Darkest * dark * dark};
        });
    }

    void Head()
    {
        const int segments = Segments(0.2f);
        // v goes from the crown down to the neck, and u once around from the face.
        Surface(segments, segments * 5 / 8, [](float u, float v) { return OnHead(u * 2 * Pi, Pi / 2 - v * Pi); });
    }

    void Patch()
    {
        const vec3& center = m_piece->center;
        const vec3& size = m_piece->size;
        // The size is in radians on the head; 0.19 m, about the head's radius, makes a length of
        // it. The lower half may be the longer one.
        const int columns = Segments(std::max(size.x, size.y * std::max(m_piece->lower, 1.0f)) * 0.19f, 8);
        // The fading is stored in the vertices, so an edge colour needs more rows between the
        // middle and the rim.
        const int rows = m_piece->edgeColour.empty() && size.x < 0.15f ? 2 : 4;
        // v goes from the center of the patch to its rim. The middle of the head is given as the
        // inside, since the patch's own middle lies too close to its surface to tell the
        // directions apart.
        Surface(
            columns, rows,
            [&](float u, float v) {
                const float up = std::sin(u * 2 * Pi);
                return OnHead(center.x + std::cos(u * 2 * Pi) * v * size.x,
                              center.y + up * v * size.y * (up < 0 ? m_piece->lower : 1), center.z);
            },
            vec3(0));
    }

    void Cap()
    {
        const int columns = Segments(0.22f);
        Surface(columns, columns * 2 / 5, [&](float u, float v) {
            // The rim is the last fifth of the way down, where the thickness falls to 0 along a
            // quarter of an ellipse.
            const float azimuth = (u - 0.5f) * 2 * Pi, rim = std::max(0.0f, v - 0.8f) / 0.2f;
            // The factor is 1.6 at the crown and 1 where the rim begins. At the hairline only
            // 0.985 remains, a little under the skin, so the cap leaves no gap there.
            const float height = (1.6f - 0.75f * v) * std::sqrt(std::max(0.0f, 1 - rim * rim));
            return OnHead(azimuth, glm::mix(Pi / 2, HairEnd(m_piece->hairline, azimuth), v),
                          0.985f + m_piece->radius * height);
        });
    }

    // From the opening for the face round to the back.
    void Hood()
    {
        const int columns = Segments(0.22f);
        Surface(columns, columns / 2, [&](float u, float v) {
            // Here the angle is measured from the direction of the face: it begins at the opening
            // and ends with half a turn, at the back.
            const float around = u * 2 * Pi, back = glm::mix(m_piece->opening, Pi, v);
            const vec3 ray(std::sin(around) * std::sin(back), std::cos(around) * std::sin(back), std::cos(back));
            // OnHead wants azimuth and elevation, so the ray is turned into them. Rounding can
            // take ray.y just past 1, where the arc sine has no value. The hood begins under the
            // skin and has its full thickness from v = 0.15 on.
            return OnHead(std::atan2(ray.x, ray.z), std::asin(std::clamp(ray.y, -1.0f, 1.0f)),
                          0.98f + m_piece->radius * std::sqrt(std::min(v / 0.15f, 1.0f)));
        });
    }

    void Curls()
    {
        const vec3 half = m_piece->size * 0.5f;
        // Fills the middle, so that one can't see through between the curls.
        if (!m_piece->onHead)
            Ball(vec3(0), half);
        const float count = static_cast<float>(m_piece->count);
        for (int i = 0; i < m_piece->count; ++i) {
            // Each curl takes its own turn of the colours, in place of the one that Add chose for
            // the copy.
            UseColour(i);
            const float down = static_cast<float>(i) / count, around = static_cast<float>(i) * GoldenAngle;
            if (m_piece->onHead) {
                // From nearly the crown down to about -0.4. The azimuth is brought to within half
                // a turn, as HairEnd needs it.
                const float elevation = 1.5f - 1.9f * down, azimuth = std::remainder(around, 2 * Pi);
                // Curls may sit up to 0.05 below the hairline and cover it; lower ones are left
                // out, so fewer than count appear.
                if (elevation > HairEnd(m_piece->hairline, azimuth) - 0.05f)
                    Ball(OnHead(azimuth, elevation, 1.1f), vec3(m_piece->radius));
            } else {
                // Equal steps in height cut a ball into belts of equal area, which spreads the
                // curls evenly: four of them are at 1, 0.5, 0 and -0.5.
                const float y = 1 - 2 * down, out = std::sqrt(std::max(0.0f, 1 - y * y));
                // The middles are drawn in by 0.56 of the radius, so the curls stand out beyond
                // the size by the other 0.44.
                Ball((half - 0.56f * m_piece->radius) * vec3(out * std::cos(around), y, out * std::sin(around)),
                     vec3(m_piece->radius));
            }
        }
    }

    Mesh& m_mesh;
    float m_tolerance;
    // Borrowed from the caller of Add, and good during that call.
    const ShapePiece* m_piece = nullptr;
    std::vector<std::uint32_t>* m_triangles = nullptr; // where those of the piece go
    Mesh::Paint m_paint{};
    glm::mat4 m_place{1};
    int m_copy = 0;
    bool m_mirror = false;
    // True only while Rings hands a turned surface to Grid.
    bool m_inwards = false;
};

} // namespace

Mesh Mesh::Build(const std::vector<ShapePiece>& pieces, float tolerance)
{
    Mesh mesh;
    MeshBuilder builder(mesh, tolerance);
    for (std::size_t i = 0; i < pieces.size(); ++i)
        try {
            builder.Add(pieces[i]);
        } catch (const std::exception& error) {
            // The number counts from 0 in the order of the list.
            Log::Error("piece " + std::to_string(i) + " of a shape can't be built: " + error.what());
        }
    return mesh;
}
