/*
 * Checks the header and footer controls of the unit-test page against their real templates. The
 * controls find their parts by name below the page, so the instantiated objects are renamed before
 * the controls are made. The test then presses the buttons, sets the progress and reads labels,
 * bar and visibility back from the scene. Last it makes a control for an object that isn't there.
 */
#include "toolkit/extras/UnitTestControls.h"

#include "engine/content/Template.h"
#include "engine/scene/World.h"
#include "kit/AllComponents.h"
#include "tests/Complaints.h"
#include "toolkit/extras/UnitTestingConstants.h"

#include <gmock/gmock.h>

using namespace UnitTesting;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(UnitTestControls, ShowHowFarTheChecksAre)
{
    ListAllComponents();
    const World world;
    Complaints complaints;
    SceneObject* const page = SceneObject::Create("Page");
    Template::Load(UnitTestingConstants::HEADER_COMPONENT)->Instantiate(page)->SetName("Header");
    Template::Load(UnitTestingConstants::FOOTER_COMPONENT)->Instantiate(page)->SetName("Footer");
    const auto text = [&](const char* path) { return page->Find(path)->GetInChildren<Label>()->Text(); };

    UnitTestHeaderControl header(*page, "Header");
    UnitTestFooterControl footer(*page, "Footer");
    // The three texts are joined: "Idle", then "-/-" for no values yet, then the button's text.
    EXPECT_EQ(text("Footer/ProgressStatusLabel") + text("Footer/ProgressValueLabel") + footer.ButtonText(),
              "Idle-/-Run All Tests");
    std::string pressed;
    header.BackButtonClicked += [&] { pressed += "back "; };
    footer.RunButtonClicked() += [&] { pressed += "run "; };
    // Raising the buttons' own events shows that the controls pass a click on to their listeners.
    page->Find("Header/HeaderBackButton")->Get<Button>()->OnClicked.Raise();
    page->Find("Footer/FooterRunButton")->Get<Button>()->OnClicked.Raise();
    EXPECT_EQ(pressed, "back run ");

    const auto* const bar = page->Find("Footer/MainProgressBar")->Get<Image>();
    footer.SetProgressValues(3, 12);
    EXPECT_EQ(text("Footer/ProgressValueLabel"), "3/12");
    // 3 of 12 is a quarter.
    EXPECT_FLOAT_EQ(bar->Fill(), 0.25f);
    footer.SetProgressValues(5, 0);
    // A total of 0 can't be divided by; the bar then stands at 0.05.
    EXPECT_FLOAT_EQ(bar->Fill(), 0.05f);
    footer.SetProgressPercent(7);
    // Despite its name the method takes a share where 1 is full, and 7 is cut down to that.
    EXPECT_FLOAT_EQ(bar->Fill(), 1);
    footer.SetButtonEnabled(false);
    EXPECT_FALSE(footer.IsButtonEnabled());
    footer.SetResetButtonVisible(false);
    EXPECT_FALSE(page->Find("Footer/FooterResetButton")->IsActive());
    EXPECT_THAT(complaints, testing::IsEmpty());

    // A control without its object can still be called. The complaints name the missing object and
    // the missing button, and the page itself shows an error label.
    UnitTestFooterControl nothing(*page, "Nowhere");
    nothing.SetProgressValues(1, 2);
    nothing.RunButtonClicked();
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("There is no \"Nowhere\""), HasSubstr("but RunButton is null")));
    EXPECT_THAT(page->Find("Error")->Get<Label>()->Text(), HasSubstr("Nowhere"));
}
