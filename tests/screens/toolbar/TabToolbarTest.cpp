/*
 * Runs the home screen with its toolbar and checks which tab is open after clicks, wipes, news and
 * shades. Show enters home afresh by way of the start screen, so a test that changes the day does
 * so first and then calls it. Wipe feeds touches to the input frame by frame, and the results are
 * read from the toolbar, its pages and the badge.
 */
#include "screens/toolbar/TabToolbar.h"

#include "engine/input/Input.h"
#include "engine/window/Display.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/GameScreenManager.h"
#include "screens/home/HomeScreen.h"
#include "screens/toolbar/SubScreenManager.h"
#include "screens/toolbar/TabNotification.h"
#include "screens/toolbar/TabToolbarEvents.h"
#include "social/SocialPlatformEvents.h"
#include "tests/minigames/DueClass.h"

namespace {

// The home screen with its two tabs, the second of which opens on the second day.
class HomeToolbar : public DueClass {
protected:
    HomeToolbar()
        : DueClass(0, R"({ "TilbaGameSettings": { "GeneralSettings": { "useToolbar": true } } })")
    {
        Show();
    }

    void Show()
    {
        GameScreenManager::ReplaceScreen(GameScreenManager::START_SCREEN);
        Pass(0.5);
        GameScreenManager::ReplaceScreen(GameScreenManager::HOME_SCREEN);
        Pass(1);
    }
    // Home must be the current screen here and in Page, as neither checks that anything was found.
    static TabToolbar& Toolbar() { return *World::Get().FindFirst<TabToolbar>(); }
    static const SceneObject& Page(const char* name)
    {
        return *World::Get().FindFirst<SubScreenManager>()->Owner()->Find(name);
    }

    // By this share of the screen's width, and height before that.
    void Wipe(float width, float height, int frames)
    {
        // The first move goes straight up to the corner and the later ones sideways. On a screen
        // 1000 wide, -0.3 in 10 frames stays at the corner plus -30 for none of them: frame 2 is
        // already 60 to the left, and frame 10 is 300. At 0.02 a frame, 10 frames take 0.2 and 50
        // take 1.
        const glm::vec2 screen = Display::Get().size;
        const glm::vec2 from = screen * glm::vec2(0.5f, 0.75f), corner = from + glm::vec2(0, height * screen.y);
        Input::Report({0, TouchPhase::Began, from});
        Pass(0.02);
        for (int frame = 1; frame <= frames; ++frame) {
            Input::Report(
                {0, TouchPhase::Moved,
                 frame == 1 ? corner
                            : corner
                         + glm::vec2(width * screen.x * static_cast<float>(frame) / static_cast<float>(frames), 0)});
            Pass(0.02);
        }
        Input::Report({0, TouchPhase::Ended, corner + glm::vec2(width * screen.x, 0)});
        Pass(1);
    }
};

} // namespace

TEST_F(HomeToolbar, KeepsTheLockedTabClosedUntilItsDay)
{
    int timesRefused = 0;
    const Callback<int> count = [&](int) { ++timesRefused; };
    TabToolbarEvents::LockedTabClicked += count;
    Toolbar().GetTab(1)->PressButton();
    Toolbar().GetTab(1)->PressButton();
    // Wipes towards the locked tab are simply ignored: the count stays at the two clicks. The
    // second wipe ends at -0.6 of the width, outside the screen.
    Wipe(-0.7f, 0, 10);
    Wipe(-1.1f, 0, 10); // a mouse can leave the window
    TabToolbarEvents::LockedTabClicked -= count;
    EXPECT_EQ(timesRefused, 2);
    EXPECT_EQ(Toolbar().SelectedTabIndex(), 0);
    EXPECT_TRUE(Page("Home").IsActive());

    BucketGameCore::SetProgressManagerLevelIndex(1);
    Show();
    Toolbar().GetTab(1)->PressButton();
    Pass(1);
    EXPECT_EQ(Toolbar().SelectedTabIndex(), 1);
    EXPECT_TRUE(Page("Places").IsActive());
    EXPECT_FALSE(Page("Home").IsActive());
    const SceneObject& home = *ScreenManager::Instance()->GetCurrentScreen()->Owner();
    EXPECT_EQ(Rect::Of(home.Find("Page"))->Position().x, -540); // out of the picture
    Show();
    EXPECT_EQ(Toolbar().SelectedTabIndex(), 1); // until the game is closed
    EXPECT_TRUE(Page("Places").IsActive());
    EXPECT_THAT(complaints, testing::IsEmpty());
}

TEST_F(HomeToolbar, FollowsAWipe)
{
    BucketGameCore::SetProgressManagerLevelIndex(1);
    // The cases build on each other, each starting on the tab where the last one ended: 0, 0, 0,
    // 1, 1, 0. A reordered line would need other expectations.
    const struct {
        float width, height;
        int frames;
        int tab; // afterwards
    } cases[] = {
        {-0.3f, 0, 50, 0}, // short and slow
        {-0.3f, 0.2f, 10, 0}, // upwards first
        {0.3f, 0, 10, 0}, // beyond the first
        {-0.3f, 0, 10, 1}, // short and quick
        {-0.3f, 0, 10, 1}, // beyond the last
        {0.7f, 0, 50, 0}, // long and slow
    };
    Show();
    for (const auto& each : cases) {
        Wipe(each.width, each.height, each.frames);
        EXPECT_EQ(Toolbar().SelectedTabIndex(), each.tab) << each.width << " in " << each.frames;
    }
}

// Also before pencils, which have no start screen that home could stand in for.
TEST_F(HomeToolbar, BeginsTheClassThatIsDueAfterNewsFromAnotherDevice)
{
    for (const int stage : {0, 1}) {
        BucketGameCore::SetProgressManagerStageIndex(stage);
        SocialPlatformEvents::OnCloudDataRestored.Raise();
        Pass(2);
        // Home is looked up in each round, because the round before has ended in the game. The
        // assertion stops the test before a null pointer could be used.
        auto* const home = dynamic_cast<HomeScreen*>(ScreenManager::Instance()->GetCurrentScreen());
        ASSERT_TRUE(home) << stage;
        home->StartGame();
        Pass(2);
        EXPECT_EQ(ScreenManager::Instance()->GetCurrentScreen()->GetScreenName(), "GameScreen") << stage;
    }
}

TEST_F(HomeToolbar, ComesHomeForWhatThePlayerIsLedTo)
{
    BucketGameCore::SetProgressManagerLevelIndex(1);
    Show();
    for (const char* const shade : {"Spotlight", "ShopShade"}) {
        // Each round first goes to the second tab, so it's the shade that brings the page back to
        // 0.
        Toolbar().GetTab(1)->PressButton();
        Pass(1);
        SceneObject* const home = ScreenManager::Instance()->GetCurrentScreen()->Owner();
        home->Find(shade)->SetActive(true);
        Pass(1);
        EXPECT_EQ(Rect::Of(home->Find("Page"))->Position().x, 0) << shade;
        home->Find(shade)->SetActive(false);
    }
}

TEST_F(HomeToolbar, CountsNewsUntilThePlayerHasLooked)
{
    BucketGameCore::SetProgressManagerLevelIndex(1);
    Show();
    const SceneObject& badge = *Toolbar().GetTab(1)->Owner()->Find("News/Badge");
    // Twelve pieces of news show as 9, the highest count displayed. Only the first is raised with
    // true, and it alone survives the look at the tab, until it is cleared by name.
    for (int news = 0; news < 12; ++news)
        TabToolbarEvents::AddNotification.Raise(1, news == 0);
    EXPECT_EQ(badge.Find("Count")->Get<Label>()->Text(), "9");
    Toolbar().ChangeTab(1);
    EXPECT_EQ(badge.Find("Count")->Get<Label>()->Text(), "1");
    TabToolbarEvents::ClearNotification.Raise(1);
    EXPECT_FALSE(badge.IsActive());
}
