/*
 * Runs an Animator through small clip libraries written as JSON and measures what becomes of an
 * object named Arm and of a Lamp beside the animator. Play and CrossFade only ask for a state; the
 * next step or Advance makes it current and writes its pose. Step moves the shared clock and then
 * all animators, while Advance moves a single animator by a given time, without the clock. The
 * last two tests go on to Ticklish, which plays a state when tapped, and Gaze, which turns a face
 * towards a touch.
 */
#include "engine/animation/Gaze.h"
#include "engine/animation/Ticklish.h"
#include "engine/content/Template.h"
#include "engine/drawing/Camera.h"
#include "engine/fields/ComponentTypes.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/PointerEvent.h"
#include "engine/window/Display.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"
#include "tests/TestResources.h"

#include <gtest/gtest.h>

namespace {

// Shows what clips do to a component: events such as "Ring(i)" append to rung, which thus tells
// both their number and their order, and a track changes m_colour.
class Lamp : public Component {
public:
    void Ring(const std::string& what) { rung += what; }
    void OnFieldsChanged() override { ++changes; }

    Colour m_colour{0x000000};
    std::string rung;
    int changes = 0;

    // Clips reach Ring and m_colour by name through this list, so both have to stay in it.
    BOOST_DESCRIBE_CLASS(Lamp, (Component), (Ring, m_colour), (), ())
};

// Plays as soon as something switches it on.
class Eager : public Component {
public:
    void OnEnabled() override
    {
        // This can run while that same animator is in the middle of a step, namely when its own
        // pose switches this object on. Both calls then enter the animator a second time.
        auto& animator = *Owner()->GetInParents<Animator>();
        animator.Play("Wave");
        animator.Advance(0);
    }
};

class Patient : public Component {
public:
    // The state is taken by value, so that the coroutine keeps its own copy for as long as it
    // waits.
    Routine WaitFor(PlayedState played) { co_await Finished(played); }
};

// A key is a time, a value and perhaps the name of an easing. The numbers expected below follow
// from these: Idle swings the arm to 40 degrees and back in a second, Wave holds it at 100 while
// it rises from 1 to 2 in half a second, and Leave goes 2 along z while turning by 90 degrees.
// Whoever changes a key has to work them out again.
constexpr const char* Clips = R"json({
    "first": "Idle",
    "Idle": { "length": 1, "loop": true, "tracks": { "Arm:rotation": [[0, [0, 0, 0]], [0.5, [0, 0, 40]], [1, [0, 0, 0]]] },
              "events": [[0.5, "Ring(i)"]] },
    "Wave": { "length": 0.5, "tracks": { "Arm:rotation": [[0, [0, 0, 100]]], "Arm:position": [[0, [0, 1, 0]], [0.5, [0, 2, 0], "Linear"]],
                                         "Lamp.m_colour": [[0, "#000000"], [0.5, "#FFFFFF", "Linear"]] } },
    "Breathe": { "length": 1, "loop": true, "tracks": { "Arm:rotation": [[0, [0, 0, 5]]], "Arm:scale": [[0, 2]] } },
    "Wake": { "tracks": { "Arm:child": [[0, "Hand"]], "Arm:active": [[0, true]] } },
    "Hide": { "tracks": { "Hand:active": [[0, false]] } },
    "Leave": { "tracks": { "Arm:position": [[0, [0, 0, 0]], [1, [0, 0, 2]]], "Arm:rotation": [[0, [0, 0, 0]], [1, [0, 90, 0]]] } },
    "Empty": {}
})json";

class AnimatorTest : public testing::Test {
protected:
    AnimatorTest()
    {
        Time::Reset(true);
        ListComponents<Lamp, Animator>();
        SceneObject* const body = SceneObject::Create("body");
        arm = SceneObject::Create("Arm", body);
        // No clip sets this position, so finding it again proves that the animator has left it
        // alone or put it back.
        arm->SetPosition({5, 0, 0});
        lamp = body->Add<Lamp>();
        animator = body->Add<Animator>();
        animator->SetClips(library.get());
        // Lets no time pass but makes the first state, Idle, current before a test begins.
        Step(0);
    }

    void Step(float seconds)
    {
        // The clock goes first, because the animators take the length of their step from it.
        Time::Advance(seconds);
        Animator::StepAll();
    }
    float Turn() const { return arm->EulerAngles().z; }

    World world;
    Keep<const ClipLibrary> library = ClipLibrary::FromText(Clips, "test");
    SceneObject* arm;
    Lamp* lamp;
    Animator* animator;
};

} // namespace

TEST_F(AnimatorTest, RootMotionLeadsTheObjectToWhereItsPartWouldGo)
{
    // With root motion on, the movement meant for this part goes to the animator's object instead.
    animator->SetAvatar(arm);
    animator->SetRootMotion(true);
    for (int time = 0; time < 2; ++time) {
        animator->CrossFade("Leave", 0.2f);
        // Forty steps of 0.03 make 1.2 seconds, enough for the whole second of Leave.
        for (int step = 0; step < 40; ++step)
            Step(0.03f);
    }
    const SceneObject& body = *animator->Owner();
    // The first pass leads 2 along z and turns by 90 degrees, so the second leads 2 along x and
    // ends at 180.
    EXPECT_LT(glm::distance(body.Position(), glm::vec3(2, 0, 2)), 1e-3f);
    EXPECT_NEAR(body.EulerAngles().y, 180, 0.1f);
    EXPECT_EQ(arm->Position(), glm::vec3(5, 0, 0));

    animator->SetAvatar(nullptr);
    // Starts at the end of the state, where the last key puts the arm itself at 2 along z.
    animator->Play("Leave", 0, 1);
    Step(0.1f);
    EXPECT_EQ(arm->Position(), glm::vec3(0, 0, 2));
}

TEST_F(AnimatorTest, AStateBecomesCurrentAtTheNextStep)
{
    EXPECT_EQ(library->mistakes, std::vector<std::string>());
    EXPECT_TRUE(animator->IsCurrent("Idle"));
    EXPECT_TRUE(animator->Play("Wave", 0, 0.5f));
    EXPECT_TRUE(animator->IsCurrent("Idle"));
    Step(0.01f);
    EXPECT_TRUE(animator->IsCurrent("Wave"));
    // The step that makes a state current shows its starting point and doesn't add its own 0.01
    // seconds.
    EXPECT_FLOAT_EQ(animator->NormalisedTime(), 0.5f);
    // Halfway through Wave the height lies between 1 and 2 and the colour between black and white.
    EXPECT_NEAR(arm->Position().y, 1.5f, 1e-5f);
    EXPECT_NEAR(lamp->m_colour.g, 0.5f, 1e-5f);

    // An unknown state is refused and Wave goes on. One second is two lengths of it, so the time
    // runs on from 0.5 to 2.5 although Wave doesn't loop.
    EXPECT_FALSE(animator->Play("Dance"));
    for (int i = 0; i < 60; ++i)
        Step(1 / 60.0f);
    EXPECT_NEAR(animator->NormalisedTime(), 2.5f, 1e-3f);
    EXPECT_NEAR(arm->Position().y, 2, 1e-5f); // the last pose stays

    animator->Play("Empty");
    Step(1 / 60.0f);
    // A state without any content counts as finished at once.
    EXPECT_EQ(animator->NormalisedTime(), 1);
}

TEST_F(AnimatorTest, ALoopIsNoLessSmoothAfterAWeek)
{
    // At 604800 seconds neighbouring floats lie a sixteenth of a second apart, so adding a
    // sixtieth to such a sum would change nothing and the loop would stand still.
    animator->Advance(7 * 86400);
    for (int i = 0; i < 15; ++i)
        Step(1 / 60.0f);
    // A quarter of a second into the loop, the arm is halfway to 40 degrees.
    EXPECT_NEAR(Turn(), 20, 1);
}

TEST_F(AnimatorTest, WhatTheStatesDontTouchBelongsToOthers)
{
    SceneObject* const hand = SceneObject::Create("Hand", arm);
    const auto play = [&](const char* state) {
        // The fade takes a tenth of a second and the steps a whole one, so the new state is alone
        // by the end.
        animator->CrossFade(state, 0.1f);
        for (int i = 0; i < 60; ++i)
            Step(1 / 60.0f);
    };
    play("Wave");
    play("Empty");
    EXPECT_EQ(arm->Position(), glm::vec3(5, 0, 0)); // put back as it was
    EXPECT_NEAR(Turn(), 0, 1e-2f);

    play("Idle");
    for (int x = 0; x <= 5; ++x) { // a walk while the arm swings
        // Idle has a track for the rotation only, so the position may be set from outside while it
        // plays.
        arm->SetPosition({x, 0, 3});
        Step(1 / 60.0f);
    }
    EXPECT_EQ(arm->Position(), glm::vec3(5, 0, 3));
    play("Wave");
    play("Idle");
    // Wave has moved the arm in between. What comes back is the place it had just before Wave, not
    // the one from the start of the test.
    EXPECT_EQ(arm->Position(), glm::vec3(5, 0, 3)); // as others had left it before

    play("Hide");
    EXPECT_FALSE(hand->IsActive());
    hand->SetActive(true); // the last pose is free to be changed
    Step(1 / 60.0f);
    play("Idle");
    EXPECT_TRUE(hand->IsActive()); // and what others have changed stays
}

TEST_F(AnimatorTest, WhoeverWaitsForAStateAlwaysGoesOn)
{
    const Complaints complaints; // about the state that isn't there
    // The waiting routine runs on an object of its own, so switching off or destroying the
    // animator's object can't be what stops it.
    auto* const friendOfLamp = SceneObject::Create("friend")->Add<Patient>();
    // How many tenths of a second the wait takes if something happens after the first.
    const auto wait = [&](const char* state, auto happens) {
        const RoutineHandle waiting = friendOfLamp->StartRoutine(friendOfLamp->WaitFor(animator->Play(state)));
        int tenths = 0;
        // The limit turns a wait that would never end into a wrong number instead of a hanging
        // test.
        while (waiting.IsRunning() && tenths < 20) {
            Pass(0.1);
            if (++tenths == 1)
                happens();
        }
        return tenths;
    };
    const auto nothing = [] {};
    // Wave lasts five tenths, and one more goes by because the state begins only at the next step.
    // Idle takes ten and one for the same reason.
    EXPECT_EQ(wait("Wave", nothing), 6);
    EXPECT_EQ(wait("Idle", nothing), 11); // a loop ends with its first pass
    // There is no such state, so nothing is left to wait for.
    EXPECT_EQ(wait("Dance", nothing), 1);
    // The change comes after the first tenth, and the wait ends within the second instead of
    // lasting for all eleven.
    EXPECT_EQ(wait("Idle", [&] { animator->Play("Empty"); }), 2);
    EXPECT_EQ(wait("Idle", [&] { animator->SetEnabled(false); }), 2);
    animator->SetEnabled(true);
    EXPECT_EQ(wait("Idle", [&] { animator->Owner()->SetActive(false); }), 2);
    animator->Owner()->SetActive(true);
    // This comes last, since the fixture's animator, lamp and arm are gone afterwards.
    EXPECT_EQ(wait("Idle", [&] { animator->Owner()->DestroyNow(); }), 2);
}

TEST_F(AnimatorTest, WhatAStateSwitchesOnMayPlayAtOnce)
{
    SceneObject* const hand = SceneObject::Create("Hand", arm);
    // Switched off before Eager is added, so that Wave is started by the clip and not by the
    // setup.
    hand->SetActive(false);
    hand->Add<Eager>();
    animator->Play("Wake");
    // Wake becomes current and switches Hand on, whose Eager asks for Wave in the midst of this
    // very step.
    Step(0);
    Step(0);
    EXPECT_TRUE(animator->IsCurrent("Wave"));
    // Had the interrupted step gone on to write its own pose, the arm wouldn't be at 100.
    EXPECT_NEAR(Turn(), 100, 1e-2f);
}

TEST_F(AnimatorTest, LoopsTellTheirEventsEachPass)
{
    // These steps make 2.5 seconds, with events at 0.5, 1.5 and 2.5. The arm is then at the top of
    // its swing, 40 degrees.
    for (int i = 0; i < 150; ++i)
        Step(1 / 60.0f);
    EXPECT_EQ(lamp->rung, "iii");
    EXPECT_NEAR(Turn(), 40, 1e-2f);
    animator->SetSpeed(0);
    Step(1);
    EXPECT_NEAR(Turn(), 40, 1e-2f);
}

TEST_F(AnimatorTest, TheVeryFirstAndLastMomentsAreTold)
{
    const auto clips = ClipLibrary::FromText(
        R"json({ "Open": { "length": 0.6, "events": [[0, "Ring(a)"], [0.6, "Ring(z)"]] }, "Close": {} })json", "test");
    animator->SetClips(clips.get());
    // Each step size has to give "az": the event at 0 mustn't be passed over at the start, and the
    // one at 0.6 must ring just once, even if rounding leaves the sum a little short of it.
    for (const float step : {0.3f, 1 / 60.0f, 1 / 90.0f}) { // whose sums meet the last moment, or just miss it
        lamp->rung.clear();
        animator->Play("Open");
        do
            animator->Advance(step);
        while (animator->NormalisedTime() < 1);
        animator->Play("Close"); // whoever sees the end may play the next state at once
        animator->Advance(1);
        EXPECT_EQ(lamp->rung, "az") << step;
    }
}

TEST_F(AnimatorTest, StatesFadeIntoEachOther)
{
    animator->CrossFade("Wave", 0.5f);
    // Begins the fade without using any of its half second.
    Step(0);
    Step(1 / 30.0f); // scaled time takes no longer steps
    // A thirtieth of a second is a fifteenth of the fade, which makes about 6.7 degrees; the
    // tolerance leaves room for the swing of Idle.
    EXPECT_NEAR(Turn(), 7, 1); // a fifteenth of the way to 100 degrees
    for (int i = 0; i < 15; ++i)
        Step(1 / 30.0f);
    EXPECT_NEAR(Turn(), 100, 1e-2f);

    animator->Owner()->SetActive(false);
    // An object that has been switched off and on again starts with the first state, not with the
    // one it was in.
    animator->Owner()->SetActive(true);
    Step(0);
    EXPECT_TRUE(animator->IsCurrent("Idle"));
}

TEST_F(AnimatorTest, NoLimbJumpsWhereEachStateTakesItsTime)
{
    // The setting m_leastFade makes a plain Play fade too, here for 0.2 seconds, where it would
    // otherwise switch at once.
    SceneObject* const body = Template::FromText(R"json({ "children": [{ "name": "Arm" }], "components": [
        { "type": "Lamp" }, { "type": "Animator", "m_leastFade": 0.2 } ] })json")
                                  ->Instantiate();
    // Turn() measures whatever arm points to, so it has to be the arm of the new body.
    arm = body->Find("Arm");
    body->Get<Animator>()->SetClips(library.get());
    Step(0);
    body->Get<Animator>()->Play("Wave");
    Step(0);
    EXPECT_NEAR(Turn(), 0, 3);
    Step(1 / 30.0f);
    // A thirtieth of a second out of 0.2 is a sixth, so about 16.7 degrees.
    EXPECT_NEAR(Turn(), 17, 3); // a sixth of the way to 100 degrees
}

TEST_F(AnimatorTest, AnAdditiveLayerChangesWhatLiesBelow)
{
    SceneObject* const body =
        Template::FromText(R"json({ "name": "b", "children": [ { "name": "Arm" } ], "components": [
        { "type": "Lamp" },
        { "type": "Animator", "m_layers": [ { "first": "Breathe", "additive": true, "weight": 0.5 } ] } ] })json")
            ->Instantiate();
    body->Get<Animator>()->SetClips(library.get());
    arm = body->Find("Arm");
    Step(0);
    // Idle begins at 0, and the layer adds half of its 5 degrees.
    EXPECT_NEAR(Turn(), 2.5f, 1e-2f);
    // Scale is weighted from 1 and not from 0: half the way from 1 to 2 is 1.5.
    EXPECT_NEAR(arm->Scale().x, 1.5f, 1e-5f);
    body->Get<Animator>()->Play("Wave");
    Step(0);
    // Only the state below has changed; its 100 degrees and the layer's 2.5 add up.
    EXPECT_NEAR(Turn(), 102.5f, 1e-2f);
}

TEST_F(AnimatorTest, PosesMoveWhatTheyNameAndRestElsewhere)
{
    const TestResources resources;
    resources.Add("Animations/Body", R"json({
        "poses": { "Rest": { "Arm:position": [0, 1, 0], "Face:child": "Smile" },
                   "HandUp": { "Arm": [0, 0, 90], "Arm:position": [0, 2, 0] } } })json");
    // The library's HandUp replaces only the turn from the template, 60 instead of 90, and keeps
    // its height of 2. An empty pose name means Rest, and "HandUp Gasps" joins two poses that move
    // different parts.
    library = ClipLibrary::FromText(R"json({
        "template": "Animations/Body", "first": "Greet",
        "poses": { "HandUp": { "Arm": [0, 0, 60] }, "Gasps": { "Face:child": "Oh" } },
        "Greet": { "poses": [[0, ""], [1, "HandUp Gasps"], [2, ""]] } })json",
                                    "test");
    EXPECT_EQ(library->mistakes, std::vector<std::string>());
    SceneObject* const face = SceneObject::Create("Face", animator->Owner());
    const SceneObject* const smile = SceneObject::Create("Smile", face);
    const SceneObject* const oh = SceneObject::Create("Oh", face);
    animator->SetClips(library.get());

    // The track Face:child shows the named child and hides the other, so exactly one of the two
    // may be active.
    const auto expect = [&](float turn, float height, const SceneObject* shown) {
        EXPECT_NEAR(Turn(), turn, 1e-2f);
        EXPECT_NEAR(arm->Position().y, height, 1e-4f);
        EXPECT_EQ(smile->IsActive(), shown == smile);
        EXPECT_EQ(oh->IsActive(), shown == oh);
    };
    animator->Advance(0);
    expect(0, 1, smile);
    animator->Advance(1);
    expect(60, 2, oh);
    animator->Advance(1);
    expect(0, 1, smile);
}

TEST_F(AnimatorTest, WhatIsSwitchedStaysUntilTheNextKey)
{
    library = ClipLibrary::FromText(R"json({ "first": "Says",
        "Says": { "tracks": { "Arm:active": [[0, true], [1, false]] } } })json",
                                    "test");
    animator->SetClips(library.get());
    animator->Advance(0);
    animator->Advance(0.95f);
    // At 0.95 the next key is very near, but a switch has no values in between and must hold until
    // 1.
    EXPECT_TRUE(arm->IsActive());
    animator->Advance(0.1f);
    EXPECT_FALSE(arm->IsActive());
}

TEST_F(AnimatorTest, WalkersDoNotStopAtEachPoseAndNotAllPartsArriveAtOnce)
{
    library = ClipLibrary::FromText(R"json({
        "poses": { "Rest": { "Arm:position": [0, 0, 0] }, "Fore": { "Arm": [0, 0, 30], "Arm:position": [0, 1, 0] },
                   "Back": { "Arm": [0, 0, -30], "Arm:position": [0, -1, 0] } },
        "late": { "Arm:position": 0.25 }, "first": "Walk",
        "Walk": { "loop": true, "poses": [[0, "Rest"], [1, "Fore", "Linear"], [2, "Rest", "Linear"],
                                          [3, "Back", "Linear"], [4, "Rest", "Linear"]] } })json",
                                    "test");
    EXPECT_EQ(library->mistakes, std::vector<std::string>());
    animator->SetClips(library.get());
    animator->Advance(0);
    animator->Advance(0.5f);
    // A straight line would give 15 here. The curve passes the middle pose with a slope of 30
    // degrees a second and reaches the turn with none, which adds 30 / 8 = 3.75.
    EXPECT_NEAR(Turn(), 18.75f, 0.1f); // swinging through the middle and slowing down towards the turn
    animator->Advance(0.5f);
    EXPECT_NEAR(Turn(), 30, 0.1f);
    // The position follows a quarter of a second late, so it is still short of 1 when the arm has
    // finished turning, and arrives at 1.25 seconds.
    EXPECT_LT(arm->Position().y, 0.95f);
    animator->Advance(0.25f);
    EXPECT_NEAR(arm->Position().y, 1, 1e-4f);
}

TEST_F(AnimatorTest, EachStepIsHeardWhoeverWalks)
{
    library = ClipLibrary::FromText(R"json({
        "poses": { "Left": { "Arm": [0, 0, 30] }, "Pass": { "Arm": [0, 0, 0] }, "Right": { "Arm": [0, 0, -30] } },
        "gaits": { "Walks": { "step": 0.25, "poses": ["Left", "Pass", "Right", "Pass"] } },
        "reached": { "Left": "Ring(l)", "Right": "Ring(r)" },
        "Walk": { "loop": true, "poses": [[0, "Walks"], [1, "Walks"]] },
        "Stop": { "poses": [[0, "Pass"], [1, "Left"], [2, "Left Pass"]], "events": [[1.5, "Ring(!)"]] } })json",
                                    "test");
    EXPECT_EQ(library->mistakes, std::vector<std::string>());
    animator->SetClips(library.get());
    animator->Play("Walk");
    for (int i = 0; i <= 18; ++i)
        animator->Advance(i == 0 ? 0 : 0.125f);
    // Four poses of 0.25 seconds fill one second, with Right at 0.5 and Left at 1. The Left that
    // the state starts in isn't reached, so it doesn't ring.
    EXPECT_EQ(lamp->rung, "rlrl");
    animator->Play("Stop");
    for (int i = 0; i <= 20; ++i)
        animator->Advance(i == 0 ? 0 : 0.125f);
    // Stop adds an l at 1 second and its own event at 1.5. At 2 seconds Left is named again but
    // rings no more.
    EXPECT_EQ(lamp->rung, "rlrll!"); // a pose that stays isn't reached again
}

TEST_F(AnimatorTest, AToyAnswersATapOverWhatItDoes)
{
    ListComponents<Ticklish>();
    TestResources resources;
    resources.Add("Animations/Toy", Clips);
    // The empty entry in m_layers gives the animator a second layer, on which the tap can be
    // answered while Idle goes on below.
    SceneObject* const toy = Template::FromText(R"json({ "children": [{ "name": "Arm" }],
        "components": [ { "type": "Lamp" }, { "type": "Animator", "m_clips": "Animations/Toy", "m_layers": [{}] },
                        { "type": "Ticklish", "m_state": "Wave", "m_calm": "Empty" } ] })json")
                                 ->Instantiate();
    const auto pass = [&](float seconds) {
        Pass(seconds);
        return toy->Find("Arm")->EulerAngles().z;
    };
    const auto& idle = *toy->Get<Animator>();
    PointerEvent tap;
    pass(0.2f);
    toy->Get<Ticklish>()->OnPointerDown(tap);
    EXPECT_NEAR(pass(0.2f), 100, 0.1f);
    toy->Get<Ticklish>()->OnPointerDown(tap); // it laughs anew
    // It is 0.6 seconds since the first tap, longer than Wave lasts, so the arm can only be at 100
    // if the second tap has started Wave again.
    EXPECT_NEAR(pass(0.4f), 100, 0.1f);
    // With Wave over, only the swing of Idle is left, which never exceeds 40 degrees.
    EXPECT_LT(pass(0.4f), 41);
    EXPECT_TRUE(idle.IsCurrent("Idle"));
    // Idle has gone on under the answer all the time: 0.2 + 0.2 + 0.4 + 0.4 seconds of a loop that
    // lasts one.
    EXPECT_NEAR(idle.NormalisedTime(), 1.2f, 0.05f);
}

TEST_F(AnimatorTest, AFigureFollowsTheFingerAndForgetsIt)
{
    ListComponents<Camera, Gaze>();
    SceneObject* const camera = SceneObject::Create("Camera");
    camera->SetPosition({0, 0, 5});
    // The camera stands in front of the figure and looks back at it, so the right of the screen
    // lies towards the figure's negative x.
    camera->SetEulerAngles({0, 180, 0});
    camera->Add<Camera>();
    SceneObject* const figure =
        Template::FromText(R"json({ "children": [{ "name": "Face", "children": [{ "name": "Eyes" }] }],
        "components": [{ "type": "Gaze", "m_face": "Face", "m_eyes": "Face/Eyes" }] })json")
            ->Instantiate();
    const SceneObject& face = *figure->Find("Face");
    const glm::vec2 middle = glm::vec2(Display::Get().size) / 2.0f;
    Input::Report(
        {0, TouchPhase::Began, middle + glm::vec2(200, 0)}); // on the figure's left, for it looks at the player
    Pass(0.5f);
    EXPECT_LT(face.Forward().x, -0.05f);
    EXPECT_NEAR(face.Forward().y, 0, 0.01f);
    Input::Report({0, TouchPhase::Ended, middle});
    Pass(3);
    // Once the finger has gone, the face has to come back to within about 0.8 degrees of straight
    // ahead.
    EXPECT_GT(face.Forward().z, 0.9999f);
}
