/*
 * Starts a SaveDataManager over a store that outlives it, then checks what reaches the store, the
 * buckets and the cloud. Brings supplies the setup at each start: analytics, a back end with its
 * own bucket, two project buckets and two fake cloud servers. A fake records the calls made to it
 * and holds back the answer, so the test decides when an exchange ends. Starting again makes a new
 * manager from what was flushed, while the fakes and their recorded calls live on in the fixture.
 */
#include "savedata/SaveDataManager.h"

#include "savedata/SdkBuckets.h"
#include "tests/savedata/SavedGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Answers when the test says so.
class Cloud : public CloudSaveServerInterface {
public:
    explicit Cloud(bool handles)
        : m_handles(handles)
    {
    }

    void Initialise() override { }
    bool HandleCloudSave() const override { return m_handles; }
    void SaveOnCloudServer(const Buckets& buckets, bool init, Answer answer) override
    {
        // Records just the key of the front bucket, so an upload of many buckets still counts as
        // one entry. The list must not be empty.
        calls.push_back((init ? "first save " : "save ") + buckets.front()->GetBucketKey());
        // There is room for one answer: a later request replaces an answer that was not yet given.
        pending = answer;
    }
    void LoadFromCloudServer(const Buckets&, Answer answer) override
    {
        calls.push_back("load");
        pending = answer;
    }
    void RegisterInitialisationCallback(Callback<> callback) override { initialise = callback; }
    void RegisterRestoreCallback(Callback<> callback) override { restore = callback; }

    std::vector<std::string> calls;
    Answer pending;
    Callback<> initialise;
    Callback<> restore;

private:
    bool m_handles;
};

// Its pages were once kept as leaves of the other one.
class NewBook : public Bucket<NewBook> {
public:
    static constexpr const char* BUCKET_KEY = "NEW";
    SAVED_KEY(Int, Pages, "pages")

    void TransferAnyKeysToAnotherBucket(SaveDataManager& manager) override;
};

class OldBook : public Bucket<OldBook> {
public:
    static constexpr const char* BUCKET_KEY = "OLD";
    SAVED_KEY(Int, Leaves, "leaves")

    void RemoveAnyOldKeys(SaveDataManager&) override { DeleteKey("leaves"); }
};

// Defined after OldBook because the call to GetBucket needs that class to be complete.
void NewBook::TransferAnyKeysToAnotherBucket(SaveDataManager& manager)
{
    // A count of 0 moves nothing, so a start without leaves doesn't overwrite the pages.
    if (const int leaves = manager.GetBucket<OldBook>().GetInt("leaves"))
        SetPages(leaves);
}

class Twin : public Bucket<Twin> {
public:
    static constexpr const char* BUCKET_KEY = "GDPR";
};

class SaveData : public SavedGame {
protected:
    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.analytics = true;
        setup.backEnds.emplace_back(
            [](SaveDataManager& registering) { registering.RegisterBucket<BucketSpecialOffer>(); });
        // OldBook comes before NewBook on purpose of the move test: if each bucket moved and
        // dropped its keys in one go, the leaves would be gone before NewBook could read them.
        setup.projectBuckets.push_back(std::make_unique<OldBook>());
        setup.projectBuckets.push_back(std::make_unique<NewBook>());
        // The idle server stands first, so the manager has to pass over one that doesn't handle
        // saves to reach the other.
        setup.cloudServers = {&idle, &cloud};
        return setup;
    }

    Cloud idle{false};
    Cloud cloud{true};
};

} // namespace

TEST_F(SaveData, BucketsOfModulesThatAreOffDoNotExist)
{
    EXPECT_EQ(BucketAnalytics::SentDeviceInfoEvent(), false);
    EXPECT_EQ(BucketSpecialOffer::LastOfferTime(), 0);
    // Ads are not in the setup. Using their bucket throws, while a lookup by key gives null.
    EXPECT_THROW(BucketAds::GetCustomFirebaseAdCount(1), std::logic_error);
    EXPECT_EQ(manager->GetBucketForKey("BUCKET_ADS"), nullptr);
    EXPECT_EQ(manager->GetBucketForKey("GDPR"), &BucketGDPR::GetBucket());
}

TEST_F(SaveData, ASecondBucketOfOneKeyStopsTheStart)
{
    EXPECT_THROW(manager->RegisterBucket<Twin>(), std::logic_error);
    EXPECT_THROW(manager->RegisterBucket<OldBook>(), std::logic_error);
}

TEST_F(SaveData, KeysMoveBeforeAnyAreDropped)
{
    OldBook::SetLeaves(4);
    SaveAndStartAgain();
    EXPECT_EQ(NewBook::Pages(), 4);
    EXPECT_FALSE(OldBook::GetBucket().Contains("leaves"));
}

TEST_F(SaveData, LosingTheFocusSavesAndUploads)
{
    NewBook::SetPages(1);
    // Coming back to the front asks the cloud for its save, which is the "load" below, but writes
    // nothing to the store. Losing the focus does the writing and the upload.
    manager->DoOnApplicationPause(false);
    EXPECT_FALSE(store.HasKey("NEW"));
    manager->DoOnApplicationPause(true);
    EXPECT_THAT(cloud.calls, ElementsAre("load", "save BUCKET_DEVICE"));
    Start();
    EXPECT_EQ(NewBook::Pages(), 1);

    NewBook::SetPages(2);
    manager->DoNotSave();
    manager->DoOnApplicationQuit();
    // The quit neither wrote the 2 nor uploaded it, so the 1 from the last pause comes back and
    // the list of calls is unchanged.
    Start();
    EXPECT_EQ(NewBook::Pages(), 1);
    EXPECT_THAT(cloud.calls, ElementsAre("load", "save BUCKET_DEVICE"));
    EXPECT_TRUE(idle.calls.empty());
}

TEST_F(SaveData, WhatBelongsTogetherIsSavedAsOne)
{
    {
        const SaveDataManager::Step purchase;
        NewBook::SetPages(1);
        manager->Save(true);
        {
            const SaveDataManager::Step payment;
            OldBook::SetLeaves(1);
        }
        // The end of the inner step writes nothing as long as the outer one is open, and the Save
        // inside it waits too.
        EXPECT_FALSE(store.HasKey("NEW") || store.HasKey("OLD"));
    }
    EXPECT_TRUE(store.HasKey("NEW") && store.HasKey("OLD"));
    EXPECT_EQ(cloud.calls.size(), 1u);
}

TEST_F(SaveData, ExchangesWithTheCloudTellWhenTheyAreOver)
{
    std::vector<std::string> told;
    manager->BucketsUpdated += [&] { told.push_back("updated"); };
    manager->InitialisingFromServer += [&](bool begins) { told.push_back(begins ? "begins" : "over"); };

    cloud.initialise();
    // Takes the answer out before calling it, because the manager asks for the load from within
    // this call and so fills pending again.
    std::exchange(cloud.pending, {})("");
    EXPECT_THAT(told, ElementsAre("begins"));
    std::exchange(cloud.pending, {})("");
    EXPECT_THAT(told, ElementsAre("begins", "over", "updated"));
    EXPECT_THAT(cloud.calls, ElementsAre("first save BUCKET_DEVICE", "load"));

    told.clear();
    cloud.initialise();
    std::exchange(cloud.pending, {})("no space");
    // A first save that fails ends the exchange: no load follows, and no update is told.
    EXPECT_THAT(told, ElementsAre("begins", "over"));
    EXPECT_THAT(complaints, ElementsAre(testing::HasSubstr("no space")));

    told.clear();
    cloud.restore();
    std::exchange(cloud.pending, {})("no net");
    // A restore tells of an update even when its load fails, and it doesn't announce a beginning.
    EXPECT_THAT(told, ElementsAre("updated"));
}
