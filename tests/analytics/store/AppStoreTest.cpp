/*
 * Checks what the game asks of the app store: updates at once, updates in the background, and
 * reviews. Store answers each request inside the call and writes the orders it gets into one
 * string, which the tests compare. InAppStore::Update plays a whole start of the game with given
 * settings and returns that string; the rating test builds its own services and calls the
 * RatingsManager directly.
 */
#include "analytics/store/QXAppUpdateManager.h"
#include "analytics/store/RatingsManager.h"
#include "boot/CoreServices.h"
#include "boot/TextManager.h"
#include "engine/scene/Time.h"
#include "kit/AllComponents.h"
#include "progress/UseStatsManager.h"
#include "savedata/SdkBuckets.h"
#include "tests/Pass.h"
#include "tests/savedata/SavedGame.h"
#include "tests/settings/PublisherSettings.h"
#include "toolkit/loading/LoadingManager.h"
#include "toolkit/popups/CoreUI.h"
#include "toolkit/popups/PopupForceUpgrade.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

struct Store : AppStore {
    void RequestUpdateInfo(Callback<const UpdateInfo&> answer) override { answer(info); }
    void StartUpdate(UpdateType type, Callback<const UpdateResult&> answer) override
    {
        // Each order ends in a space, so several read as a sequence: "flexible install " is a
        // background update followed by its installation.
        asked += type == UpdateType::Immediate ? "immediate " : "flexible ";
        answer(result);
    }
    float GetDownloadProgress() const override { return 0.5f; }
    void CompleteUpdate(Callback<const UpdateError&> answer) override
    {
        asked += "install ";
        answer(UpdateError::None);
    }
    // An empty text means success; any other is the error that keeps the review from being
    // launched.
    void RequestReviewFlow(Callback<const std::string&> answer) override { answer(reviewError); }
    void LaunchReviewFlow(Callback<const std::string&> answer) override
    {
        asked += "review ";
        answer("");
    }

    UpdateInfo info{.availability = UpdateAvailability::Available};
    // Downloaded straight away, so a flexible update can go on to its installation within the same
    // call.
    UpdateResult result{.status = InstallStatus::Downloaded};
    std::string reviewError;
    std::string asked;
};

struct Phone : DesktopDeviceServices {
    void ShowSnackbar(const std::string&, const std::string&, Callback<> onActionClicked, bool) override
    {
        // Taps the action as soon as it is offered, so nothing waits for a player.
        onActionClicked();
    }
};

// A game from a store, in version 1.1.9.
class InAppStore : public SavedGame {
protected:
    InAppStore()
    {
        ListAllComponents();
        Time::Reset(true);
    }

    // Once the game is loaded, for a few seconds. Answers what the store was asked to do.
    std::string Update(const std::string& settings, int boots = 1)
    {
        const PublisherSettings publisher("{}", settings);
        Resources::UseFolder({}); // the pop-up is the game's own
        // The version and the build number together make the 1.1.9 that the minimum versions are
        // compared with.
        QXConfig::Core()->m_applicationVersion = "1.1";
        QXConfig::Build().m_buildNumber = 9;
        BucketUseStats::SetBootCount(boots);
        CoreUI ui;
        ui.Initialise();
        CoreServices core{.ui = &ui};
        TextManager texts("en");
        Riredara::Core.Initialise(core);
        Riredara::Localisation.Initialise(texts);
        // Has to be there before the loading event is raised, or it would miss it.
        QXAppUpdateManager updates(store, phone);
        LoadingManager::OnLoadingCompleted.Raise();
        Pass(5);
        // Looked up before the canvas is destroyed, as the pop-up would no longer be found
        // afterwards.
        isForced = world.FindFirst<PopupForceUpgrade>() != nullptr;
        // The world is shared by all calls in a test, so a pop-up left standing would make the
        // next call look forced.
        ui.GetCoreCanvas()->Owner()->Parent()->DestroyNow();
        // The services and texts are locals of this call; the globals must let go of them before
        // it returns.
        Riredara::Core.Clear();
        Riredara::Localisation.Clear();
        return std::exchange(store.asked, "");
    }

    World world;
    Store store;
    Phone phone;
    bool isForced = false; // by a pop-up that leads to the store
};

} // namespace

TEST_F(InAppStore, UpdatesWhatIsTooOldAtOnceAndTheRestNowAndThen)
{
    EXPECT_EQ(Update(R"({ "minVersion": "1.2.0" })"), "immediate ");
    EXPECT_EQ(Update(R"({ "minVersion": "1.1.9.0" })"), "immediate ");
    // With a 3 the flexible update is offered on boots 1 and 3, and not on 2 and 4.
    for (const auto& [boots, asked] : {std::pair(1, "flexible install "), {2, ""}, {3, "flexible install "}, {4, ""}})
        EXPECT_EQ(Update(R"({ "minVersion": "1.1.9", "showFlexibleEveryXBoots": 3 })", boots), asked) << boots;
    // 0 turns the flexible offer off and does not lead to a division by zero.
    EXPECT_EQ(Update(R"({ "showFlexibleEveryXBoots": 0 })"), "");
    EXPECT_THAT(complaints, IsEmpty());
    // A minimum that can't be read is complained about and then forces nothing; the flexible offer
    // still comes.
    EXPECT_EQ(Update(R"({ "minVersion": "abc" })"), "flexible install ");
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("Invalid minimum version string: abc")));
    // When the store has no update, a version that is too old is left alone, without a pop-up that
    // would lead nowhere.
    store.info.availability = UpdateAvailability::NotAvailable;
    EXPECT_EQ(Update(R"({ "minVersion": "1.2.0" })"), "");
    EXPECT_FALSE(isForced);
}

TEST_F(InAppStore, TheNextStartKnowsHowItCame)
{
    const auto next = [&](const std::string& settings) {
        Update(settings);
        // The way of updating has to be in the save before the game ends, as there is no later
        // moment to write it.
        Start(); // the phone has ended the game, without a word
        return BucketUseStats::UpdateType();
    };
    EXPECT_EQ(next(R"({ "minVersion": "1.2.0" })"), "gp_in_app_immediate");
    EXPECT_EQ(next(R"({ "showFlexibleEveryXBoots": 1 })"), "gp_in_app_flexible");
    store.result.error = UpdateError::UserCancelled;
    // A cancelled update leaves no type, not even the flexible one from the run before.
    EXPECT_EQ(next(R"({ "showFlexibleEveryXBoots": 1 })"), "");
}

TEST_F(InAppStore, SendsPlayersAwayOnlyIfTheyMustUpdate)
{
    // Refusing a required update brings up the pop-up. So does a store that can't be found, though
    // it is never asked to update; without a minimum version the same error passes quietly.
    store.result.error = UpdateError::UserCancelled;
    EXPECT_EQ(Update(R"({ "minVersion": "1.2.0" })"), "immediate ");
    EXPECT_TRUE(isForced);

    store.info.error = UpdateError::StoreNotFound;
    EXPECT_EQ(Update(R"({ "minVersion": "1.2.0" })"), "");
    EXPECT_TRUE(isForced);
    EXPECT_EQ(Update("{}"), "");
    EXPECT_FALSE(isForced);
}

TEST_F(InAppStore, IsRatedOnceByWhoHasPlayedEnough)
{
    const PublisherSettings publisher(R"({ "rating": { "enabled": true, "showAfterXGames": 5 } })");
    UseStatsManager stats([] { return ""; });
    CoreServices core{.useStats = &stats};
    Riredara::Core.Initialise(core);
    RatingsManager ratings(store);
    const auto askAfter = [&](int plays, const std::string& firstVersion) {
        BucketUseStats::SetTotalNumberOfPlays(plays);
        BucketUseStats::SetOriginalInstallVersion(firstVersion);
        ratings.TryShowRatingsPopUp();
        // Gives the review flow a moment to run before the orders are read.
        Pass(0.1);
        return std::exchange(store.asked, "");
    };
    const std::string version = manager->ApplicationVersion();
    // 4 plays are one too few, and 5 are enough, but not for a player who first installed 0.9.
    // After the one review, a sixth play asks for nothing.
    EXPECT_EQ(askAfter(4, version), "");
    EXPECT_EQ(askAfter(5, "0.9"), "");
    EXPECT_EQ(askAfter(5, version), "review ");
    EXPECT_EQ(askAfter(6, version), "");

    BucketRating::SetRatingShown(false);
    store.reviewError = "NoNetwork";
    EXPECT_EQ(askAfter(6, version), "");
    // The mark is set even though the request failed, so an error uses up the one chance.
    EXPECT_TRUE(BucketRating::RatingShown());
    EXPECT_THAT(complaints, ElementsAre("Error at ShowAndroidReviewPopUp.requestFlowOperation() NoNetwork"));
    // The core services are a local of this test and must not stay registered after it.
    Riredara::Core.Clear();
}
