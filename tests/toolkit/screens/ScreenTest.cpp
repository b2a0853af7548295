/*
 * Drives ScreenManager through pushes, replacements and pops, and checks the stack, what is drawn
 * and what the statistics hear. The fixture writes its screens as JSON templates into
 * TestResources, together with the clips for their intros and outros, and gives the manager a
 * canvas. The stack and the statistics change at once, but a screen that leaves stays under the
 * canvas until its outro is over. OnScreen can therefore name more screens than the stack holds,
 * until Pass has let enough time run.
 */
#include "analytics/vocabulary/AnalyticEvent.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/animation/Animator.h"
#include "engine/fields/ComponentTypes.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "kit/AllComponents.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"
#include "tests/TestResources.h"
#include "toolkit/screens/ScreenManager.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A type of its own, because the specific transitions in the templates are chosen by the type of
// the next screen.
class ShopScreen : public Screen {
    BOOST_DESCRIBE_CLASS(ShopScreen, (Screen), (), (), ())
};

// What the publisher hears, as "+Home" and "-Home", and whether each showing keeps one id.
struct Statistics : AnalyticsAccess {
    void LogEvent(const AnalyticEvent& event) override
    {
        const JsonTable table = event.GetEventHashTable(true);
        const auto text = [&](const char* key) { return std::get<std::string>(table.at(key)); };
        const bool isEntered = event.GetEventType() == "screen_entered";
        heard.push_back((isEntered ? "+" : "-") + text("screen_name"));
        // The id is kept by screen name and compared when that screen is left, so a screen must be
        // left before another of the same name is entered.
        if (isEntered)
            ids[text("screen_name")] = text("screen_transition_id");
        else
            EXPECT_EQ(text("screen_transition_id"), ids[text("screen_name")]);
    }
    // Empties the list while handing it over, so each check sees only what came since the last
    // one.
    std::vector<std::string> Take() { return std::exchange(heard, {}); }

    std::vector<std::string> heard;
    std::map<std::string, std::string> ids;
};

// Each screen here takes half a second to come and a second to go.
class Screens : public testing::Test {
protected:
    Screens()
    {
        ListAllComponents();
        ListComponents<ShopScreen>();
        Time::Reset(true);
        QXConfig::Use(&config);
        Riredara::Analytics.Initialise(statistics);
        // The lengths decide the times in all tests below: 0.5 seconds to come, 1 to go, and 2 to
        // go when a ShopScreen follows.
        content.Add("Clips", R"({"Intro": {"length": 0.5}, "Outro": {"length": 1}, "Slide": {"length": 2}})");
        Add("Home", "Screen", R"("hasOutro": true, "outroAnimation": "Outro")");
        Add("Game", "Screen",
            R"("hasIntro": true, "introAnimation": "Intro", "hasOutro": true, "outroAnimation": "Outro")");
        Add("Shop", "ShopScreen", "");
        manager->SetRootCanvas(SceneObject::Create("Canvas")->Add<Canvas>());
    }
    ~Screens() override
    {
        Riredara::Clear();
        QXConfig::Use(nullptr);
    }

    // The argument becomes the generic transition and may be empty. Each template also gets a
    // specific one, which plays "Slide" when the next screen is a ShopScreen.
    void Add(const std::string& name, const std::string& type, const std::string& transition) const
    {
        content.Add(name,
                    R"({"name": ")" + name + R"(", "components": [
            {"type": "Animator", "m_clips": "Clips"}, {"type": "AnimatorHelper"},
            {"type": ")" + type
                        + R"(", "m_animator": "."},
            {"type": "ScreenTransitions", "m_genericTransition": {)"
                        + transition + R"(}, "m_specificTransitions": [
                {"screenTypeString": "ShopScreen", "transition": {"hasOutro": true, "outroAnimation": "Slide"}}]}],
            "children": [{"name": "Button", "components": [{"type": "Button"}]}]})");
    }

    // In their draw order.
    std::vector<std::string> OnScreen() const
    {
        // Screens on their way out are still active and are listed, covered ones are inactive and
        // are not. Later children are drawn over earlier ones.
        std::vector<std::string> names;
        for (const SceneObject* each : manager->GetCanvas()->Owner()->Children())
            if (each->IsActive())
                names.push_back(each->Get<Screen>()->GetScreenName());
        return names;
    }

    Complaints complaints;
    QXConfig config;
    TestResources content;
    World world;
    Statistics statistics;
    ScreenManager* manager = ScreenManager::Instance();
};

} // namespace

TEST_F(Screens, TakeTurns)
{
    Screen* const home = manager->PushScreen("Home");
    EXPECT_EQ(manager->GetCurrentScreen(), home);
    Screen* const game = manager->ReplaceScreen("Game");
    EXPECT_EQ(manager->GetCurrentScreen(), game);
    EXPECT_EQ(manager->GetScreenStackCount(), 1);
    EXPECT_FALSE(home->Owner()->GetInChildren<Button>()->IsInteractable()); // it is on its way out
    EXPECT_TRUE(game->Owner()->GetInChildren<Button>()->IsInteractable());
    // The outro of "Home" lasts 1 second: at 0.9 it is still there, at 1.1 it is gone.
    Pass(0.9);
    EXPECT_THAT(OnScreen(), ElementsAre("Home", "Game"));
    Pass(0.2);
    EXPECT_THAT(OnScreen(), ElementsAre("Game"));
    EXPECT_THAT(statistics.Take(), ElementsAre("+Home", "-Home", "+Game"));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Screens, LieOnAStack)
{
    manager->PushScreen("Home");
    // The second argument puts the new screen behind the others in draw order, though it is the
    // top of the stack.
    manager->PushScreen("Game", true);
    EXPECT_THAT(OnScreen(), ElementsAre("Game", "Home"));
    // The third argument hides the screen that was on top of the stack until now, "Game". "Home",
    // further down, stays in sight.
    manager->PushScreen("Shop", false, true);
    EXPECT_THAT(OnScreen(), ElementsAre("Home", "Shop"));
    EXPECT_THAT(statistics.Take(), ElementsAre("+Home", "+Game", "+Shop"));

    EXPECT_FALSE(manager->PushScreen("Game")); // each is there already, in sight or not
    EXPECT_FALSE(manager->ReplaceScreen("Shop"));
    EXPECT_EQ(manager->GetScreenStackCount(), 3);
    EXPECT_THAT(statistics.Take(), IsEmpty());

    // PopScreen returns the screen that is on top afterwards, not the one it removed, and that
    // screen counts as entered again.
    EXPECT_EQ(manager->PopScreen()->GetScreenName(), "Game");
    EXPECT_THAT(statistics.Take(), ElementsAre("-Shop", "+Game"));
    // Level 5 lies beyond the two screens left, so nothing is replaced and "Shop" goes on top as
    // the third.
    manager->ReplaceScreenAtStackLevel("Shop", 5);
    EXPECT_EQ(manager->GetScreenStackCount(), 3);
    manager->ReplaceAllScreens("Home");
    // The stack is left from top to bottom before the new screen is entered. That is why "Home"
    // may follow although a "Home" was on the stack.
    EXPECT_THAT(statistics.Take(), ElementsAre("+Shop", "-Shop", "-Game", "-Home", "+Home"));
    // The last screen may be popped, which gives null. A further pop, on the empty stack, throws.
    EXPECT_FALSE(manager->PopScreen());
    Pass(1.2);
    EXPECT_THAT(OnScreen(), IsEmpty());
    EXPECT_THROW(manager->PopScreen(), std::logic_error);
}

TEST_F(Screens, GoAtOnceIfTheirOutroCantBegin)
{
    // No clip is called "Fly", so this outro can't be found when the screen has to leave.
    Add("Odd", "Screen", R"("hasOutro": true, "outroAnimation": "Fly")");
    manager->PushScreen("Home");
    manager->PushScreen("Odd", false, true); // covers the one below, which can't play anything now
    manager->ReplaceAllScreens("Game");
    // Had either outro been waited for, a screen would still be here after 0.1 seconds.
    Pass(0.1);
    EXPECT_THAT(OnScreen(), ElementsAre("Game"));
    // Children also counts inactive objects, so the covered "Home" must be destroyed and not just
    // out of sight.
    EXPECT_EQ(manager->GetCanvas()->Owner()->Children().size(), 1u);
    EXPECT_EQ(complaints.size(), 1u); // of the missing state
}

TEST_F(Screens, GoInTheWayThatFitsTheNextOne)
{
    manager->PushScreen("Home");
    manager->ReplaceScreen("Shop");
    // The generic outro would be over after 1 second. "Home" is still there at 1.9 and gone at
    // 2.1, so it was the slide of 2 seconds that played.
    Pass(1.9);
    EXPECT_THAT(OnScreen(), ElementsAre("Home", "Shop"));
    Pass(0.2);
    EXPECT_THAT(OnScreen(), ElementsAre("Shop"));
}

TEST_F(Screens, WaitBeforeTheyComeAndAfterTheyWent)
{
    Add("Slow", "Screen", R"("hasIntro": true, "introAnimation": "Intro", "waitBeforeIntroTime": 0.5,
                             "stayAliveAfterOutroTime": 1)");
    const auto isComing = [](const Screen* screen) { return screen->GetAnimator()->GetCurrentStateName() == "Intro"; };
    Screen* const shown = manager->PushScreen("Slow");
    const Button& button = *shown->Owner()->GetInChildren<Button>();
    // The intro waits for 0.5 seconds: at 0.4 it hasn't begun, at 0.6 it has.
    Pass(0.4);
    EXPECT_FALSE(isComing(shown));
    EXPECT_FALSE(button.IsInteractable()); // nobody sees it yet
    Pass(0.2);
    EXPECT_TRUE(isComing(shown));
    EXPECT_TRUE(button.IsInteractable());

    // Counted from here, the first "Slow" has no outro and stays until 1.0. The second is replaced
    // at 0.2, still waiting for its intro, and stays until 1.2. At 0.9 both are there, at 1.3
    // neither.
    Screen* const left = manager->ReplaceAllScreens("Slow");
    Pass(0.2);
    manager->ReplaceAllScreens("Game");
    Pass(0.7);
    EXPECT_THAT(OnScreen(), ElementsAre("Slow", "Slow", "Game"));
    // Its wait would have ended at 0.5, but a screen that has been told to leave must not begin
    // its intro.
    EXPECT_FALSE(isComing(left));
    Pass(0.4);
    EXPECT_THAT(OnScreen(), ElementsAre("Game"));
}

TEST_F(Screens, StayAwayUntilTheyComeAgainWhenTheyAreUncovered)
{
    Add("Slow", "Screen", R"("hasIntro": true, "introAnimation": "Intro", "waitBeforeIntroTime": 0.5)");
    // The screen stays on the stack while "Game" lies over it, so this reference is good for the
    // whole test.
    const CanvasGroup& look = *manager->PushScreen("Slow")->Get<CanvasGroup>();
    // A wait of 0.5 seconds and an intro of 0.5 end at 1.0, so at 1.2 the screen is fully there.
    Pass(1.2);
    EXPECT_EQ(look.Alpha(), 1);
    manager->PushScreen("Game");
    manager->PopScreen();
    Pass(0.1);
    // Once uncovered, the screen goes through its wait again and must not be seen before its
    // intro, or it would flash up first.
    EXPECT_EQ(look.Alpha(), 0);
    Pass(1.2);
    EXPECT_EQ(look.Alpha(), 1);
}

TEST_F(Screens, AreRefusedWithoutATemplateOrACanvas)
{
    // "Clips" exists but is no screen template, "Nothing" doesn't exist at all. Both are refused
    // in the same way.
    EXPECT_THROW(manager->PushScreen("Clips"), std::invalid_argument);
    EXPECT_THROW(manager->ReplaceScreen("Nothing"), std::invalid_argument);
    manager->SetRootCanvas(nullptr);
    EXPECT_THROW(manager->ReplaceAllScreens("Home"), std::logic_error);
    // A refused call must not leave a half-made entry on the stack.
    EXPECT_EQ(manager->GetScreenStackCount(), 0);
}
