/*
 * Plays whole cross promotion ads from the game's own campaigns and checks that a player can
 * always get out and lands in the store only when meant to. The fixture builds an ad from the
 * content files, shows it through a LoadingAndShowingHandler and taps on the screen with a
 * simulated finger. What happens is gathered in two lists: ends is filled by the events of both
 * formats, store by a listener on the log. The parameterised tests run for each campaign in each
 * format. Others damage or remove files in a temporary copy of the content, or change the timers.
 */
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "crosspromo/adflow/LoadingAndShowingHandler.h"
#include "crosspromo/campaigns/CampaignLoader.h"
#include "crosspromo/campaigns/CrossPromotionConfig.h"
#include "engine/content/Resources.h"
#include "engine/fields/Records.h"
#include "engine/input/Input.h"
#include "engine/storage/Files.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "kit/AllComponents.h"
#include "tests/toolkit/PlayedGame.h"

#include <gmock/gmock.h>

#include <fstream>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// The campaigns that come with the game, on a screen, and a finger.
class AdFlow : public PlayedGame {
public:
    AdFlow()
    {
        ListAllComponents();
        Files::UseFolder(m_data / "");
        QXConfig::Use(&m_config);
        Riredara::Localisation.Initialise(m_texts);
        for (CrossPromoEvents::Format* const format : {&CrossPromoEvents::Interstitial, &CrossPromoEvents::Rewarded}) {
            format->OnAdFinished += {this, &AdFlow::TakeEnd};
            format->OnAdShowFailed += {this, &AdFlow::TakeFailure};
        }
    }
    ~AdFlow() override
    {
        // The handler and the scene go first, while the texts, the config and both lists are still
        // there. The events and the log outlive this object, so whatever points to it has to be
        // taken off them.
        m_handler.reset();
        world.DestroyScene();
        for (CrossPromoEvents::Format* const format : {&CrossPromoEvents::Interstitial, &CrossPromoEvents::Rewarded}) {
            format->OnAdFinished -= {this, &AdFlow::TakeEnd};
            format->OnAdShowFailed -= {this, &AdFlow::TakeFailure};
        }
        Log::RemoveListener(m_listener);
        Riredara::Localisation.Clear();
        QXConfig::Use(nullptr);
    }

    // As the campaign manager would make it.
    static CrossPromoAd Ad(const std::string& campaign, AdFormat format)
    {
        const auto settings = std::make_shared<CrossPromoSettings>();
        ReadRecordOrThrow(Resources::Read("FirebaseConfigs/CrossPromoSettings").value(), *settings);
        // The campaign must be listed in the settings, as the result is used without a check.
        const auto setting =
            std::ranges::find(settings->campaigns, campaign, &CrossPromoSettings::CampaignSetting::campaignId);
        // campaignSetting points at one entry but shares ownership of the whole settings, which
        // therefore stay alive with it. campaignAd is a plain pointer into campaignDetails and is
        // valid as long as a copy of the ad holds these.
        CrossPromoAd ad{.campaignDetails = std::make_shared<const CampaignDetails>(CampaignLoader::ReadCampaignDetails(
                            Resources::Read("CrossPromotion/" + campaign + "/details").value())),
                        .adType = format,
                        .campaignSetting = {settings, &*setting}};
        ad.campaignAd = &ad.campaignDetails->ads.front();
        return ad;
    }
    void Show(const CrossPromoAd& ad)
    {
        // Replaces the handler of an earlier ad, so a test may call this several times.
        m_handler.emplace(ad.adType == AdFormat::REWARD ? LoadingAndShowingHandler::RewardedVideos
                                                        : LoadingAndShowingHandler::Interstitials);
        m_handler->LoadAd(ad);
        m_handler->ShowAd("an ad");
        Pass(0.4); // it comes up
    }

    // What a finger finds where every way out is.
    static SceneObject* Corner() { return Canvas::ObjectAt(CornerPoint()); }
    // The middle of the screen is taken as (270, 480) below, so this is 50 units from two of the
    // edges. ScreenScale turns units into screen positions.
    static glm::vec2 CornerPoint() { return glm::vec2(490, 910) * Canvas::ScreenScale(); }
    // A button that is still counting down is already there but not interactable, and that is no
    // way out yet.
    static bool CanLeave()
    {
        const SceneObject* const exit = Corner();
        return exit && exit->Get<Button>() && exit->Get<Button>()->IsInteractable();
    }
    // Gives up after 610 steps of 0.1 seconds, about a minute, without reporting it. The caller
    // has to notice that there is still no exit.
    static void WaitForExit()
    {
        for (int i = 0; i < 610 && !CanLeave(); ++i)
            Pass(0.1);
    }
    // Time passes after each report so that the game sees the finger go down and up in different
    // frames. A tap takes 0.1 seconds.
    static void Tap(glm::vec2 point)
    {
        Input::Report({.finger = 0, .phase = TouchPhase::Began, .position = point});
        Pass(0.05);
        Input::Report({.finger = 0, .phase = TouchPhase::Ended, .position = point});
        Pass(0.05);
    }
    static void TapTwice(glm::vec2 point)
    {
        Tap(point);
        Pass(0.1);
        Tap(point);
    }
    // Null once the ad is gone or when the creative now on screen has no such object.
    static SceneObject* Find(const std::string& path)
    {
        const SceneObject* const canvas = World::Get().Find("XPromoAdContainer(Clone)");
        return canvas ? canvas->Find("Ad/SafeArea/CreativeContainer(Clone)/" + path) : nullptr;
    }

    std::vector<std::string> ends; // what the game heard
    std::vector<std::string> store; // what was opened, and what a phone would have

private:
    void TakeEnd(const CrossPromoAdInfo&) { ends.emplace_back("shown"); }
    void TakeFailure(int, const std::string& error) { ends.push_back(error); }

    TempFolder m_data;
    QXConfig m_config;
    TextManager m_texts{"en"};
    std::optional<LoadingAndShowingHandler> m_handler;
    // Seven characters tell the two kinds apart: "A phone" for what a phone would open, and "Opens
    // h" for an address, cut after its first letter.
    int m_listener = Log::AddListener([this](LogKind, std::string_view text) {
        if (text.starts_with("Opens ") || text.starts_with("A phone would"))
            store.emplace_back(text.substr(0, 7));
    });
};

struct Shown {
    const char* campaign;
    AdFormat format;
};
class EveryAd : public AdFlow, public testing::WithParamInterface<Shown> { };

} // namespace

// However impatient the finger: nobody lands in the store who only wants to go on.
TEST_P(EveryAd, CanBeLeftInHalfAMinuteByTappingTwice)
{
    constexpr double Longest = 30;
    constexpr float SmallestButton = 44;
    const CrossPromoAd ad = Ad(GetParam().campaign, GetParam().format);
    const double start = Time::RealSinceStart();
    Show(ad);
    for (const CampaignCreatives& creative : ad.campaignAd->creatives) {
        EXPECT_THAT(ends, IsEmpty());
        // The button has to stand in its corner from the start, even if it cannot be pressed yet.
        ASSERT_TRUE(Corner() && Corner()->Get<Button>()) << creative.creative_id; // counting already
        WaitForExit();
        const glm::vec2 size = Rect::Of(Corner())->Size();
        EXPECT_GE(std::min(size.x, size.y), SmallestButton);
        RecordProperty(creative.creative_id,
                       std::to_string(Time::RealSinceStart() - start) + " s, " + std::to_string(size.x) + " units");
        // The first tap leaves this creative, and the second falls 0.2 seconds later on whatever
        // has come up in its place. It must neither open the store nor skip anything.
        TapTwice(CornerPoint());
        Pass(0.1);
    }
    // The clock started before Show, so the limit holds for all creatives together, with the waits
    // and taps in between.
    EXPECT_LE(Time::RealSinceStart() - start, Longest);
    EXPECT_THAT(ends, ElementsAre("shown"));
    EXPECT_THAT(store, IsEmpty());
    Pass(1);
    EXPECT_FALSE(World::Get().Find("XPromoAdContainer(Clone)"));
}

TEST_P(EveryAd, GoesToTheStoreByItselfOnlyAtTheEndAndOnlyWhereItCanBeLeft)
{
    const CrossPromoAd ad = Ad(GetParam().campaign, GetParam().format);
    Show(ad);
    // Starts at 1 to stop at the last creative: with three of them it taps twice and then stands
    // at the end card.
    for (std::size_t i = 1; i < ad.campaignAd->creatives.size(); ++i) {
        Pass(20);
        EXPECT_THAT(store, IsEmpty());
        Tap(CornerPoint());
        Pass(0.5);
    }
    ASSERT_TRUE(Find("EndCard(Clone)"));
    WaitForExit();
    // The way out has just opened and the store has not, so the exit comes before the ad goes to
    // the store by itself.
    EXPECT_THAT(store, IsEmpty());
    Pass(20);
    EXPECT_THAT(store, ElementsAre("A phone")); // and no browser that nobody has asked for
    EXPECT_THAT(ends, IsEmpty());
    Tap(CornerPoint());
    EXPECT_THAT(ends, ElementsAre("shown"));
}

TEST_P(EveryAd, LeadsToTheStoreOnceForEachClick)
{
    Show(Ad(GetParam().campaign, GetParam().format));
    const glm::vec2 middle = glm::vec2(270, 480) * Canvas::ScreenScale();
    // The ad has only just come up, so this tap was probably aimed at the game and must not count.
    Tap(middle); // the second tap on what was there before
    EXPECT_THAT(store, IsEmpty());
    Pass(1);
    TapTwice(middle);
    // One click writes both lines. Two entries after two quick taps therefore mean that the second
    // was ignored.
    EXPECT_THAT(store, ElementsAre("A phone", "Opens h"));
    Pass(2);
    Tap(middle);
    // Two seconds later a click counts again and adds its two lines.
    EXPECT_EQ(store.size(), 4u);
    EXPECT_THAT(ends, IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(, EveryAd,
                         testing::Values(Shown{"floe-hop", AdFormat::INTERSTITIAL}, Shown{"floe-hop", AdFormat::REWARD},
                                         Shown{"wobble-cake", AdFormat::INTERSTITIAL},
                                         Shown{"wobble-cake", AdFormat::REWARD}),
                         [](const auto& shown) {
                             // Test names may hold letters, digits and underscores but no hyphen,
                             // so the campaign's id is not used as it is. The comparison needs a
                             // std::string, as two plain pointers would be compared by address.
                             const std::string format = CrossPromoAd::GetName(shown.param.format);
                             return (shown.param.campaign == std::string("floe-hop") ? "FloeHop_" : "WobbleCake_")
                                 + format;
                         });

namespace {

// The game's own content, in which a test can damage the files of campaigns.
class OtherFiles {
public:
    OtherFiles()
    {
        namespace fs = std::filesystem;
        // The campaign folder is copied because tests write into it, and through a link they would
        // write into the real content. The rest is only read, so links are enough.
        for (const auto& entry : fs::directory_iterator(Resources::Folder()))
            if (entry.path().filename() == CrossPromotionConfig::FolderName)
                fs::copy(entry.path(), m_folder / CrossPromotionConfig::FolderName, fs::copy_options::recursive);
            else
                fs::create_symlink(fs::absolute(entry.path()), m_folder / entry.path().filename().c_str());
        Resources::UseFolder(m_folder / "");
    }
    ~OtherFiles() { Resources::UseFolder({}); }
    // The destructor resets the folder for everyone, so a copy that went away would take the
    // content from under the original.
    OtherFiles(const OtherFiles&) = delete;
    OtherFiles& operator=(const OtherFiles&) = delete;

    // A template, of which there are no others.
    void TakeAway(const std::string& name)
    {
        namespace fs = std::filesystem;
        // Prefabs is a link at this point. Its target is read before the link is removed, and the
        // target itself is left alone. A second call on the same object would fail, since Prefabs
        // is then a real folder.
        const fs::path prefabs = m_folder / "Prefabs", real = fs::read_symlink(prefabs);
        fs::remove(prefabs);
        fs::create_directory(prefabs);
        for (const auto& entry : fs::directory_iterator(real))
            if (entry.path().stem() != name)
                fs::create_symlink(entry.path(), prefabs / entry.path().filename().c_str());
        Resources::UseFolder(m_folder / "");
    }

    // Call it while an OtherFiles exists, because the path is looked up in the content now in use.
    // Opening the stream empties the file before the words are written.
    static void Damage(const CampaignCreatives& creative)
    {
        std::ofstream(CrossPromotionConfig::GetResourceAssetsPath(creative.GetFileName())) << "nothing to see";
    }

private:
    TempFolder m_folder;
};

} // namespace

// The end card alone is shown all the same, without its picture.
TEST_P(EveryAd, PassesOverWhatIsDamaged)
{
    const std::size_t count = Ad(GetParam().campaign, GetParam().format).campaignAd->creatives.size();
    for (std::size_t damaged = 0; damaged < count; ++damaged) {
        // Made anew in each round, so that one creative at a time is damaged and the others are
        // whole again.
        const OtherFiles files;
        const CrossPromoAd ad = Ad(GetParam().campaign, GetParam().format);
        OtherFiles::Damage(ad.campaignAd->creatives[damaged]);
        ends.clear();
        Show(ad);
        std::size_t seen = 0;
        // The upper bound ends the loop for an ad that does not finish.
        for (; ends.empty() && seen <= count; ++seen) {
            Pass(1);
            WaitForExit();
            Tap(CornerPoint());
        }
        // With three creatives, damaging the first or second leaves two to be seen. Damaging the
        // third, the end card, still leaves three.
        EXPECT_EQ(seen, damaged + 1 == count ? count : count - 1) << damaged;
        EXPECT_THAT(ends, ElementsAre("shown"));
    }
}

// Nobody can press a button that isn't there, and nobody stays for ever.
TEST_F(AdFlow, GoesOnByItselfWhereItsButtonsAreMissing)
{
    for (const char* const button : {"SkipButton", "CloseButton", "InfoButton"})
        for (const AdFormat format : {AdFormat::INTERSTITIAL, AdFormat::REWARD}) {
            OtherFiles files;
            files.TakeAway(button);
            ends.clear();
            Show(Ad("floe-hop", format));
            // The missing button may leave other exits, which are tapped as they open. Where there
            // is none, the ad has a minute to move on by itself.
            for (int second = 0; ends.empty() && second < 60; ++second) {
                Pass(1);
                if (CanLeave())
                    Tap(CornerPoint());
            }
            EXPECT_THAT(ends, ElementsAre("shown")) << button;
        }
}

TEST_F(AdFlow, HasFailedIfNothingCouldBeShown)
{
    const OtherFiles files;
    const CrossPromoAd whole = Ad("wobble-cake", AdFormat::REWARD);
    // The last creative is the end card, which would be shown even when damaged. It is taken out
    // of a copy so that nothing remains that could be shown.
    CampaignAd withoutEnd = *whole.campaignAd;
    withoutEnd.creatives.pop_back();
    for (const CampaignCreatives& creative : withoutEnd.creatives)
        OtherFiles::Damage(creative);
    CrossPromoAd ad = whole;
    ad.campaignAd = &withoutEnd;
    Show(ad);
    Pass(1);
    EXPECT_THAT(ends, ElementsAre("None of its creatives could be shown"));
}

// A page that goes on loading for ever has no button, and so no way out.
TEST_F(AdFlow, WaitsForNoPageThatNeverComes)
{
    // Has to be written before the ad is shown. The film fails and is passed over, and the page
    // then loads without end.
    std::ofstream(Files::DataFolder() / "outside_world.json") << R"({ "media": { "films": "fail", "pages": "ever" } })";
    Show(Ad("wobble-cake", AdFormat::INTERSTITIAL));
    // Together with the 0.4 seconds in Show, the page is still waited for after 4.4 seconds and
    // has been given up after 6.4.
    Pass(4);
    EXPECT_FALSE(Find("EndCard(Clone)"));
    Pass(2);
    EXPECT_TRUE(Find("EndCard(Clone)"));
}

TEST_F(AdFlow, LetsThePlayerGoAtOnceWhereNothingIsToBeCounted)
{
    const CrossPromoAd ad = Ad("wobble-cake", AdFormat::REWARD);
    // A copy, because the timers are changed and the ad's own settings are const.
    const auto settings = std::make_shared<CrossPromoSettings::CampaignSetting>(*ad.campaignSetting);
    for (auto& timer : settings->ads.front().timers)
        timer.value = timer.key == "close" ? 0 : 60;
    CrossPromoAd quick = ad;
    quick.campaignSetting = settings;
    Show(quick);
    for (std::size_t i = 0; i < ad.campaignAd->creatives.size(); ++i) {
        Pass(0.6);
        EXPECT_TRUE(CanLeave()) << i;
        Tap(CornerPoint());
    }
    EXPECT_THAT(ends, ElementsAre("shown"));
}

TEST(CrossPromoTimers, AreThoseOfTheCreativeWhateverTheLetters)
{
    const CampaignAd ad{.object_id = "Ad"};
    const auto settings = std::make_shared<CrossPromoSettings::CampaignSetting>();
    // Each timer names its creative, its format, its type and its seconds. The letters differ on
    // purpose from those in the ad and in the questions: "aD" has to match "Ad", and "One" has to
    // match "oNe".
    settings->ads = {{.adId = "aD", .timers = {{"One", "REWARD", "Close", 12}, {"one", "reward", "skip", 7}}}};
    const CrossPromoAd shown{.campaignAd = &ad, .adType = AdFormat::REWARD, .campaignSetting = settings};
    EXPECT_EQ(shown.GetTimerValue(TimerType::CLOSE, "oNe"), 12);
    // No timer is set for this creative, so the default for closing a rewarded ad applies.
    EXPECT_EQ(shown.GetTimerValue(TimerType::CLOSE, "two"), 30);
    EXPECT_EQ(shown.GetTimerValue(TimerType::AUTO_CLICK, "one"), 2);
    CrossPromoAd between = shown;
    between.adType = AdFormat::INTERSTITIAL;
    // The 7 seconds above belong to the rewarded format. An interstitial has no entry here and
    // gets its own defaults, 10 to skip and 3 to close.
    EXPECT_EQ(between.GetTimerValue(TimerType::SKIP, "one"), 10);
    EXPECT_EQ(between.GetTimerValue(TimerType::CLOSE, "one"), 3);
}
