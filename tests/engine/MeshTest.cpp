/*
 * Builds meshes from single shape pieces and checks their geometry, default colours and handling
 * of faulty input. The main test runs through the table of cases at two tolerances and adds up
 * volume, normals and edges from the bare triangles, so a new shape is covered by a new row.
 */
#include "engine/drawing/Mesh.h"

#include "tests/Complaints.h"

#include <glm/geometric.hpp>
#include <gtest/gtest.h>

#include <cmath>
#include <map>
#include <tuple>

namespace {

// A shape to build and what must hold for it. An open one is checked only for its normals and for
// having triangles.
struct Case {
    const char* name;
    ShapePiece piece;
    bool closed; // no way to look inside
    double volume; // 0: not known
};

// Volumes follow from the sizes: the ball has a diameter of 2, so 4/3 pi = 4.19, and the box has 2
// * 1 * 3 = 6. The mirrored box counts twice and the row three times.
const Case Cases[] = {
    {"ball", {.size = {2, 2, 2}}, true, 4.19},
    {"box", {.kind = ShapeKind::Box, .size = {2, 1, 3}, .radius = 0.05f}, true, 6},
    {"turned box", {.kind = ShapeKind::Box, .position = {5, 0, 0}, .turn = {30, 40, 50}, .size = {2, 1, 3}}, true, 6},
    {"box in the mirror",
     {.kind = ShapeKind::Box, .position = {5, 0, 0}, .size = {1, 1, 1}, .mirrored = true},
     true,
     2},
    {"row of boxes", {.kind = ShapeKind::Box, .size = {1, 1, 1}, .copies = 3, .step = {2, 0, 0}}, true, 3},
    {"tube", {.kind = ShapeKind::Tube, .points = {{0, 0, 0, 0.1f}, {0, 5, 0, 0.1f}}}, true, 0.161},
    {"bent tube", {.kind = ShapeKind::Tube, .points = {{0, 0, 0, 0.1f}, {1, 1, 0, 0.2f}, {0, 2, 1, 0.1f}}}, true, 0},
    {"ring",
     {.kind = ShapeKind::Tube,
      .points = {{1, 0, 0, 0.1f}, {0, 1, 0, 0.1f}, {-1, 0, 0, 0.1f}, {0, -1, 0, 0.1f}},
      .closed = true},
     true,
     0},
    {"turned", {.kind = ShapeKind::Turned, .points = {{0, 0, 0, 0}, {1, 1, 0, 0}, {0, 2, 0, 0}}}, true, 0},
    {"turned from above", {.kind = ShapeKind::Turned, .points = {{0, 2, 0, 0}, {1, 1, 0, 0}, {0, 0, 0, 0}}}, true, 0},
    {"head", {.kind = ShapeKind::Head}, true, 0.0357},
    {"curls", {.kind = ShapeKind::Curls, .size = glm::vec3(0.2f), .radius = 0.046f}, true, 0},
    {"sheet", {.kind = ShapeKind::Sheet, .size = {1, 2, 0}}, false, 0},
    {"flag", {.kind = ShapeKind::Sheet, .points = {{-1, 1, 0, 0}, {0, -1, 0, 0}, {1, 1, 0, 0}}}, false, 0},
    {"patch", {.kind = ShapeKind::Patch, .size = {0.2f, 0.1f, 0}, .center = {0.5f, -0.3f, 1.02f}}, false, 0},
    {"hair", {.kind = ShapeKind::Cap, .radius = 0.08f}, false, 0},
    {"scarf", {.kind = ShapeKind::Hood, .radius = 0.11f}, false, 0},
    {"spot", {.kind = ShapeKind::Spot}, false, 0},
};

} // namespace

// A surface turned inside out, or with a hole, is invisible from where it matters.
TEST(Mesh, SurfacesAreClosedAndFaceOutwards)
{
    for (const Case& test : Cases)
        for (const float tolerance : {Mesh::Fine, Mesh::Coarse}) {
            const Mesh mesh = Mesh::Build({test.piece}, tolerance);
            double volume = 0;
            int wrong = 0, count = 0;
            // How often an edge is used in one direction less its uses in the other. It gathers
            // over all layers, so a seam between two of them is no hole.
            std::map<std::pair<std::tuple<int, int, int>, std::tuple<int, int, int>>, int> edges;
            for (const auto& layer : mesh.triangles)
                for (std::size_t i = 0; i < layer.size(); i += 3) {
                    const auto& [a, b, c] =
                        std::tie(mesh.vertices[layer[i]], mesh.vertices[layer[i + 1]], mesh.vertices[layer[i + 2]]);
                    const glm::dvec3 pa(a.position), pb(b.position), pc(c.position);
                    // The signed volume of the tetrahedron from the origin to this triangle. Over
                    // a closed surface the parts outside cancel out, wherever the shape stands,
                    // and the sum is negative if it is inside out.
                    volume += glm::dot(pa, glm::cross(pb, pc)) / 6;
                    const glm::dvec3 facing = glm::cross(pb - pa, pc - pa);
                    const glm::dvec3 normal(a.normal[0] + b.normal[0] + c.normal[0],
                                            a.normal[1] + b.normal[1] + c.normal[1],
                                            a.normal[2] + b.normal[2] + c.normal[2]);
                    // The order of the corners and the stored normals must agree. A triangle
                    // without area gives 0 and counts as wrong too.
                    wrong += glm::dot(facing, normal) <= 0;
                    ++count;
                    // Corners are matched by place, rounded to 1/10000, because vertices at the
                    // same place may be stored more than once.
                    const auto key = [](const glm::dvec3& p) {
                        const glm::ivec3 at(glm::round(p * 1e4));
                        return std::tuple(at.x, at.y, at.z);
                    };
                    for (const auto& [from, to] : {std::pair(pa, pb), std::pair(pb, pc), std::pair(pc, pa)}) {
                        // A triangle with A to B adds 1 to AB and takes 1 from BA; its neighbour
                        // runs B to A and brings both back to 0. At the rim of a hole the 1 stays.
                        ++edges[{key(from), key(to)}];
                        --edges[{key(to), key(from)}];
                    }
                }
            EXPECT_GT(count, 0) << test.name;
            EXPECT_EQ(wrong, 0) << test.name << " of " << count;
            if (test.closed) {
                // Needed beside the normals: if corners and normals were both turned round, they
                // would still agree with each other.
                EXPECT_GT(volume, 0) << test.name;
                int open = 0;
                for (const auto& [edge, uses] : edges)
                    open += uses != 0;
                EXPECT_EQ(open, 0) << test.name;
            }
            if (test.volume > 0) {
                // A tenth of slack, as flat triangles only come near a round shape.
                EXPECT_NEAR(volume, test.volume, test.volume * 0.1) << test.name;
            }
        }
}

TEST(Mesh, OnlySpotsAreDarkUnlessTheyHaveAColour)
{
    EXPECT_EQ(Mesh::Build({{.kind = ShapeKind::Spot}}).colours.at(0).base.colour, Colour(0x402140));
    EXPECT_EQ(Mesh::Build({{.kind = ShapeKind::Ball}}).colours.at(0).base.colour, Colour(0xFFFFFF));
}

TEST(Mesh, BrokenPiecesAreLeftOutWithAnError)
{
    // Has to exist before Build, to count the errors made there.
    const Complaints complaints;
    // A tube without points, a share without its percent sign, and one good piece, which must
    // still be built after the other two.
    const Mesh mesh =
        Mesh::Build({{.kind = ShapeKind::Tube}, {.colour = "skin 42 #FFFFFF"}, {.colour = "skin 42% #F2555A"}});
    EXPECT_EQ(complaints.size(), 2u);
    // Stops the test here, because back() on an empty list is undefined.
    ASSERT_FALSE(mesh.colours.empty());
    EXPECT_EQ(mesh.colours.back().base.name, "skin");
    EXPECT_FLOAT_EQ(mesh.colours.back().share, 0.42f);
    EXPECT_EQ(mesh.colours.back().other.colour, Colour(0xF2555A));
}
