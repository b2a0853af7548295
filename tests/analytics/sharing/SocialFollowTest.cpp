/*
 * Runs the invitation to follow the game on a social network from its offer to its reward. Begin
 * builds one run of the program from publisher settings, a test raises the event that may bring up
 * the pop-up, and the helpers tap its button and send the game to the background and back. Results
 * are read from the bank, from the pages noted in the log and from a count of clicks. Saved values
 * outlive Begin, so loops over several cases reset them by hand.
 */
#include "analytics/sharing/QXSocialFollowPopupManager.h"
#include "analytics/sharing/SocialFollowPopup.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/BaseSchema.h"
#include "boot/CoreServices.h"
#include "boot/GameCoreServices.h"
#include "economy/LocalBank.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "kit/AllComponents.h"
#include "progress/GameCoreEvents.h"
#include "savedata/DeviceSettings.h"
#include "savedata/SdkBuckets.h"
#include "tests/Pass.h"
#include "tests/savedata/SavedGame.h"
#include "tests/settings/PublisherSettings.h"
#include "toolkit/loading/LoadingManager.h"
#include "toolkit/popups/CoreUI.h"

#include <gmock/gmock.h>

#include <optional>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The region is read through this at the time of asking, so a test sets it before it calls Begin.
struct Phone : DesktopDeviceServices {
    std::string GetCountryBasedOnSimCardOrNetwork() override { return region; }
    std::string region = "GB";
};

// A player with some money, and the invitation as the publisher has it.
class SocialFollow : public SavedGame {
protected:
    SocialFollow()
    {
        ListAllComponents();
        Time::Reset(true);
        m_listener = Log::AddListener([this](LogKind, std::string_view text) {
            if (text.starts_with("Opens "))
                opened.emplace_back(text.substr(6));
        });
    }
    ~SocialFollow() override
    {
        // The run ends while the services it uses are still there. The listener holds this object,
        // so it has to go before the object does.
        End();
        Log::RemoveListener(m_listener);
    }

    // A run of the program for which the publisher has these settings.
    void Begin(std::string_view socialFollow, std::string_view appUpdate = "{}")
    {
        // Makes Begin repeatable: a test may start several runs without ending them itself.
        End();
        m_settings.emplace(R"({ "socialFollow": )" + std::string(socialFollow) + "}", appUpdate);
        Resources::UseFolder({}); // the pop-up is the game's own
        m_ui.Initialise();
        // The qualified name is needed, because the member called manager in this class hides the
        // one of SavedGame.
        m_core.saveData = SavedGame::manager.get();
        Riredara::Core.Initialise(m_core);
        Riredara::GameCore.Initialise(m_gameCore);
        Riredara::Analytics.Initialise(m_analytics);
        // Each run starts from the same balance, whatever an earlier case was paid.
        bank.OverrideMoney(1234, "coin");
        // Comes last, when the settings, the services and the balance it may look at are in place.
        manager.emplace();
    }
    void End()
    {
        // The manager goes first, before the services and settings it was made with are taken
        // away.
        manager.reset();
        Riredara::Clear();
        m_settings.reset();
    }

    SocialFollowPopup* Find() { return world.FindFirst<SocialFollowPopup>(); }
    // Raises the click itself, and needs the pop-up to be there: Find answers null without one,
    // and that is not checked here.
    void PressFollow() { Find()->Owner()->Find("Card/Network")->GetInChildren<Button>()->OnClicked.Raise(); }
    void LookAtPageFor(double seconds)
    {
        PressFollow();
        Pass(0.25); // until the button is up again
        LeaveFor(seconds);
    }
    void LeaveFor(double seconds)
    {
        // Focus goes before the pause and comes back before the resume. The half second at the end
        // gives the pop-up time to react to the return.
        world.SendFocus(false);
        manager->DoOnApplicationPause(true);
        Time::Advance(seconds);
        world.SendFocus(true);
        manager->DoOnApplicationPause(false);
        Pass(0.5);
    }

    struct : AnalyticsAccess {
        // Adds 1 for a click on the pop-up and 0 for other schemas.
        void AddEvent(const ClosedSchema& event) override { clicks += event.EventName() == "social_popup_click"; }
        int clicks = 0;
    } m_analytics;
    World world;
    Phone phone;
    std::vector<std::string> opened; // in the browser
    LocalBank bank{{{""}, "coin", {}}};
    std::optional<QXSocialFollowPopupManager> manager;

private:
    Keep<CoreRequestsHandler> m_requests = new CoreRequestsHandler;
    // Built from the phone and the requests, and m_core below takes the address of what it holds.
    // Members are made in the order they are declared, so these lines can't be moved freely.
    Keep<DeviceSettings> m_device = new DeviceSettings(phone, *m_requests);
    CoreUI m_ui;
    CoreServices m_core{.device = m_device.get(), .ui = &m_ui};
    GameCoreServices m_gameCore{.bank = &bank};
    std::optional<PublisherSettings> m_settings;
    int m_listener = 0;
};

} // namespace

TEST_F(SocialFollow, IsOfferedOnceToWhoComesBackOrPlays)
{
    struct Case {
        const char* settings;
        int boots, plays;
        bool isOffered;
    };
    // With the default settings either a second boot or a second play is enough. One of each is
    // not, and switched off, even two of both bring nothing.
    for (const Case& one :
         {Case{"{}", 1, 1, false}, {"{}", 2, 0, true}, {"{}", 1, 2, true}, {R"({ "enabled": false })", 2, 2, false}}) {
        SCOPED_TRACE(std::string(one.settings) + " " + std::to_string(one.boots));
        Begin(one.settings);
        // The save still holds the mark of the case before, which would keep the pop-up away.
        BucketCore::SetSocialFollowShown(false);
        BucketUseStats::SetBootCount(one.boots);
        BucketUseStats::SetTotalNumberOfPlays(one.plays);
        LoadingManager::OnLoadingCompleted.Raise();
        EXPECT_EQ(Find() != nullptr, one.isOffered);
        if (!one.isOffered)
            continue;
        Find()->OnClosePressed();
        // A second press while the pop-up is closing must not count as another click.
        Find()->OnClosePressed();
        Pass(1);
        EXPECT_FALSE(Find());
        // Reads the count and sets it back to 0 for the next case.
        EXPECT_EQ(std::exchange(m_analytics.clicks, 0), 1);
        // A new run on the same save, this time without resetting the mark: a failed stage must
        // not bring the pop-up back.
        Begin(one.settings);
        GameCoreEvents::GameStageFailed.Raise(1, true);
        EXPECT_FALSE(Find());
    }
}

TEST_F(SocialFollow, WaitsUntilAnotherPopUpHasGone)
{
    Begin("{}");
    BucketUseStats::SetBootCount(2);
    Riredara::Core->ui->ShowInfoPopUp();
    LoadingManager::OnLoadingCompleted.Raise();
    Pass(1);
    EXPECT_FALSE(Find());
    // Find has just answered null, so the pop-up found here is the one that stood in the way.
    world.FindFirst<PopUpBase>()->Close(false);
    Pass(1);
    EXPECT_TRUE(Find());
}

TEST_F(SocialFollow, StaysForATapThatWasMeantForWhatWasThereBefore)
{
    Begin("{}");
    BucketUseStats::SetBootCount(2);
    LoadingManager::OnLoadingCompleted.Raise();
    const Button& beside = *Find()->Owner()->Find("Shade")->Get<Button>();
    // The shade takes no taps at 0.7 seconds and does at 1.0, so a tap aimed at the game
    // underneath can't close the pop-up as it appears.
    Pass(0.7);
    EXPECT_FALSE(beside.IsInteractable());
    Pass(0.3);
    EXPECT_TRUE(beside.IsInteractable());
}

TEST_F(SocialFollow, WaitsForAVersionThatCanBePlayed)
{
    Begin("{}", R"({ "minVersion": "9.0" })");
    BucketUseStats::SetBootCount(2);
    LoadingManager::OnLoadingCompleted.Raise();
    EXPECT_FALSE(Find());
    // The boot count is still 2 from the first run. That the offer comes now also shows that
    // holding it back did not use it up.
    Begin("{}");
    LoadingManager::OnLoadingCompleted.Raise();
    EXPECT_TRUE(Find());
}

TEST_F(SocialFollow, PaysForAProperLook)
{
    struct Case {
        const char *settings, *region, *page;
        int reward;
    };
    // 10 percent of 1234 is 123.4, paid as 124, so parts of a coin are rounded up. Without an
    // amount the reward is 100, and 0 is a valid one. The fallback page is for India with the ban
    // enabled, where "in" counts in small letters too; "IN" without the ban gets the usual page.
    for (const Case& one :
         {Case{R"({ "socialUrl": "https://a" })", "IN", "https://a", 100},
          {R"({ "socialUrl": "https://a", "rewardType": "Percentage", "rewardAmount": 10 })", "GB", "https://a", 124},
          {R"({ "tiktokBanEnabled": true, "tiktokBanFallbackUrl": "https://b", "rewardAmount": 0 })", "in", "https://b",
           0},
          {R"({ "tiktokBanEnabled": true, "tiktokBanFallbackPlatform": "", "tiktokBanFallbackUrl": "https://b" })",
           "in", "https://b", 100}}) {
        SCOPED_TRACE(one.settings);
        phone.region = one.region;
        Begin(one.settings);
        BucketCore::SetSocialFollowShown(false);
        BucketUseStats::SetBootCount(2);
        LoadingManager::OnLoadingCompleted.Raise();
        opened.clear();
        // Half a second away is too short: no money, and the pop-up stays for another try. A whole
        // second then pays and closes it, so the page has been opened twice.
        LookAtPageFor(0.5);
        EXPECT_EQ(bank.FetchCurrentMoney("coin"), 1234);
        ASSERT_TRUE(Find());
        LookAtPageFor(1);
        EXPECT_EQ(bank.FetchCurrentMoney("coin"), 1234 + one.reward);
        EXPECT_FALSE(Find());
        EXPECT_THAT(opened, ElementsAre(one.page, one.page));
    }
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(SocialFollow, OpensThePageOnceAndPaysOnceHoweverOftenItIsTapped)
{
    // Both times count from the first tap. In the second case the next tap comes at 0.22 and the
    // game is left 0.02 seconds later, at 0.24, just before the button would be up again.
    const struct {
        const char* how;
        double secondsBetween; // two taps
        double secondsToLeave;
    } cases[] = {{"twice at once", 0.1, 0.24},
                 {"again on the way out", 0.22, 0.24},
                 {"while the browser takes its time", 0.3, 1}};
    for (const auto& [how, secondsBetween, secondsToLeave] : cases) {
        SCOPED_TRACE(how);
        Begin(R"({ "socialUrl": "https://a" })");
        BucketCore::SetSocialFollowShown(false);
        BucketUseStats::SetBootCount(2);
        LoadingManager::OnLoadingCompleted.Raise();
        opened.clear();
        PressFollow();
        Pass(secondsBetween);
        PressFollow();
        Pass(secondsToLeave - secondsBetween);
        LeaveFor(2);
        // Coming back a second time must not pay again.
        LeaveFor(2);
        EXPECT_EQ(bank.FetchCurrentMoney("coin"), 1234 + 100);
        EXPECT_THAT(opened, ElementsAre("https://a"));
    }
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(SocialFollow, ATapWhileItClosesLeadsNowhere)
{
    Begin(R"({ "socialUrl": "https://a" })");
    BucketUseStats::SetBootCount(2);
    LoadingManager::OnLoadingCompleted.Raise();
    Find()->OnClosePressed();
    Pass(0.1);
    // The pop-up is still found 0.1 seconds into its closing, so its button can be hit, but the
    // tap must open no page and earn nothing.
    PressFollow();
    Pass(1);
    LeaveFor(2);
    EXPECT_THAT(opened, IsEmpty());
    EXPECT_EQ(bank.FetchCurrentMoney("coin"), 1234);
    EXPECT_THAT(complaints, IsEmpty());
}
