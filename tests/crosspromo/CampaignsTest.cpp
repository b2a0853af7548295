/*
 * Checks which campaigns a player gets to see, how often, and when the game's own ads step in for
 * others. AddCampaign collects JSON text for the two lists and writes each campaign's details and
 * picture; Load then writes the lists and makes the manager, so campaigns have to be added before
 * it, and Choose counts what the manager hands out. The last test goes straight to the readers of
 * CampaignLoader with text they must refuse.
 */
#include "ads/providers/AdsProviderWaterfall.h"
#include "crosspromo/integration/AdsProviderCrossPromo.h"
#include "engine/core/Random.h"
#include "engine/window/Device.h"
#include "savedata/SdkBuckets.h"
#include "tests/ads/AdsGame.h"

#include <gmock/gmock.h>

#include <map>

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

// A player with two campaigns to his name, and whatever else a test writes into the files.
class CampaignChoice : public AdsGame {
public:
    CampaignChoice() { Device::Get().system = "Android OS 14"; }
    ~CampaignChoice() override
    {
        // The device is shared by all tests of the program, so its system is put back, after the
        // manager is gone.
        manager.reset();
        Device::Get().system = Device().system;
    }

    // One picture each, with its campaign's name.
    void AddCampaign(const std::string& id, const std::string& settings, const std::string& adList = "")
    {
        m_ids += (m_ids.empty() ? "{ \"id\": \"" : ", { \"id\": \"") + id + "\" }";
        // The settings are bare members such as "weight": 1, set between the braces here. Without
        // an ad list the campaign gets one ad with its own picture.
        m_campaigns +=
            (m_campaigns.empty() ? "{ \"campaignId\": \"" : ", { \"campaignId\": \"") + id + "\", " + settings + " }";
        const std::string picture = R"({ "object_id": "ad", "ad_types": ["Interstitial", "banner"], "creatives": [ )"
                                    R"({ "asset_type": "png", "file_url": "https://a.example/)"
            + id + ".png\" } ] }";
        AddFile("CrossPromotion/" + id + "/details",
                "{ \"object_id\": \"" + id + "\", \"ads\": [ " + (adList.empty() ? picture : adList) + " ] }");
        AddFile("CrossPromotion/Assets/" + id, "a picture", ".png");
    }
    void Load()
    {
        AddFile("CrossPromotion/active_campaigns", "[" + m_ids + "]");
        AddFile("FirebaseConfigs/CrossPromoSettings", R"({ "isActive": true, "campaigns": [ )" + m_campaigns + " ] }");
        manager = std::make_unique<CampaignManager>();
        Pass(3);
    }
    std::map<std::string, int> Choose(int times, AdFormat format = AdFormat::INTERSTITIAL)
    {
        std::map<std::string, int> chosen;
        for (int i = 0; i < times; ++i)
            if (const auto ad = manager->GetCampaign(format))
                ++chosen[ad->campaignDetails->object_id + " " + ad->campaignAd->object_id];
        return chosen;
    }

    std::unique_ptr<CampaignManager> manager;

private:
    std::string m_ids, m_campaigns;
};

} // namespace

// The campaigns weigh 5, 3 and 2 of 10 together. Within the first the ads weigh 3 and 1 of 4, so
// "half often" gets 0.5 * 0.75 = 0.375 of all draws. At 10000 draws the 0.02 allowed is about four
// standard deviations.
TEST_F(CampaignChoice, GoesByWeight)
{
    constexpr int Times = 10000;
    Random::Seed(1);
    Begin("{}");
    const std::string ad = R"("ad_types": ["interstitial"], "creatives": [ { "file_url": "half.png" } ] })";
    AddCampaign(
        "half",
        R"("isActive": true, "weight": 5, "ads": [ { "adId": "often", "weight": 3 }, { "adId": "seldom", "weight": 1 } ])",
        R"({ "object_id": "often", )" + ad + R"(, { "object_id": "seldom", )" + ad);
    AddCampaign("third", R"("isActive": true, "weight": 3)");
    AddCampaign("fifth", R"("isActive": true, "weight": 2)");
    Load();
    const std::map<std::string, float> shares{
        {"half often", 0.375f}, {"half seldom", 0.125f}, {"third ad", 0.3f}, {"fifth ad", 0.2f}};
    const auto chosen = Choose(Times);
    EXPECT_EQ(chosen.size(), shares.size());
    for (const auto& [name, times] : chosen) {
        RecordProperty(name, times);
        EXPECT_NEAR(static_cast<float>(times) / Times, shares.at(name), 0.02f) << name;
    }
}

// Each campaign after the first has one thing against it. All of them are drawn from together, so
// one let through by mistake would take a share of the 500 draws.
TEST_F(CampaignChoice, LeavesOutWhatThisPlayerIsNotToSee)
{
    constexpr std::int64_t Day = 86400000;
    Begin("{}");
    // Two and a half days ago: enough for startNoFillDays 2, too little for 3.
    BucketUseStats::SetInstallTime(Time::EpochMilliseconds() - 5 * Day / 2);
    AddCampaign("good", R"("isActive": true, "weight": 1, "platform": "ANDROID", "startNoFillDays": 2)");
    AddCampaign("young", R"("isActive": true, "weight": 1, "startNoFillDays": 3)");
    AddCampaign("elsewhere", R"("isActive": true, "weight": 1, "platform": "ios")");
    AddCampaign("off", R"("isActive": false, "weight": 1)");
    AddCampaign("weightless", R"("isActive": true, "weight": 0)");
    const std::string ad = R"({ "object_id": "ad", "ad_types": ["interstitial"], "creatives": [ { "file_url": ")";
    // The first file exists, as campaign good brought it; the one that is absent is enough to rule
    // out the ad.
    AddCampaign("missing", R"("isActive": true, "weight": 1)",
                ad + R"(good.png" }, { "file_url": "nowhere.png" } ] })");
    AddCampaign("outside", R"("isActive": true, "weight": 1)", ad + R"(a/.." } ] })");
    // Its weight of 9 against 1 would win nine draws in ten if the id were accepted.
    AddCampaign("../off", R"("isActive": true, "weight": 9)");
    Load();
    EXPECT_THAT(Choose(500), UnorderedElementsAre(std::pair("good ad", 500)));
    EXPECT_THAT(Choose(1, AdFormat::REWARD), IsEmpty());
    // No error: the game goes on without it.
    EXPECT_THAT(complaints, Contains(HasSubstr("XPROMO :: [CampaignLoader] Failed to load campaign config: ../off")));
}

TEST_F(CampaignChoice, StepsInWhereNobodyElseHasAnAd)
{
    Begin("{}");
    AddCampaign("good", R"("isActive": true, "weight": 1)");
    AddFile("CrossPromotion/active_campaigns", R"([ { "id": "good" } ])");
    AddFile("FirebaseConfigs/CrossPromoSettings",
            R"({ "isActive": true, "campaigns": [ { "campaignId": "good", "isActive": true, "weight": 1 } ] })");
    AdsProviderCrossPromo own;
    own.DealInterstial();
    own.Init();
    EXPECT_FALSE(own.IsInitialized());
    Pass(1);
    EXPECT_TRUE(own.IsInterstitialReady());
    EXPECT_FALSE(own.IsRewardedVideoAvailable("")); // nobody has asked for those
    // Nothing is added again between the two questions: the answer follows what the providers have
    // ready.
    AdsProviderWaterfall waterfall(AdFormat::INTERSTITIAL);
    waterfall.AddProviderToTheWaterfall(*a);
    waterfall.AddProviderToTheWaterfall(own);
    EXPECT_EQ(waterfall.GetCurrentProviderInUse(), &own);
    a->Load(AdFormat::INTERSTITIAL, 0.001);
    EXPECT_EQ(waterfall.GetCurrentProviderInUse(), a); // which pays
}

TEST(CampaignFiles, EndInAReasonWhereTheyAreNoCampaigns)
{
    const auto refuses = [](auto read, const std::string& text) { EXPECT_THROW(read(text), ReadError); };
    std::string million = "[";
    // With the last entry below this makes 1000001 well-formed ids, so it is the amount that is
    // refused.
    for (int i = 0; i < 1000000; ++i)
        million += R"({"id":"a"},)";
    refuses(&CampaignLoader::ReadCampaignIds, million + R"({"id":"a"}])");
    // Brackets nested 100000 deep, on which a parser that calls itself for each level could run
    // out of stack.
    refuses(&CampaignLoader::ReadCampaignIds, std::string(100000, '['));
    refuses(&CampaignLoader::ReadCampaignIds, "\xff\x01 no text");
    refuses(&CampaignLoader::ReadCampaignDetails, R"({ "ads": 7 })");
    std::string ads = R"({ "ads": [ {})";
    for (int i = 0; i < 1000; ++i)
        ads += ", {}";
    refuses(&CampaignLoader::ReadCampaignDetails, ads + "] }");
}
