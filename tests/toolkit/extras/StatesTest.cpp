/*
 * Checks two helpers that follow states over time. The state machine takes requests at any moment
 * but carries them out in its next Update, and a string of words records which callbacks ran in
 * which order. The animator helper plays clips of known lengths and reports their ends through
 * callbacks gathered in a list. Both depend on a clock that the tests reset and then advance
 * themselves.
 */
#include "engine/scene/World.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"
#include "toolkit/extras/StateMachine.h"
#include "toolkit/widgets/AnimatorHelper.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(StateMachine, SwitchesWhenItsOwnerSteps)
{
    // COUNT is no state of its own; it tells the machine how many there are.
    enum class Bell { SILENT, RINGING, COUNT };
    Time::Reset(true);
    std::string told;
    const auto tell = [&told](const char* what) { return [&told, what] { told += what; }; };
    StateMachine<Bell> bell(Bell::COUNT);
    const auto ring = [&bell] { EXPECT_EQ(bell.GetStateTime(), 0); };
    bell.RegisterState(Bell::SILENT, tell("in "), tell("up "), tell("out "));
    // This update asks for another state while the machine is still inside its own Update. The
    // callbacks stand in the order enter, update, exit, fixed update.
    bell.RegisterState(
        Bell::RINGING, ring, [&] { bell.SetState(Bell::SILENT); }, tell("stop "), tell("fixed "));
    // No state has been entered yet, so this must pass without calling anything.
    bell.FixedUpdate();
    bell.SetState(Bell::SILENT);
    EXPECT_FALSE(bell.IsState(Bell::SILENT));
    const auto pass = [&] {
        Time::Advance(1 / 60.0);
        bell.Update();
    };
    pass();
    // Entering and the first update happen in the same step.
    EXPECT_EQ(told, "in up ");
    EXPECT_EQ(bell.GetStateTime(), 0);
    EXPECT_EQ(static_cast<int>(bell.GetLastState()), -1);

    bell.SetState(Bell::RINGING);
    // The last request wins. As it names the current state, nothing is left or entered and just
    // one more "up " is added.
    bell.SetState(Bell::SILENT); // which it is
    pass();
    EXPECT_EQ(told, "in up up ");
    EXPECT_GT(bell.GetStateTime(), 0);

    bell.SetState(Bell::RINGING);
    pass();
    EXPECT_TRUE(bell.IsState(Bell::RINGING)); // though it has asked for the other one
    bell.FixedUpdate();
    pass();
    // The third step leaves SILENT with "out ", FixedUpdate adds "fixed ", and the fourth step
    // carries out the request made while ringing: "stop in up ".
    EXPECT_EQ(told, "in up up out fixed stop in up ");
}

namespace {

class AnimatorHelperTest : public testing::Test {
protected:
    AnimatorHelperTest()
    {
        Time::Reset(true);
        panel->Add<Animator>()->SetClips(clips.get());
        helper = panel->Add<AnimatorHelper>();
    }

    Callback<> Tell(const char* what)
    {
        return [this, what] { told.push_back(what); };
    }

    Complaints complaints;
    World world;
    Keep<const ClipLibrary> clips = ClipLibrary::FromText(
        R"({"first": "Idle", "Idle": {"length": 1, "loop": true}, "Intro": {"length": 0.5}, "Empty": {}})", "test");
    SceneObject* panel = SceneObject::Create("panel");
    AnimatorHelper* helper;
    std::vector<std::string> told;
};

} // namespace

TEST_F(AnimatorHelperTest, TellsTheEndOfAStateOnce)
{
    EXPECT_TRUE(helper->Play("Intro", Tell("forgotten")));
    Pass(0.2f);
    // Playing the same state again starts the clip anew and drops the earlier callback. After 0.45
    // more seconds the old run would be at 0.65 and over, the new one is still short of 0.5.
    helper->Play("Intro", Tell("intro"));
    EXPECT_THAT(told, ElementsAre());
    Pass(0.45f);
    EXPECT_THAT(told, ElementsAre());
    Pass(2);
    EXPECT_THAT(told, ElementsAre("intro"));
    // A looping clip reports the end of its first round, here after one second. The callback
    // itself starts the next state, whose callback must survive this; a clip without length is
    // over within the 0.1 seconds left.
    helper->Play("Idle", [this] {
        told.push_back("idle");
        helper->Play("Empty", Tell("empty"));
    });
    Pass(0.5f);
    EXPECT_EQ(helper->GetCurrentStateName(), "Idle");
    Pass(0.6f);
    EXPECT_THAT(told, ElementsAre("intro", "idle", "empty"));
}

TEST_F(AnimatorHelperTest, GoesOnAfterItsObjectWasAway)
{
    helper->Play("Intro", Tell("intro"));
    Pass(0.3f);
    panel->SetActive(false);
    // Time spent inactive doesn't count: the clip goes on from 0.3, stands at 0.4 after the next
    // wait and passes its end at 0.5 in the one after.
    Pass(3);
    panel->SetActive(true);
    Pass(0.1f);
    EXPECT_THAT(told, ElementsAre());
    Pass(0.2f);
    EXPECT_THAT(told, ElementsAre("intro"));
}

TEST_F(AnimatorHelperTest, RefusesWhatCantBePlayed)
{
    Pass(0.1f);
    EXPECT_FALSE(helper->Play("Outro", Tell("outro")));
    // Idle is playing already as the library's first state, and with true as the last argument it
    // isn't begun again.
    EXPECT_FALSE(helper->Play("Idle", Tell("idle"), 0, true));
    helper->StopAnimator();
    EXPECT_FALSE(helper->Play("Intro", Tell("intro")));
    helper->GetAnimator()->SetEnabled(true);
    panel->SetActive(false);
    EXPECT_FALSE(helper->Play("Intro", Tell("intro")));
    panel->SetActive(true);
    // From here on the helper knows Idle alone, so Intro is refused although the library has it.
    helper->SetStates({"Idle"});
    EXPECT_FALSE(helper->Play("Intro", Tell("intro")));
    Pass(1);
    EXPECT_THAT(told, ElementsAre());
    // Five refusals, five complaints, and none of the refused callbacks has run.
    EXPECT_EQ(complaints.size(), 5u);
}
