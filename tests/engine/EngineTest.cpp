/*
 * Checks what the engine does in one turn, and in which order. Components, callbacks, a routine
 * and a tween each add a word to one shared text, which the tests compare with the expected
 * sequence after calling Turn. Reading the text empties it, so a test reads it once after its
 * setup to drop what came before the turn in question.
 */
#include "engine/Engine.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/fields/ComponentTypes.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/window/Display.h"
#include "engine/window/Focus.h"
#include "tests/Complaints.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

#include <utility>

namespace {

std::string s_told;

void Tell(const char* moment)
{
    s_told += std::string(s_told.empty() ? "" : ", ") + moment;
}

std::string Told()
{
    return std::exchange(s_told, {});
}

class Newcomer : public Component {
public:
    void OnStarted() override { Tell("started"); }
};

// Tells every moment of a frame.
class Diary : public Graphic {
public:
    void OnPointerDown(PointerEvent&) override { Tell("pressed"); }
    void OnFixedStep() override { Tell("fixed step"); }
    void OnFrame() override { Tell("frame"); }
    void OnLateFrame() override { Tell("late frame"); }
    void OnDestroyed() override { Tell("destroyed"); }
    void OnFocus(bool here) override { Tell(here ? "here" : "away"); }
    void OnQuit() override { Tell("quit"); }
    void Paint(FlatPainter&, const Rect&) override { Tell("drawn"); }
    void Animate() { Tell("animator"); }

    // Spans two waits: the first word comes in the next frame's routines, the second at the end of
    // that same frame.
    Routine Write()
    {
        co_await NextFrame();
        Tell("routine");
        co_await EndOfFrame();
        Tell("end of frame");
    }

    // Animate is described here so that an animation event can find it by its name.
    BOOST_DESCRIBE_CLASS(Diary, (Graphic), (Animate), (), ())
};

class EngineTest : public testing::Test {
protected:
    EngineTest()
    {
        ListComponents<Diary>();
        // The text outlives each test, so whatever an earlier one left, such as a "destroyed", is
        // dropped.
        Told();
    }

    // Declared before the engine, whose options use it; it is therefore also destroyed after the
    // engine.
    const TempFolder folder;
    Engine engine{{.title = "test", .mode = Engine::Mode::Simulated, .dataFolder = folder / ""}};
};

} // namespace

TEST_F(EngineTest, AFrameHasItsOrder)
{
    // The event lies at 0.01 seconds, early enough for a single turn to reach it.
    const auto clips =
        ClipLibrary::FromText(R"({ "first": "Day", "Day": { "length": 1, "events": [[0.01, "Animate"]] } })", "test");
    SceneObject* const canvas = SceneObject::Create("Canvas");
    canvas->Add<Canvas>();
    auto* const diary = canvas->Add<Diary>();
    canvas->Add<Animator>()->SetClips(clips.get());
    engine.Turn(); // the animator's first state becomes current
    Told();

    const Callback<> answer([] { Tell("answers"); });
    // OnTurn is static and outlasts the test, so each callback added is taken off again before the
    // test ends.
    Engine::OnTurn += answer;
    Input::Report({0, TouchPhase::Began, Display::Get().size / 2});
    SceneObject::Create("Newcomer")->Add<Newcomer>();
    diary->StartRoutine(diary->Write());
    Tween::Custom(diary, 0, [](float) { Tell("tween"); });
    // Asked for before the turn, yet the diary still lives through the whole frame and is
    // destroyed as its last moment.
    canvas->Destroy();
    Engine::TakePicture(folder / "seen.png");
    engine.Turn();
    Engine::OnTurn -= answer;
    EXPECT_EQ(Told(),
              "answers, pressed, started, fixed step, frame, routine, tween, animator, late frame, drawn, "
              "end of frame, destroyed");
}

TEST_F(EngineTest, WhileThePlayerIsAwayOnlyAnswersCome)
{
    SceneObject::Create("Canvas")->Add<Diary>();
    engine.Turn();
    Told();
    const Callback<> answer([] { Tell("answers"); });
    Engine::OnTurn += answer;
    Focus::Set(false);
    const double played = Time::SinceStart();
    const std::int64_t left = Time::EpochMilliseconds();
    engine.Turn();
    EXPECT_EQ(Told(), "away, answers");
    // Game time stands still while the player is away, whereas the time of day goes on.
    EXPECT_EQ(Time::SinceStart(), played);
    EXPECT_GT(Time::EpochMilliseconds(), left);
    Time::Advance(60);
    EXPECT_LT(Time::SinceStart(), played + 0.1); // nothing has happened behind his back
    Focus::Set(true);
    Focus::Quit();
    EXPECT_FALSE(engine.Turn());
    // Focus had just come back, so quitting first tells of going away and then of the end, all
    // within this last turn.
    EXPECT_EQ(Told(), "here, away, answers, quit");
    Engine::OnTurn -= answer;
}

TEST_F(EngineTest, AnErrorInAnAnswerEndsOnlyThat)
{
    const Complaints complaints;
    const Callback<> bad([] { throw std::runtime_error("on purpose"); });
    SceneObject::Create("Newcomer")->Add<Newcomer>();
    Engine::OnTurn += bad;
    // The error is turned into one complaint. The turn goes on, as the newcomer's start shows, and
    // the engine wants to continue.
    EXPECT_TRUE(engine.Turn());
    Engine::OnTurn -= bad;
    EXPECT_EQ(Told(), "started");
    EXPECT_EQ(complaints.size(), 1u);
}
