/*
 * Shows one graphic at a time on a canvas, lets time or touches work on it and counts the pixels
 * that are no longer white. Graphics are made from template text, so their types are listed in the
 * fixture first. Each count paints the whole screen anew into a fresh target, so it shows the
 * state at that moment.
 */
#include "engine/content/Template.h"
#include "engine/core/Random.h"
#include "engine/drawing/FlatPainter.h"
#include "engine/drawing/RenderTarget.h"
#include "engine/fields/ComponentTypes.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Scribble.h"
#include "engine/window/Display.h"
#include "engine/window/Window.h"
#include "tests/Pass.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

// What a graphic shows on the screen, where it stands in the middle.
class GraphicTest : public testing::Test {
protected:
    GraphicTest()
    {
        Time::Reset(true);
        ListComponents<Rect, Scribble, Particles>();
        canvas->Add<Canvas>();
    }

    // Takes the JSON of one component and puts it beside a Rect of 200 by 200. The reference is
    // good only while the shown object lives.
    template <class T> T& Show(const std::string& fields)
    {
        SceneObject* const shown =
            Template::FromText(R"({ "name": "shown", "components": [ { "type": "Rect", "m_size": [200, 200] }, )"
                               + fields + " ] }")
                ->Instantiate(canvas);
        return *shown->Get<T>();
    }

    // How many pixels of a part of the screen are not white.
    long Painted(glm::ivec2 from = {0, 0}, glm::ivec2 to = Display::ReferenceSize)
    {
        const glm::ivec2 size = Display::ReferenceSize;
        const RenderTarget target(size);
        target.Begin();
        glClearColor(1, 1, 1, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        Canvas::PaintScreen(painter);
        painter.Draw(size);
        const Picture picture = RenderTarget::Read(size);
        long painted = 0;
        for (int y = from.y; y < to.y; ++y)
            for (int x = from.x; x < to.x; ++x) {
                // Points count upwards but the picture starts with its top row, so y is turned
                // over.
                const auto* const pixel = &picture.pixels[static_cast<std::size_t>((size.y - 1 - y) * size.x + x) * 4];
                // The darkest channel decides, so a pure colour counts as painted while an almost
                // white pixel doesn't.
                painted += std::min({pixel[0], pixel[1], pixel[2]}) < 250;
            }
        return painted;
    }

    // The order of these members matters: the window comes before the painter that draws in it,
    // and the world before the canvas created in it.
    const Window window{"test", true};
    World world;
    FlatPainter painter;
    SceneObject* canvas = SceneObject::Create("canvas");
};

} // namespace

TEST_F(GraphicTest, InkIsWhereverTheFingerWas)
{
    auto& ink = Show<Scribble>(R"({ "type": "Scribble", "m_colour": "#000000" })");
    const auto draw = [](std::initializer_list<glm::vec2> points) {
        // All touches are reported before any time passes, so the whole stroke falls into one
        // frame.
        Input::Report({0, TouchPhase::Began, *points.begin()});
        for (const glm::vec2 point : points)
            Input::Report({0, TouchPhase::Moved, point});
        Input::Report({0, TouchPhase::Ended, *(points.end() - 1)});
        Pass(0.1);
    };
    draw({{200, 500}, {250, 420}, {350, 540}}); // faster than a frame
    EXPECT_GT(Painted({245, 410}, {255, 430}), 50); // the bend
    // A straight line from the first point to the last would cross here, at about y 519. Empty
    // space shows that the middle point wasn't skipped.
    EXPECT_EQ(Painted({265, 500}, {275, 540}), 0);
    ink.Clear();
    ink.Clear(); // twice is no sooner
    // Clearing takes a moment: the ink still shows right after the call and is gone 0.2 seconds
    // later.
    EXPECT_GT(Painted(), 50);
    Pass(0.2);
    EXPECT_EQ(Painted(), 0);
    draw({{200, 500}}); // a dot
    EXPECT_GT(Painted({190, 490}, {210, 510}), 50);
    ink.Owner()->SetActive(false);
    ink.Owner()->SetActive(true);
    EXPECT_EQ(Painted(), 0);
    ink.SetCanDraw(false);
    draw({{200, 500}, {250, 420}});
    EXPECT_EQ(Painted(), 0);
}

TEST_F(GraphicTest, ParticlesFlyAndGo)
{
    Random::Seed(3);
    // Both ends of the range are 1, so every particle lives for one second: seen at 0.3, gone at
    // 1.3.
    auto& confetti = Show<Particles>(R"({ "type": "Particles", "m_colours": ["#000000"], "m_life": [1, 1] })");
    Pass(0.3);
    const long first = Painted();
    EXPECT_GT(first, 1000);
    Pass(1);
    EXPECT_EQ(Painted(), 0);
    Random::Seed(3);
    confetti.Owner()->SetActive(false);
    confetti.Owner()->SetActive(true); // anew, and with the same seed the same
    Pass(0.3);
    EXPECT_EQ(Painted(), first);
    // Removed so that its particles don't count among those of the next graphic.
    confetti.Owner()->DestroyNow();

    // With no particles at the start, all that is seen later comes from the steady 20 a second.
    Show<Particles>(R"({ "type": "Particles", "m_colours": ["#000000"], "m_count": 0, "m_perSecond": 20 })");
    EXPECT_EQ(Painted(), 0);
    Pass(5);
    EXPECT_GT(Painted(), 1000);
}
