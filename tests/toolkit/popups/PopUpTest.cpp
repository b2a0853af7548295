/*
 * Checks that a pop-up answers its caller exactly once and leaves nothing behind, however it ends.
 * Open shows the info pop-up through CoreUI with a callback that counts answers, and the tests
 * then close it by button, back key, code or destruction while Pass lets time run. The number of
 * active pop-ups is static in PopUpBase, so each test has to bring it back to zero.
 */
#include "boot/CoreEvents.h"
#include "boot/CoreServices.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "kit/AllComponents.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"
#include "toolkit/popups/CoreUI.h"
#include "toolkit/popups/PopUpBase.h"
#include "toolkit/popups/PopUpInfo.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// The SDK layer's canvas with the game's own pop-ups, and nothing else.
class PopUps : public testing::Test {
protected:
    PopUps()
    {
        ListAllComponents();
        Time::Reset(true);
        Time::SetScale(0); // a game that stands still must not hold them up
        QXConfig::Use(&config);
        Riredara::Core.Initialise(core);
        ui.Initialise();
    }
    ~PopUps() override
    {
        // The services point to members of this fixture, and a destructor's body runs before its
        // members are destroyed, so they are still alive here.
        Riredara::Clear();
        QXConfig::Use(nullptr);
        Time::SetScale(1);
    }

    PopUpInfo* Open()
    {
        ui.ShowInfoPopUp([this] { ++answers; });
        return Find();
    }
    static PopUpInfo* Find() { return World::Get().FindFirst<PopUpInfo>(); }
    static void PressButton() { Find()->Owner()->GetInChildren<Button>()->OnClicked.Raise(); }

    Complaints complaints;
    World world;
    QXConfig config;
    CoreUI ui;
    CoreServices core{.ui = &ui};
    int answers = 0;
};

void CloseAtOnce(PopUpBase* popUp)
{
    popUp->Close(false);
}

} // namespace

TEST_F(PopUps, AnswerOnceHoweverTheyAreClosed)
{
    // Each case is a moment and a way to close. Several close twice or break off the outro,
    // because both invite a second answer or none at all.
    const struct {
        const char* how;
        float opened; // seconds before it
        void (*close)();
    } cases[] = {
        {"by its button", 1, [] { PressButton(); }},
        {"while it opens", 0.1f, [] { PressButton(); }},
        {"in the frame in which it opened", 0, [] { PressButton(); }},
        {"twice", 1,
         [] {
             PressButton();
             Find()->Close(true);
         }},
        {"by the back key", 1, [] { Input::Report(Key::Back); }},
        {"by button and back key", 0.1f,
         [] {
             PressButton();
             Input::Report(Key::Back);
         }},
        {"by the end of its scene", 1,
         [] {
             // The pop-up is destroyed before its outro can end, and the waiting caller must still
             // get the answer.
             PressButton();
             Find()->Owner()->DestroyNow();
         }},
        {"with nothing to move it", 1,
         [] {
             // Without its animator the outro never reports an end, so the closing must not depend
             // on one.
             Find()->Get<Animator>()->SetEnabled(false);
             PressButton();
         }},
    };
    for (const auto& [how, opened, close] : cases) {
        SCOPED_TRACE(how);
        answers = 0;
        Open();
        EXPECT_EQ(PopUpBase::NumPopupsActive(), 1);
        Pass(opened);
        close();
        Pass(0.1f);
        if (Find())
            Find()->Close(true); // its outro must not begin anew
        // Together with the pass before, this gives the outro 0.2 seconds. A second Close halfway
        // must not make it longer.
        Pass(0.1f);
        EXPECT_EQ(answers, 1);
        EXPECT_FALSE(Find());
        EXPECT_FALSE(PopUpBase::IsTherePopupActive());
        EXPECT_EQ(PrefabTypes::InfoPopup.InstanceCount(), 0);
    }
}

TEST_F(PopUps, CanBeClosedByWhoHearsOfThem)
{
    // The handler is taken off right after Open, so the close comes from within the showing
    // itself, before the pop-up has had a single frame. Left in place, it would also close the
    // pop-ups of later tests.
    CoreEvents::PopupShown += &CloseAtOnce;
    Open();
    CoreEvents::PopupShown -= &CloseAtOnce;
    Pass(0.5f);
    EXPECT_EQ(answers, 1);
    EXPECT_FALSE(PopUpBase::IsTherePopupActive());
}

TEST_F(PopUps, BackKeyClosesOnlyASingleOne)
{
    PopUpInfo* const first = Open();
    Open();
    // With two open, the key closes neither. Once the first is closed by code, the next press
    // closes the one that remains, which makes two answers.
    CoreEvents::SystemBackPressed.Raise();
    Pass(1);
    EXPECT_EQ(PopUpBase::NumPopupsActive(), 2);
    first->Close(false);
    Pass(1);
    CoreEvents::SystemBackPressed.Raise();
    Pass(1);
    EXPECT_EQ(PopUpBase::NumPopupsActive(), 0);
    EXPECT_EQ(answers, 2);
}

TEST_F(PopUps, LeaveNothingBehindIfTheyCantBeShown)
{
    // The template has no PopUpInfo, so both calls return null, and the clone that was already
    // made must be destroyed again.
    const Keep<const Template> bare = Template::FromText(R"({"name": "Bare"})");
    EXPECT_FALSE(PopUpBase::ShowPopup<PopUpInfo>(bare.get(), [this] { ++answers; }));
    // With false as the last argument the gameplay canvas is wanted, which this fixture never
    // sets. That accounts for the second complaint.
    EXPECT_FALSE(PopUpBase::ShowPopup<PopUpInfo>(bare.get(), {}, false));
    Pass(0.1f);
    EXPECT_FALSE(world.Find("Bare(Clone)"));
    EXPECT_EQ(answers, 0);
    EXPECT_THAT(complaints,
                ElementsAre("Failed to get popupScript from popup: Bare(Clone). Failed to Initialise correctly",
                            "No Gameplay Canvas was found. Please check the Gameplay Canvas option in the main "
                            "Gameplay Canvas."));

    // Without the core canvas the info pop-up can't appear. The answer has to come within Open, as
    // no time passes before the check.
    ui.GetCoreCanvas()->Owner()->DestroyNow();
    Open();
    EXPECT_EQ(answers, 1); // the player can't answer, and somebody waits
}
