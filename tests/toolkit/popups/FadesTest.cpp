/*
 * Checks three kinds of fades: a full-screen pop-up that covers a change, a panel that grows and
 * shrinks, and a widget that blends transparency and colour. Each gets callbacks that write a word
 * into a diary, so a test sees both when a fade ended and which requests were dropped. The fixture
 * registers the core services before it initialises the user interface, and the tests move time on
 * in small steps.
 */
#include "boot/CoreEvents.h"
#include "boot/CoreServices.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/fields/ComponentTypes.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "kit/AllComponents.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"
#include "toolkit/extras/FadeWidget.h"
#include "toolkit/extras/PopUpAnimator.h"
#include "toolkit/popups/CoreUI.h"
#include "toolkit/popups/PopUpFullScreenFade.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// What happened, in its order.
struct Diary : std::vector<std::string> {
    // The callback keeps a pointer to this diary, which therefore has to outlive the fades it is
    // given to.
    Callback<> Write(const char* entry)
    {
        return [this, entry] { push_back(entry); };
    }
};

class Fades : public testing::Test {
protected:
    Fades()
    {
        ListAllComponents();
        Time::Reset(true);
        QXConfig::Use(&config);
        Riredara::Core.Initialise(core);
        ui.Initialise();
    }
    ~Fades() override
    {
        Riredara::Clear();
        QXConfig::Use(nullptr);
        // A test stops the clock, which is shared by the whole program, so it is set going again
        // here.
        Time::SetScale(1);
    }

    Complaints complaints;
    World world;
    QXConfig config;
    CoreUI ui;
    CoreServices core{.ui = &ui};
    Diary diary;
};

} // namespace

TEST_F(Fades, CoverTheScreenWhileTheGameChanges)
{
    const auto show = [] { return PopUpBase::ShowPopup<PopUpFullScreenFade>(PopUpFullScreenFade::Prefab); };
    PopUpFullScreenFade* const fade = show();
    fade->DoFade(diary.Write("covered"), diary.Write("open"));
    // A fade is already running, so this request is dropped with its callback: "second" appears in
    // none of the checks.
    fade->DoFade(diary.Write("second"));
    Pass(0.2);
    CoreEvents::SystemBackPressed.Raise(); // who waits for the callbacks would wait for ever
    Pass(0.3);
    // After 0.5 seconds the screen isn't covered yet; it is by 0.9, and open again by 1.5.
    EXPECT_THAT(diary, IsEmpty());
    Pass(0.4);
    EXPECT_THAT(diary, ElementsAre("covered"));
    Pass(0.6);
    EXPECT_THAT(diary, ElementsAre("covered", "open"));
    EXPECT_FALSE(PopUpBase::IsTherePopupActive());

    for (const bool closes : {true, false}) {
        diary.clear();
        PopUpFullScreenFade* const halves = show();
        halves->DoUpFade(diary.Write("covered"));
        // The first half leaves the screen covered for as long as nobody asks for the second.
        Pass(3);
        EXPECT_TRUE(PopUpBase::IsTherePopupActive());
        // Whichever value is passed, no pop-up is active any more a second later.
        halves->DoDownFade(diary.Write("open"), closes);
        Pass(1);
        EXPECT_THAT(diary, ElementsAre("covered", "open"));
        EXPECT_FALSE(PopUpBase::IsTherePopupActive());
    }
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Fades, LetAPanelGrowALittleTooFar)
{
    SceneObject* const panel = Template::FromText(R"({"name": "Panel", "components": [{"type": "CanvasGroup"},
        {"type": "PopUpAnimator", "m_scaleObject": ".", "m_fadeObject": ".", "m_useRealTime": true}]})")
                                   ->Instantiate();
    auto* const animator = panel->Get<PopUpAnimator>();
    Time::SetScale(0); // as for a pop-up over a game that stands still
    // With the scale at 0 game time stands still, so the animation can get on only by real time.
    animator->PlayIntro(diary.Write("came"));
    float largest = 0;
    for (int frame = 0; frame < 6; ++frame) {
        Pass(1 / 60.0);
        largest = std::max(largest, panel->Scale().x);
    }
    // After 0.1 seconds the intro is still running, so the outro is refused and its callback is
    // never called.
    animator->PlayOutro(diary.Write("too early"));
    for (int frame = 0; frame < 30; ++frame) {
        Pass(1 / 60.0);
        largest = std::max(largest, panel->Scale().x);
    }
    // The panel grows beyond its full size by more than a twentieth and then settles at exactly 1.
    EXPECT_GT(largest, 1.05f);
    EXPECT_EQ(panel->Scale().x, 1);
    EXPECT_THAT(diary, ElementsAre("came"));
    animator->PlayOutro(diary.Write("went"));
    Pass(0.3);
    EXPECT_THAT(diary, ElementsAre("came", "went"));
    EXPECT_EQ(panel->Scale().x, 0);
    EXPECT_EQ(panel->Get<CanvasGroup>()->Alpha(), 0);
}

TEST_F(Fades, BeginAnewWheneverAWidgetIsAsked)
{
    SceneObject* const widget = Template::FromText(R"({"name": "Widget", "components": [{"type": "CanvasGroup"},
        {"type": "Image"}, {"type": "FadeWidget", "m_backgroundImage": ".", "m_fadeTimeMs": 500,
        "m_opaqueColor": "#FF0000", "m_transparentColor": "#0000FF"}]})")
                                    ->Instantiate();
    auto* const fade = widget->Get<FadeWidget>();
    Pass(0.1);
    EXPECT_FALSE(widget->IsActive()); // until somebody asks
    fade->Fade(FadeWidget::FadeAction::FADE_IN, diary.Write("first"));
    Pass(0.25);
    EXPECT_NEAR(widget->Get<CanvasGroup>()->Alpha(), 0.5f, 0.05f);
    // Red goes from 0 in the transparent blue to 1 in the opaque red, so halfway it equals the
    // alpha.
    EXPECT_NEAR(widget->Get<Graphic>()->Tint().r, 0.5f, 0.05f);
    // The new fade replaces the running one, whose callback is dropped, and brings its own easing
    // and length in milliseconds.
    fade->Fade(FadeWidget::FadeAction::FADE_OUT, diary.Write("second"), Easing::OutQuad, 1000);
    Pass(0.05);
    // It starts from fully opaque, not from the half reached before: OutQuad at 0.05 has gone 1 -
    // 0.95 * 0.95, about 0.1, which leaves an alpha near 0.9.
    EXPECT_GT(widget->Get<CanvasGroup>()->Alpha(), 0.85f);
    Pass(1);
    EXPECT_FALSE(widget->IsActive());
    EXPECT_THAT(diary, ElementsAre("second"));
}
