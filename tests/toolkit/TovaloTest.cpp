#include "toolkit/Tovalo.h"

#include "ads/vocabulary/ImpressionData.h"
#include "boot/AdsAccess.h"
#include "boot/AudioAccess.h"
#include "boot/CoreServices.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "kit/AllComponents.h"
#include "platform/Network.h"
#include "tests/Complaints.h"
#include "tests/TestResources.h"
#include "toolkit/popups/CoreUI.h"
#include "toolkit/popups/PopUpInfo.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct OneAd : AdsAccess {
    // Answers before it returns, so a test can look at the outcome right after the call.
    void ShowRewardAd(const std::string&, Callback<VideoResult> finished) override { finished(result); }
    VideoResult result = VideoResult::Finished;
};

struct Radio : AudioAccess {
    void PlayOneShotSFX(const AudioClipReference& sound, float volume, int, float pitch) override
    {
        played.push_back(sound.audioClip.Path());
        // The limits are the range that the sound test passes in, so each volume drawn is checked
        // here.
        EXPECT_GE(volume, 0.5f);
        EXPECT_LE(volume, 0.6f);
        EXPECT_EQ(pitch, 1);
    }
    std::vector<std::string> played;
};

// A game with all services that the facade speaks to.
class Facade : public testing::Test {
protected:
    Facade()
    {
        ListAllComponents();
        Time::Reset(true);
        QXConfig::Use(&config);
        // The resources come before the texts and the UI that are made from them below.
        resources.Add("Configs/Localisation/Localisation_en", R"({ "locale": "en", "version": 1, "text": {
            "Day": { "Wage": "{0} coins for {1}{2}" }, "PopupNoConnection": { "NoAdToShow": "No ads now" } } })");
        resources.Add("Prefabs/Core/TovaloCanvas",
                      R"({ "children": [ { "name": "CoreCanvas", "components": [ { "type": "Canvas" } ] } ] })");
        resources.Add("Prefabs/Core/InfoPopup", R"({ "name": "Info", "components": [ { "type": "Rect" },
            { "type": "Label", "m_text": "Offline" }, { "type": "PopUpInfo", "m_bodyText": "." } ] })");
        texts.emplace("en");
        Riredara::Localisation.Initialise(*texts);
        Riredara::Ads.Initialise(ads);
        Riredara::Audio.Initialise(radio);
        Riredara::Core.Initialise(core);
        ui.Initialise();
    }
    ~Facade() override
    {
        Riredara::Clear();
        Network::SetSimulated(true);
        QXConfig::Use(nullptr);
    }

    // Goes in steps of a tenth of a second and runs only the routines, so delays in these tests
    // are accurate to 0.1 s.
    void Pass(double seconds)
    {
        for (int frame = 0; frame < seconds * 10; ++frame) {
            Time::Advance(0.1);
            world.RunRoutines();
        }
    }

    TestResources resources;
    Complaints complaints;
    World world;
    QXConfig config;
    std::optional<TextManager> texts;
    OneAd ads;
    Radio radio;
    CoreUI ui;
    CoreServices core{.ui = &ui};
};

} // namespace

TEST_F(Facade, GivesRewardsForAdsThatWereSeen)
{
    config.m_ads.m_enabled = true;
    const struct {
        bool isOnline;
        VideoResult result;
        std::string told; // on screen
        std::string answer, answerOnceRead;
    } Cases[] = {
        {true, VideoResult::Finished, "", "reward", "reward"},
        {true, VideoResult::Skipped, "", "none", "none"},
        {true, VideoResult::Failed, "No ads now", "none", "none"},
        {true, VideoResult::FailedNoInternet, "Offline", "none", "none"},
        {false, VideoResult::Finished, "Offline", "", "none"},
    };
    for (const auto& [isOnline, result, told, answer, answerOnceRead] : Cases) {
        SCOPED_TRACE(told + answer);
        Network::SetSimulated(isOnline);
        ads.result = result;
        // Answers are appended, so a callback that came twice would show as "nonenone".
        std::string heard;
        Tovalo::ShowRewardAd(
            "DoubleWage", [&] { heard += "reward"; }, [&] { heard += "none"; });
        PopUpInfo* const popUp = world.FindFirst<PopUpInfo>();
        EXPECT_EQ(popUp ? popUp->Get<Label>()->Text() : "", told);
        EXPECT_EQ(heard, answer);
        if (popUp)
            popUp->Close(false);
        world.RunEndOfFrame();
        // Only the offline row changes here: its pop-up is shown at once, but "none" is held back
        // until the player has closed it. The other rows must not answer a second time.
        EXPECT_EQ(heard, answerOnceRead);
    }
    config.m_ads.m_enabled = false; // though there is no network
    bool isRewarded = false;
    // The last row left the network off, yet with ads disabled the reward is given at once and
    // without a pop-up.
    Tovalo::ShowRewardAd("DoubleWage", [&] { isRewarded = true; });
    EXPECT_TRUE(isRewarded);
}

TEST_F(Facade, FillsValuesIntoTexts)
{
    // Values are filled in once: a value that itself reads {1} stays as it is, and {2}, which has
    // no value, remains in the text.
    EXPECT_EQ(Tovalo::GetLocalisedText("Day.Wage", {"{1}", "marking"}), "{1} coins for marking{2}");
    EXPECT_EQ(Tovalo::GetLocalisedText("Day.Off", {"5"}), "-KEY NOT FOUND-");
}

TEST_F(Facade, PlaysAnyOfSomeSounds)
{
    const AudioClipReference sounds[] = {{{"Chalk"}}, {{"Bell"}}};
    Tovalo::PlayRandomOneShotSFX(sounds, {0.5f, 0.6f});
    EXPECT_THAT(radio.played, IsEmpty()); // without sound
    config.m_audio.m_enabled = true;
    for (int i = 0; i < 50; ++i)
        Tovalo::PlayRandomOneShotSFX(sounds, {0.5f, 0.6f});
    // An empty list is allowed and plays nothing; an extra path would show up in the set below.
    Tovalo::PlayRandomOneShotSFX({});
    EXPECT_THAT(std::set<std::string>(radio.played.begin(), radio.played.end()), ElementsAre("Bell", "Chalk"));
}

TEST_F(Facade, CallsLaterAndAgain)
{
    int calls = 0, lateCalls = 0;
    Tovalo::Invoke([&] { ++lateCalls; }, 0.5, true);
    Tovalo::Invoke([&] { lateCalls += 10; }, 0.5);
    Time::SetScale(0);
    Pass(1);
    // At scale 0 only the call made with true comes through, as it runs on unscaled time. The
    // other adds its 10 once the scale is back at 1, which makes 11.
    EXPECT_EQ(lateCalls, 1);
    Time::SetScale(1);
    Pass(2);
    EXPECT_EQ(lateCalls, 11);

    RoutineHandle thrice = Tovalo::InvokeRepeating([&] { ++calls; }, 1, 0.5, 3, true);
    Pass(0.9);
    EXPECT_EQ(calls, 0);
    Pass(1.3);
    // 0.9 + 1.3 = 2.2 seconds have passed, and the calls fell at 1, 1.5 and 2. The routine still
    // waits until 2.5 before it ends.
    EXPECT_EQ(calls, 3);
    EXPECT_TRUE(thrice.IsRunning()); // one more pause
    Pass(0.5);
    EXPECT_FALSE(thrice.IsRunning());
    EXPECT_EQ(calls, 3);

    // A count of 0 means no limit, so only Stop ends this one.
    RoutineHandle forever = Tovalo::InvokeRepeating([&] { ++calls; }, 0, 0.2, 0, true);
    Pass(2);
    EXPECT_GT(calls, 10);
    forever.Stop();
    const int before = calls;
    Pass(1);
    EXPECT_EQ(calls, before);
}
