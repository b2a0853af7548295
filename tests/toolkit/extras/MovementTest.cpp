/*
 * Plays the movement extras frame by frame and compares what they do with paths and numbers worked
 * out by hand. The fixture gives each test a fresh world, a fixed screen size and a data folder of
 * its own, and collects complaints, which some tests expect to be empty and others to hold certain
 * messages in order. Fingers are reported through Input, paths and ghosts are followed over
 * seconds of 60 frames, and the last test calls the angle and number helpers directly.
 */
#include "engine/content/Template.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/window/Display.h"
#include "kit/AllComponents.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"
#include "tests/TempFolder.h"
#include "toolkit/extras/movement/FlockAgent.h"
#include "toolkit/extras/movement/GhostRace.h"
#include "toolkit/extras/movement/Pattern.h"
#include "toolkit/extras/movement/QXVirtualControls.h"
#include "toolkit/extras/movement/VirtualJoystick.h"
#include "toolkit/extras/SmoothDamp.h"
#include "toolkit/extras/WrittenResources.h"
#include "toolkit/MathHelper.h"

#include <glm/geometric.hpp>
#include <gmock/gmock.h>

#include <cmath>
#include <cstdio>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Movement : public testing::Test {
protected:
    Movement()
    {
        ListAllComponents();
        Time::Reset(true);
        Display::Get().Resize(Display::ReferenceSize);
        // Recorded ghosts are written to files, so each test gets a folder that no other one
        // shares.
        Files::UseFolder(m_folder / "");
    }

    static SceneObject* Make(const std::string& json) { return Template::FromText(json)->Instantiate(); }

    World world;
    Complaints complaints;

private:
    TempFolder m_folder;
};

// Tells what it hears: "0.10 0.00, stop, "
class Listener : public IVirtualControllable {
public:
    void ControlStart() override { heard += "start, "; }
    void ControlStop() override { heard += "stop, "; }
    void ControlChanged(const glm::vec2& offset) override
    {
        char text[32];
        // Adding 0.0 turns a negative zero into a plain one, which would otherwise be printed as
        // -0.00.
        std::snprintf(text, sizeof text, "%.2f %.2f, ", offset.x + 0.0, offset.y + 0.0);
        heard += text;
    }

    std::string heard;
};

// A thing that goes round in a bend, as fast as a player's.
glm::vec3 RunAt(double seconds)
{
    const auto t = static_cast<float>(seconds);
    return {2 * std::sin(t), 0, 1.5f * t};
}

} // namespace

TEST_F(Movement, ControlsTellHowFarTheFingerIs)
{
    // Small first moves are swallowed by a dead zone, so 0.04 is often missing. DragControl tells
    // the way since the last message, so 0.06 to 0.1 is 0.04; OffsetControl tells the way from the
    // start times its factor. The joystick is full at 0.2, so 0.1 gives 0.50 and 0.3 is capped at
    // 1. If it follows the finger, 0.3 drags its centre to 0.1, and 0.2 is then 0.50. The QX kinds
    // don't repeat an unchanged value, and QXVirtualJoystick is already full at 0.1.
    const struct {
        const char* control;
        std::vector<float> ways; // to the right, in shares of the screen's width, frame by frame
        const char* heard;
    } cases[] = {
        {R"("type": "DragControl")", {0.04f, 0.06f, 0.1f, 0.1f}, "start, 0.06 0.00, 0.04 0.00, 0.00 0.00, stop, "},
        {R"("type": "OffsetControl", "m_factor": 2)", {0.04f, 0.06f, 0.04f}, "start, 0.12 0.00, 0.08 0.00, stop, "},
        {R"("type": "VirtualJoystick")", {0.04f, 0.1f, 0.3f, 0.02f}, "start, 0.50 0.00, 1.00 0.00, 0.10 0.00, stop, "},
        {R"("type": "VirtualJoystick", "m_deadZoneOnlyOnFirstDrag": false)",
         {0.1f, 0.02f},
         "start, 0.50 0.00, 0.00 0.00, stop, "},
        {R"("type": "VirtualJoystick", "m_followInput": true)", {0.3f, 0.2f}, "start, 1.00 0.00, 0.50 0.00, stop, "},
        {R"("type": "QXDragControl")", {0.1f, 0.1f, 0.1f}, "start, 0.10 0.00, 0.00 0.00, stop, "},
        {R"("type": "QXOffsetControl")", {0.02f, 0.1f, 0.1f, 0.02f}, "start, 0.10 0.00, stop, "},
        {R"("type": "QXVirtualJoystick")", {0.004f, 0.05f, 0.2f, 0.3f}, "start, 0.50 0.00, 1.00 0.00, stop, "},
    };
    SceneObject* const sheet = Template::Load("Prefabs/Kit/FingerSheet")->Instantiate();
    Pass(1 / 60.0);
    for (const auto& [control, ways, heard] : cases) {
        SCOPED_TRACE(control);
        SceneObject* const made = Make("{ \"name\": \"c\", \"components\": [ { " + std::string(control) + " } ] }");
        auto* const listener = made->Add<Listener>();
        // The two families of controls share no base that takes a listener, so each is asked for
        // by its own.
        if (auto* const single = made->Get<FingerControl>())
            single->RegisterControllable(listener);
        else
            made->Get<QXControlBase>()->RegisterControllable(listener);
        Pass(1 / 60.0);
        const auto touch = [](TouchPhase phase, float way) {
            Input::Report({0, phase, {100 + way * 540, 300}});
            Pass(1 / 60.0);
        };
        touch(TouchPhase::Began, 0);
        listener->heard = "start, "; // what it says of a finger that rests is no matter
        for (const float way : ways)
            touch(TouchPhase::Moved, way);
        // The finger is lifted where it last was, so that the release adds no movement.
        touch(TouchPhase::Ended, ways.back());
        EXPECT_EQ(listener->heard, heard);
        made->DestroyNow();
    }
    sheet->DestroyNow();
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Movement, GoesAlongPathsInEvenTimeAndNeverHangs)
{
    // Two curves of lengths 1 and 3.
    const auto* const path = Make(R"({ "name": "p", "components": [ { "type": "Spline", "m_distributedEvaluation": true,
        "m_points": [[0,0,0],[0.333,0,0],[0.667,0,0],[1,0,0],[2,0,0],[3,0,0],[4,0,0]] } ] })")
                                 ->Get<Spline>();
    // Evaluation goes by length here: a quarter of 1 + 3 is 1, the end of the first curve.
    EXPECT_NEAR(path->GetPoint(0.25f).x, 1, 0.01f);
    // Without distribution each curve takes half of the range, so the same join lies at 0.5.
    EXPECT_NEAR(path->GetPointInternal(0.5f, false).x, 1, 0.01f);
    // Values beyond 1 stop at the end of the path.
    EXPECT_NEAR(path->GetPoint(2).x, 4, 1e-5f);
    EXPECT_NEAR(path->GetLengthApproximately(0, 1), 4, 0.01f);

    // One after the other, with no time lost between two: 0.7 s and 0.4 s, there and back, for ten seconds.
    SceneObject* const moved = Make(R"({ "name": "m", "components": [ { "type": "Pattern", "m_pingpong": true },
        { "type": "PatternMovement", "m_type": "POSITION", "m_duration": 0.7, "m_initial": [0,0,0], "m_end": [0.7,0,0] },
        { "type": "PatternMovement", "m_type": "DELAY", "m_duration": 0 },
        { "type": "PatternMovement", "m_type": "POSITION", "m_duration": 0.4, "m_initial": [0.7,0,0], "m_end": [1.1,0,0] } ] })");
    for (int frame = 1; frame <= 600; ++frame) {
        Pass(1 / 60.0);
        if (frame % 66 == 0) { // every 1.1 seconds it is at one of the ends
            // Odd multiples of 66 frames are at the far end and even ones back at the start: 132 /
            // 66 % 2 is 0. The delay of length 0 must not use up a frame, or the error would grow
            // with every round.
            EXPECT_NEAR(moved->Position().x, frame / 66 % 2 ? 1.1f : 0, 0.002f) << frame;
        }
    }
    EXPECT_THAT(complaints, IsEmpty());

    // Broken set-ups have to complain and carry on: a pattern that takes no time would otherwise
    // repeat endlessly within one frame.
    Make(
        R"({ "name": "Still", "components": [ { "type": "Pattern" }, { "type": "PatternMovement", "m_duration": 0 } ] })");
    Make(R"({ "name": "Short", "components": [ { "type": "Spline", "m_points": [[0,0,0],[1,0,0]] } ] })");
    Make(R"({ "name": "Lost", "components": [ { "type": "SplinePlacer" }, { "type": "SplineDrawer" },
        { "type": "PatternMovement", "m_type": "SPLINE", "m_playAtStart": true } ] })");
    Pass(1);
    // The order counts: the short spline complains before the pattern does, though it was made
    // after it.
    EXPECT_THAT(complaints,
                ElementsAre(HasSubstr("4 points"), HasSubstr("take some time"), HasSubstr("Spline is null"),
                            HasSubstr("Spline is null"), HasSubstr("without one")));
}

TEST_F(Movement, AGhostIsWhereThePlayerWas)
{
    GhostManager& runs = *GhostManager::Instance();
    const double start = Time::SinceStart();
    runs.StartRecording(RunAt(0), {1, 0, 0, 0});
    while (Time::SinceStart() - start < 8) {
        Pass(1 / 60.0);
        // Frames are 1/60 s apart, so a margin of 0.001 picks exactly one of them and the event is
        // recorded once.
        if (std::abs(Time::SinceStart() - start - 5) < 0.001)
            runs.RecordEvent(31);
        runs.Record(RunAt(Time::SinceStart() - start), {1, 0, 0, 0});
    }
    runs.FinishRecording("7");
    // This second run for the same level breaks off in the middle of its list, so it can't be
    // read.
    WrittenResources::Write("GhostData/" + GhostManager::GhostFileName("7", 1), "{ \"m_frames\": [ 5");
    EXPECT_EQ(runs.BuildFileNamesForLevel("7", GhostManager::CompareType::TIME), 1) << "the damaged one is left out";
    EXPECT_EQ(runs.GetGhostData(5), nullptr);
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("record"), HasSubstr("Cannot open"), HasSubstr("only 1 files")));

    class Ghost : public GhostFigure {
    public:
        void TriggerEvent(int event, const Metadata&) override { events.push_back(event); }
        void Finish() override { ++finished; }
        std::vector<int> events;
        int finished = 0;
    };
    SceneObject* const ghost = SceneObject::Create("Ghost");
    auto* const figure = ghost->Add<Ghost>();
    auto* const player = ghost->Add<GhostPlayer>();
    player->RegisterAIController(figure);
    // The ghost begins away from the path, so it can only match the run if the playback moves it.
    ghost->SetPosition({5, 0, 5});
    Pass(1 / 60.0);
    player->StartPlayback(*runs.GetAndRemoveGhostData());
    float farthest = 0;
    for (int frame = 1; frame < 8 * 60 - 5; ++frame) {
        Pass(1 / 60.0);
        // The first three seconds aren't measured, since the ghost started elsewhere.
        if (frame > 3 * 60)
            farthest = std::max(farthest, glm::distance(ghost->Position(), RunAt(frame / 60.0)));
    }
    // The run covers at least 1.5 / 60 = 0.025 in a frame, so a ghost that lags by a single frame
    // would fail.
    EXPECT_LT(farthest, 0.01f);
    // The loop stopped at 474 frames, or 7.9 s, and this second carries the playback past the end
    // at 8 s. The event and the finish must each have come once.
    Pass(1);
    EXPECT_THAT(figure->events, ElementsAre(31));
    EXPECT_EQ(figure->finished, 1);
}

TEST_F(Movement, AFlockFollowsAndNeverClumps)
{
    SceneObject* const flock = Template::Load("Prefabs/Kit/Flock")->Instantiate();
    SceneObject* const car = flock->Find("Car");
    Pass(1);
    // The car jumps in one go, and the flock has six seconds to catch up.
    car->SetPosition({1, 0, 1.5f});
    Pass(6);
    std::vector<glm::vec3> places;
    flock->ForEachInChildren<FlockAgent>(false,
                                         [&](FlockAgent& agent) { places.push_back(agent.Owner()->WorldPosition()); });
    // Stops the test here if agents are missing, because the loops below would pass with none at
    // all.
    ASSERT_EQ(places.size(), 50u);
    for (std::size_t i = 0; i < places.size(); ++i) {
        EXPECT_LT(glm::distance(places[i], car->WorldPosition()), 1.5f);
        // Taking j below i compares each of the 1225 pairs once and no agent with itself.
        for (std::size_t j = 0; j < i; ++j)
            EXPECT_GT(glm::distance(places[i], places[j]), 0.04f);
    }
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Movement, CountsAngles)
{
    EXPECT_EQ(MathHelper::LongPower(2, 10), 1024);
    // The exponent is 2^64 - 1, which is odd, so the sign stays. Multiplying one factor at a time
    // would take far too long.
    EXPECT_EQ(MathHelper::LongPower(-1, ~0ull), -1) << "in no time";
    EXPECT_FLOAT_EQ(MathHelper::AngleBetween({0, 0}, {-1, 0}), 180);
    // Only x and z count; the height of 5 makes no difference.
    EXPECT_FLOAT_EQ(MathHelper::AngleBetween3D({0, 0, 0}, {0, 5, -1}), -90);
    // 350 is the same direction as -10 and so within the limits, and it comes back as it was
    // given.
    EXPECT_FLOAT_EQ(MathHelper::ClampAngle(350, -30, 30), 350);
    // 200 is 130 degrees from -30 but 170 from 30, so the nearer limit wins, written as 330.
    EXPECT_FLOAT_EQ(MathHelper::ClampAngle(200, -30, 30), 330);
    EXPECT_NEAR(EulerFromRotation(MathHelper::RoundRotation2D(RotationFromEuler({0, 0, 46}), 90)).z, 90, 0.01f);
    EXPECT_EQ(MathHelper::LimitMagnitude({3, 4, 0}, 2.5f), glm::vec3(1.5f, 2, 0));
    // Too large a number ends at the limit instead of overflowing.
    EXPECT_EQ(MathHelper::ToLong(1e30L), INT64_MAX);
    EXPECT_EQ(MathHelper::ColorToHex(Colour(0xF2555A)), "F2555AFF");

    SmoothDampAngle angle(350, 0.1f);
    for (int frame = 0; frame < 120; ++frame) {
        Pass(1 / 60.0);
        const float before = angle.CurrentValue();
        // From 350 to 10 the short way leads up through 360, so the value may not fall in any
        // frame. It isn't wrapped either and ends at 370.
        EXPECT_GE(angle.SmoothDamp(10), before);
    }
    EXPECT_NEAR(angle.CurrentValue(), 370, 0.01f);
}
