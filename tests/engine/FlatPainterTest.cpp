/*
 * Paints shapes, pictures and text into offscreen targets and compares single pixels with what
 * geometry predicts. Each shape case pairs a drawing function with points to probe; the loop
 * clears the target, runs the function within a scope, draws and reads the result. Points count
 * upwards from the lower left, while the pixels read back begin with the top row. Further tests
 * check that letters survive the growth of their texture and that artwork files are read or
 * refused with a complaint.
 */
#include "engine/drawing/FlatPainter.h"

#include "engine/content/Resources.h"
#include "engine/drawing/Artwork.h"
#include "engine/drawing/RenderTarget.h"
#include "engine/drawing/TextLayout.h"
#include "engine/scene/World.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Rect.h"
#include "engine/window/Window.h"
#include "tests/Complaints.h"

#include <gtest/gtest.h>

#include <functional>

namespace {

constexpr Colour Red(1, 0, 0), Green(0, 1, 0), Blue(0, 0, 1), White(1, 1, 1);

// Left half red, right half green; the lower row of both see-through.
Picture TwoColours()
{
    Picture picture({2, 2});
    picture.pixels = {255, 0, 0, 255, 0, 255, 0, 255, 255, 0, 0, 0, 0, 255, 0, 0};
    return picture;
}

} // namespace

TEST(FlatPainter, PutsShapesWhereTheyBelong)
{
    const Window window("test", true);
    FlatPainter painter;
    const Texture picture(TwoColours());
    // Scene objects need a world, so it is made before the object that carries the image.
    const World world;
    RawImage* const web = SceneObject::Create("web")->Add<RawImage>();
    Rect& rect = Rect::Need(*web->Owner());
    rect.SetSize({100, 100});
    RenderTarget painted({20, 20});
    painted.Begin();
    painter.Box({10, 15}, {20, 10}, 0, Red); // its upper half
    painter.Box({10, 5}, {20, 10}, 0, Green);
    painter.Draw({20, 20});
    painted.End();

    struct Probe {
        glm::vec2 point;
        Colour colour;
    };
    const struct {
        const char* what;
        std::function<void()> draw;
        std::vector<Probe> probes;
    } cases[] = {
        {"a moved, turned and scaled box",
         [&] {
             painter.Move({50, 50});
             painter.Turn(1.5708f);
             painter.Scale({2, 1});
             // The box spans 0 to 20 along x. Scaling makes that 40, the quarter turn points it
             // upwards and the move puts it at y 50 to 90. The probe at 88 would be white if the
             // scale were applied after the turn.
             painter.Box({10, 0}, {20, 10}, 0, Red);
         },
         {{{50, 70}, Red}, {{50, 88}, Red}, {{50, 45}, White}, {{70, 50}, White}}},
        {"colours from top to bottom",
         [&] {
             painter.Box({50, 50}, {100, 100}, 0, {Red, Blue});
         },
         {{{50, 99}, Red}, {{50, 50}, Red.Mixed(Blue, 0.5f)}, {{50, 1}, Blue}}},
        {"a frame",
         [&] {
             painter.Frame({50, 50}, {80, 80}, 10, 10, Blue);
         },
         {{{15, 50}, Blue}, {{50, 50}, White}}},
        {"a clipped box",
         [&] {
             painter.Clip({0, 0}, {50, 100});
             painter.Clip({0, 50}, {100, 100});
             // The clips narrow each other: the left half and the upper half leave only the upper
             // left quarter.
             painter.Box({50, 50}, {100, 100}, 0, Red);
         },
         {{{25, 75}, Red}, {{75, 75}, White}, {{25, 25}, White}}},
        {"a quarter, clockwise from the top",
         [&] {
             painter.ClipPie({50, 50}, 0, 0.25f);
             painter.Box({50, 50}, {100, 100}, 0, Red);
         },
         {{{75, 75}, Red}, {{75, 25}, White}, {{25, 25}, White}, {{25, 75}, White}}},
        {"three quarters, half faded",
         [&] {
             painter.ClipPie({50, 50}, 0, 0.75f);
             painter.Fade(0.5f);
             // The open quarter is the upper left one. Half-faded red over the white ground gives
             // equal parts of both.
             painter.Box({50, 50}, {100, 100}, 0, Red);
         },
         {{{75, 75}, Red.Mixed(White, 0.5f)},
          {{75, 25}, Red.Mixed(White, 0.5f)},
          {{25, 25}, Red.Mixed(White, 0.5f)},
          {{25, 75}, White}}},
        {"a picture from a file",
         [&] {
             painter.Image(picture, {50, 50}, {100, 100});
         },
         {{{10, 90}, Red}, {{90, 90}, Green}, {{10, 10}, White}}},
        {"a picture that somebody hands to the interface",
         [&] {
             painter.Move({50, 50});
             web->SetPicture(std::make_shared<const Picture>(TwoColours()));
             web->Paint(painter, rect);
         },
         {{{10, 90}, Red}, {{90, 90}, Green}, {{10, 10}, White}}},
        {"a picture that was painted",
         [&] {
             // Red was painted into the upper half, so this fails if a target's rows come out
             // upside down.
             painter.Image(painted.Result(), {50, 50}, {100, 100});
         },
         {{{50, 90}, Red}, {{50, 10}, Green}}},
        {"a thick stroke with round ends",
         [&] {
             // The third number is the width: 20 gives a radius of 10, so the ends reach x 20 and
             // 80. The point (22, 58) lies 11.3 from the end's centre and stays white, which a
             // square end would have covered.
             const glm::vec3 points[] = {{30, 50, 20}, {70, 50, 20}};
             painter.Stroke(points, Blue);
         },
         {{{50, 50}, Blue}, {{23, 50}, Blue}, {{22, 58}, White}, {{50, 62}, White}, {{77, 50}, Blue}}},
    };
    const RenderTarget target({100, 100});
    for (const auto& [what, draw, probes] : cases) {
        target.Begin();
        glClearColor(1, 1, 1, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        {
            // Ends with the block, so that moves, clips and fades of one case don't reach the
            // next.
            const FlatPainter::Scope scope(painter);
            draw();
        }
        painter.Draw({100, 100});
        const Picture result = RenderTarget::Read({100, 100});
        for (const auto& [point, colour] : probes) {
            // Row 0 is the top, hence 99 - y. The point (50, 70) is in row 29, and its red byte is
            // at (2900 + 50) * 4 = 11800.
            const std::uint8_t* const pixel =
                &result.pixels[static_cast<std::size_t>((99 - point.y) * 100 + point.x) * 4];
            EXPECT_NEAR(pixel[0], colour.r * 255, 12) << what << " at " << point.x << ", " << point.y;
            EXPECT_NEAR(pixel[1], colour.g * 255, 12) << what << " at " << point.x << ", " << point.y;
            EXPECT_NEAR(pixel[2], colour.b * 255, 12) << what << " at " << point.x << ", " << point.y;
        }
    }
}

TEST(FlatPainter, LettersStayWhenTheirTextureGrows)
{
    const Window window("test", true);
    FlatPainter painter;
    // Lays out a large letter, then the other text before anything is drawn, and looks at the
    // alpha in the middle of the picture, where the stem of the "I" must be.
    const auto isThere = [&](const std::string& others) {
        RenderTarget painted({100, 100});
        painted.Begin();
        glClear(GL_COLOR_BUFFER_BIT);
        TextLayout letter, rest;
        letter.Set("I", {.size = 100});
        painter.Text(letter, {50, 50});
        rest.Set(others, {.size = 1});
        painter.Text(rest, {0, 0});
        painter.Draw({100, 100});
        return RenderTarget::Read({100, 100}).pixels[(50 * 100 + 50) * 4 + 3] > 200;
    };
    EXPECT_TRUE(isThere(""));
    std::string many;
    // Builds 384 different characters in UTF-8, from U+4E00 to U+4F7F. The last byte counts
    // through 64 values before the middle one moves on, and so many new glyphs make the texture
    // grow.
    for (int i = 0; i < 6 * 64; ++i)
        many += {'\xE4', static_cast<char>(0xB8 + i / 64), static_cast<char>(0x80 + i % 64)};
    EXPECT_TRUE(isThere(many));
    // The letter must also be found in the texture as it is after growing.
    EXPECT_TRUE(isThere(""));
}

TEST(Artwork, IsReadWithoutComplaint)
{
    Complaints complaints;
    for (const char* const folder : {"Icons", "Artwork"})
        for (const std::string& path : Resources::All(folder))
            EXPECT_TRUE(Artwork::Load(path)) << path;
    EXPECT_TRUE(complaints.empty());

    // An absent value, an unknown kind, a misspelt field, a colour that can't be read and a size
    // with one number: each must give no artwork and exactly one complaint.
    for (const char* const pieces : {"", R"([{ "kind": "Blob" }])", R"([{ "color": "#FFFFFF" }])",
                                     R"([{ "colour": "red" }])", R"([{ "size": [1] }])"}) {
        complaints.clear();
        EXPECT_FALSE(Artwork::FromText(R"({ "size": [9, 9], "pieces": )" + std::string(pieces) + "}", "broken"));
        EXPECT_EQ(complaints.size(), 1u) << pieces;
    }
}
