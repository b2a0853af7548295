/*
 * Checks how a QXInputController turns touches into slots that are pressed, held or released, and
 * when it keeps them from the game. Frame reports touches, runs one engine frame and reads the
 * answers for a slot as a string such as "ph-". The tests tell of ads and pop-ups by raising
 * static events, and set limits in the QXConfig that the fixture puts in use before it starts a
 * controller.
 */
#include "ads/vocabulary/AdEvents.h"
#include "boot/CoreEvents.h"
#include "boot/QXConfig.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "tests/Complaints.h"
#include "toolkit/popups/PopUpBase.h"
#include "toolkit/touch/QXInputController.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class Question : public PopUpBase { };
class News : public PopUpBase { };

class Fingers : public testing::Test {
protected:
    Fingers()
    {
        QXConfig::Use(&config);
        Start(1);
    }
    ~Fingers() override { QXConfig::Use(nullptr); }

    // The number of slots is set before Initialise. After a second call, controller points to the
    // new one, and that is the one Frame asks.
    void Start(int fingers)
    {
        config.m_input.m_maxFingerCount = fingers;
        controller = SceneObject::Create("QXInputController")->Add<QXInputController>();
        controller->Initialise();
    }

    // What the game sees in the next frame of a slot: pressed, held, released.
    std::string Frame(std::initializer_list<Touch> changes = {}, int slot = 0)
    {
        // Without changes a finger that is down stays down, so an empty Frame() shows what becomes
        // of a held finger.
        for (const Touch& change : changes)
            Input::Report(change);
        Engine::RunFrame(1 / 60.0);
        std::string seen;
        seen += controller->GetMouseButtonDown(slot) ? 'p' : '-';
        seen += controller->GetMouseButton(slot) ? 'h' : '-';
        seen += controller->GetMouseButtonUp(slot) ? 'r' : '-';
        return seen;
    }

    Complaints complaints;
    World world;
    QXConfig config;
    QXInputController* controller = nullptr;
};

constexpr Touch Press(int finger, float x = 0)
{
    return {finger, TouchPhase::Began, {x, 1}};
}
constexpr Touch Lift(int finger)
{
    return {finger, TouchPhase::Ended, {9, 9}};
}

} // namespace

TEST_F(Fingers, ASecondOneCantDisturbTheFirst)
{
    EXPECT_EQ(Frame({Press(0, 5)}), "ph-");
    EXPECT_EQ(Frame({Press(1, 7)}), "-h-");
    EXPECT_EQ(controller->GetMousePosition(0), glm::vec2(5, 1));
    // Finger 1 is still down, but it does not move into the slot that is now free; that takes a
    // new press.
    EXPECT_EQ(Frame({Lift(0)}), "--r");
    EXPECT_EQ(controller->GetMousePosition(0), glm::vec2(9, 9));
    EXPECT_EQ(Frame({Lift(1)}), "---");
    // Slots are not finger numbers: finger 3 gets slot 0 because it is free.
    EXPECT_EQ(Frame({Press(3, 2)}), "ph-");
    EXPECT_EQ(controller->GetMousePosition(0), glm::vec2(2, 1));
    // With a limit of one there is no slot 1, so the answer is false and a complaint is made.
    EXPECT_FALSE(controller->GetMouseButtonDown(1));
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("Finger Index is not valid: 1")));
}

TEST_F(Fingers, SlotsAreTakenInTurn)
{
    Start(2);
    Frame({Press(0), Press(1)});
    Frame({Lift(0)});
    EXPECT_EQ(controller->GetAnyMouseButtonUp(), 0);
    EXPECT_EQ(controller->GetAnyMouseButton(), 1);
    Frame({Lift(1)});
    // Both slots are free again, and the lower one is taken first.
    Frame({Press(0)});
    EXPECT_EQ(controller->GetAnyMouseButtonDown(), 0);
}

TEST_F(Fingers, DontReachTheGameDuringAdsAndQuestions)
{
    AdEvents::AdStartedShow.Raise();
    EXPECT_EQ(Frame({Press(0)}), "---");
    EXPECT_EQ(controller->GetAnyMouseButtonDown(), -1);
    AdEvents::AdShown.Raise("somewhere");
    EXPECT_EQ(Frame(), "--r"); // what was pressed on the ad is not held in the game
    AdEvents::OnFullscreenAdStartedEvent.Raise("MAX");
    EXPECT_EQ(Frame(), "---"); // nor while it slides in
    AdEvents::AdFailedShow.Raise();
    // The game was told of the release when the first ad was over, so the real lift adds nothing.
    EXPECT_EQ(Frame({Lift(0)}), "---");
    EXPECT_EQ(Frame({Press(0)}), "ph-");

    // The list holds names of classes, and Question is on it while News is not. The change reaches
    // a controller that is already running.
    config.m_input.m_popUpsToStopInput = {"Question"};
    Question* const question = SceneObject::Create("question")->Add<Question>();
    CoreEvents::PopupShown.Raise(SceneObject::Create("news")->Add<News>());
    EXPECT_EQ(Frame(), "-h-");
    CoreEvents::PopupShown.Raise(question);
    EXPECT_EQ(Frame(), "---");
    CoreEvents::PopupClosed.Raise(question);
    // Unlike after an ad, a finger that stayed down counts as held again once the pop-up has
    // closed.
    EXPECT_EQ(Frame(), "-h-");

    config.m_input.m_stopInputDuringAds = false;
    AdEvents::AdStartedShow.Raise();
    EXPECT_EQ(Frame(), "-h-");
}
