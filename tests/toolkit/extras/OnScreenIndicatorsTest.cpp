/*
 * Drives on-screen indicators through a small real scene: a canvas, an arrow model, a camera and
 * one target object. The fixture builds the canvas from template text, into which each test
 * splices the fields it cares about. A test then registers the child as a target and moves it
 * about with a helper that waits and puts the arrow's place into words. Since that helper reads
 * the first arrow under the indicators, a target has to be added before it is called.
 */
#include "toolkit/extras/OnScreenIndicators.h"

#include "engine/scene/World.h"
#include "kit/AllComponents.h"
#include "tests/Pass.h"
#include "tests/TestResources.h"

#include <gtest/gtest.h>

namespace {

class Indicators : public testing::Test {
protected:
    Indicators()
    {
        ListAllComponents();
        content.Add("Arrow", R"({"name": "Arrow", "components": [{"type": "Rect"}]})");
    }

    // The fields are pasted right behind "m_rotate": true, so a text that isn't empty has to start
    // with a comma.
    OnScreenIndicators& Make(const std::string& fields)
    {
        return *Template::FromText(R"({"name": "Canvas", "components": [{"type": "Canvas"}], "children": [
            {"name": "Indicators", "components": [
                {"type": "Rect", "m_anchorMin": [0, 0], "m_anchorMax": [1, 1], "m_size": [0, 0]},
                {"type": "OnScreenIndicators", "m_model": "Arrow", "m_rotate": true)"
                                   + fields + "}]}]}")
                    ->Instantiate()
                    ->GetInChildren<OnScreenIndicators>();
    }
    // Where the only one is, as a share of the way to the edge; nothing if it is hidden.
    std::string After(const OnScreenIndicators& indicators, glm::vec3 target)
    {
        // Six seconds let the arrow finish its gliding, so what is read is where it comes to rest.
        child->SetPosition(target);
        Pass(6);
        const SceneObject& arrow = *indicators.Owner()->Children().front();
        const glm::vec2 at = glm::vec2(arrow.Position()) / glm::vec2(270 - 50, 480 - 50);
        // A share beyond 0.99 counts as the edge: to the right that is x above 217.8 of 220. The
        // vertical word comes first, as in "at top left", and a bare "at" means shown but at no
        // edge.
        const auto side = [](float share, const char* low, const char* high) {
            return share < -0.99f ? low : share > 0.99f ? high : "";
        };
        return arrow.IsActive() ? "at" + std::string(side(at.y, " bottom", " top")) + side(at.x, " left", " right")
                                : "hidden";
    }

    TestResources content;
    // Members are made from top to bottom, so the world exists before the camera and the child are
    // created in it.
    World world;
    Camera* camera = SceneObject::Create("Camera")->Add<Camera>(); // looks along +Z
    SceneObject* child = SceneObject::Create("Child");
};

} // namespace

TEST_F(Indicators, StandAtTheEdgeWhereTheirTargetIs)
{
    OnScreenIndicators& indicators = Make("");
    int entered = 0, left = 0;
    child->SetPosition({9, 0, 5});
    indicators.AddTarget(child, {.enterScreenCallback = [&] { ++entered; }, .exitScreenCallback = [&] { ++left; }});
    EXPECT_EQ(After(indicators, {9, 0, 5}), "at right");
    EXPECT_EQ(indicators.Owner()->Children().front()->EulerAngles().z, 270); // its upper end points there
    // A target that is outside from the beginning has not left the screen, so no exit is told.
    EXPECT_EQ(left, 0);
    EXPECT_EQ(After(indicators, {0, 0, 5}), "hidden");
    EXPECT_EQ(After(indicators, {-9, 9, 5}), "at top left");
    // Dividing 9 by the negative depth -5 would mirror the target to the left; the arrow has to
    // keep to the true side.
    EXPECT_EQ(After(indicators, {9, 0, -5}), "at right"); // behind the camera
    EXPECT_EQ(After(indicators, {0, 0.1f, -5}), "at top");
    child->SetActive(false);
    EXPECT_EQ(After(indicators, {9, 0, 5}), "hidden") << "it is away";
    child->SetActive(true);
    EXPECT_EQ(After(indicators, {0, 0, 5}), "hidden");
    // The target comes to rest in view twice, before and after its inactive spell, yet each
    // callback may have run just once.
    EXPECT_EQ(entered, 1);
    EXPECT_EQ(left, 1);
    child->DestroyNow();
    // The arrow goes in a later step, when the indicators find their target destroyed.
    Pass(0.1);
    EXPECT_TRUE(indicators.Owner()->Children().empty());
}

TEST_F(Indicators, StandOverTheirTargetIfTheyShould)
{
    OnScreenIndicators& indicators = Make(R"(, "m_clearOnScreenExit": true)");
    const int id = indicators.AddTarget(child);
    EXPECT_EQ(After(indicators, {0, 0, 5}), "at");
    child->SetPosition({0.5f, 0, 5});
    // A single frame instead of the helper's six seconds catches the arrow while it is still
    // moving.
    Pass(1 / 60.0);
    EXPECT_NEAR(indicators.Owner()->Children().front()->Position().x, 148, 1) << "it lags behind";
    // AddTarget gives an id but toggling takes an index, so the id is translated first. Without a
    // second argument the shown indicator is switched off; true switches it on again.
    indicators.ToggleIndicator(indicators.GetIndicatorIndex(id));
    EXPECT_EQ(After(indicators, {0, 0, 5}), "hidden");
    indicators.ToggleIndicator(indicators.GetIndicatorIndex(id), true);
    EXPECT_EQ(After(indicators, {9, 0, 5}), "hidden");
    EXPECT_EQ(After(indicators, {0, 0, 5}), "at");
    indicators.Hide();
    EXPECT_EQ(After(indicators, {0, 0, 5}), "hidden");
}

TEST_F(Indicators, LetATargetGoALittleOutOfThePicture)
{
    OnScreenIndicators& indicators = Make(R"(, "m_tolerance": 0.4)");
    indicators.AddTarget(child);
    // At depth 5 the limit beside lies between 1.4 and 2, the one above between 2.2 and 2.6, as
    // the picture is taller than it is wide.
    EXPECT_EQ(After(indicators, {1.4f, 0, 5}), "hidden");
    EXPECT_EQ(After(indicators, {2, 0, 5}), "at right");
    EXPECT_EQ(After(indicators, {0, 2.2f, 5}), "hidden"); // as far above as beside
    EXPECT_EQ(After(indicators, {0, 2.6f, 5}), "at top");
}

TEST_F(Indicators, PointToWhereTheirTargetComesIntoSight)
{
    OnScreenIndicators& indicators = Make(R"(, "m_projectDirection": true, "m_projectionStep": 0.1)");
    child->SetEulerAngles({0, 90, 0}); // it walks to the right
    indicators.AddTarget(child);
    // At height 9 the way to the right never crosses the picture, so the arrow stays where it
    // would be without projection.
    EXPECT_EQ(After(indicators, {-9, 9, 5}), "at top left"); // it will pass above
    EXPECT_EQ(After(indicators, {-9, 0, 5}), "at left");
    EXPECT_EQ(After(indicators, {0, 0, 5}), "hidden");
    // Walking on from here leads further away, so again the target's own side is marked.
    EXPECT_EQ(After(indicators, {9, 0, 5}), "at right");
}
