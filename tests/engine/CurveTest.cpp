/*
 * Reads a curve from JSON and checks that it meets its points and never falls between rising ones.
 */
#include "engine/core/Curve.h"

#include "engine/fields/Records.h"

#include <gtest/gtest.h>

namespace {

struct Drawn {
    Curve curve;
};
BOOST_DESCRIBE_STRUCT(Drawn, (), (curve))

} // namespace

TEST(CurveTest, GoesThroughItsPointsAndNeverBeyondThem)
{
    Drawn drawn;
    ReadRecord(R"({"curve": [[0, 0], [0.1, 0.01], [0.5, 0.02], [0.6, 0.9], [1, 1]]})", drawn);
    for (const auto& point : drawn.curve.points)
        EXPECT_FLOAT_EQ(drawn.curve.At(point.x), point.y);
    float last = drawn.curve.At(-1);
    EXPECT_EQ(last, 0);
    // Runs past the last point at 1, where the curve must stay at 1.
    for (float x = 0; x < 1.2f; x += 0.01f) {
        EXPECT_GE(drawn.curve.At(x), last) << x;
        last = drawn.curve.At(x);
    }
    EXPECT_EQ(last, 1);
    EXPECT_EQ(Curve().At(0.5f), 0);
}
