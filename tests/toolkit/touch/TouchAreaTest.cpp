/*
 * Feeds touches to a TouchArea that fills its canvas and spells what it reports in letters: D for
 * down, U for up, C for click. Each case builds a canvas from text, plays its steps one frame
 * apart and compares the letters, then switches the area off under a finger. Input and the event
 * are shared, so a case lifts its fingers and destroys its canvas before the next one begins.
 */
#include "toolkit/touch/TouchArea.h"

#include "engine/content/Template.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "kit/AllComponents.h"
#include "tests/Pass.h"

#include <gtest/gtest.h>

namespace {

class TouchAreaTest : public testing::Test {
protected:
    TouchAreaTest()
    {
        ListAllComponents();
        TouchArea::Input += {this, &TouchAreaTest::Hear};
    }
    // The event is static and outlives the fixture; a handler left on it would be called on a
    // destroyed object.
    ~TouchAreaTest() override { TouchArea::Input -= {this, &TouchAreaTest::Hear}; }

    // The value of the press picks the letter, so the letters have to stand in the order of
    // PressType.
    void Hear(TouchArea::PressType press) { heard += "DUC"[static_cast<int>(press)]; }

    World world;
    std::string heard;
};

} // namespace

TEST_F(TouchAreaTest, TellsOfPresses)
{
    using enum TouchPhase;
    struct Step {
        int finger;
        TouchPhase phase;
        float x;
    };
    // A finger may stray a little and still click: 40 units are allowed, 60 are not. In the last
    // case the second finger moves by 100 without costing the first its click.
    const struct {
        const char* what;
        const char* multiTouch;
        std::vector<Step> steps;
        const char* heard;
    } cases[] = {
        {"a click", "true", {{0, Began, 100}, {0, Ended, 100}}, "DUC"},
        {"a short way", "true", {{0, Began, 100}, {0, Moved, 140}, {0, Ended, 140}}, "DUC"},
        {"a long way", "true", {{0, Began, 100}, {0, Moved, 160}, {0, Ended, 160}}, "DU"},
        {"two fingers", "true", {{0, Began, 100}, {1, Began, 200}, {1, Ended, 200}, {0, Ended, 100}}, "DDUCUC"},
        {"only the first",
         "false",
         {{0, Began, 100}, {1, Began, 200}, {1, Moved, 300}, {1, Ended, 300}, {0, Ended, 100}},
         "DUC"},
    };
    for (const auto& [what, multiTouch, steps, expected] : cases) {
        SCOPED_TRACE(what);
        heard.clear();
        // multiTouch is text because it is pasted into the JSON as a bare true or false.
        SceneObject* const canvas =
            Template::FromText(R"({"name": "Canvas", "components": [{"type": "Canvas"}], "children": [{"name": "Area",
                "components": [{"type": "Rect", "m_anchorMin": [0, 0], "m_anchorMax": [1, 1], "m_size": [0, 0]},
                               {"type": "Image"}, {"type": "TouchArea", "m_supportMultiTouch": )"
                               + std::string(multiTouch) + "}]}]}")
                ->Instantiate();
        for (const auto& [finger, phase, x] : steps) {
            Input::Report({.finger = finger, .phase = phase, .position = {x, 400}});
            Pass(1 / 60.0);
        }
        EXPECT_EQ(heard, expected);
        EXPECT_FALSE(TouchArea::IsInputDown());

        heard.clear();
        SceneObject* const area = canvas->Children().front();
        Input::Report({.finger = 0, .phase = Began, .position = {100, 400}});
        Pass(1 / 60.0);
        EXPECT_TRUE(TouchArea::IsInputDown());
        // Switching off ends the press with an up but no click, and doing it a second time adds no
        // other up.
        area->SetActive(false);
        area->SetActive(true);
        area->SetActive(false);
        EXPECT_EQ(heard, "DU") << "when it went with a finger on it";
        Input::Report({.finger = 0, .phase = Ended, .position = {100, 400}});
        Pass(1 / 60.0);
        canvas->DestroyNow();
    }
}
