/*
 * Plays whole games with settings damaged at random and checks that each request for an ad gets
 * exactly one answer. MakeSettings writes sound settings, and Change spoils some of their values.
 * For each document the test asks in turn for a reward ad and an interstitial, while Live acts as
 * both provider and player until the answer comes or the steps run out.
 */
#include "ads/ui/AdBreakPopupBase.h"
#include "ads/ui/ClearAdPopUp.h"
#include "engine/core/Random.h"
#include "engine/fields/Json.h"
#include "engine/ui/Button.h"
#include "tests/ads/AdsGame.h"

#include <boost/json.hpp>

#include <cstdlib>
#include <random>

namespace {

using Events = AdsProviderEvents;
namespace json = boost::json;

// What somebody may write into such a document by mistake.
void Change(json::value& value)
{
    // Numbers at and beyond the ends of 32 bits, and words that are right in one field and wrong
    // in another.
    const std::vector<std::int64_t> numbers{-1, 0, 1, 3000, 2147483647, -2147483648, 9000000000000000000};
    const std::vector<std::string> words{"", "A", "B", "C", "Hall", "apr", "RAPR", "larv", "banner", "#FF8800", "12"};
    // Objects keep their member names, and other values are mostly swapped for one of the same
    // kind, so the document stays readable and the damage reaches the ads code.
    if (json::object* const object = value.if_object()) {
        for (auto& member : *object)
            Change(member.value());
    } else if (json::array* const list = value.if_array()) {
        for (json::value& element : *list)
            Change(element);
        // A fifth of the lists are emptied; of the rest a fifth, so 16% of those with elements,
        // get their first element twice.
        if (Random::Chance(0.2f))
            list->clear();
        else if (!list->empty() && Random::Chance(0.2f))
            list->push_back(list->front());
    } else if (Random::Chance(0.2f)) {
        if (value.is_bool())
            value = !value.as_bool();
        else if (value.is_string())
            value = Random::Of(words);
        else if (value.is_number())
            value = Random::Of(numbers);
        // Reached only by the fifth of values picked above, so about 0.2 * 0.02 = 0.4% become
        // null.
        if (Random::Chance(0.02f))
            value = nullptr;
    }
}

std::string MakeSettings()
{
    QXGameSettings::Ads ads;
    ads.placementProviderWaterfall.interstitial = ads.placementProviderWaterfall.reward = {"A", "B"};
    ads.placementProviderWaterfall.banner = {"B"};
    ads.interstitial.locations = {{.location = "Hall", .canShow = true, .enableAdBreakPopup = Random::Chance(0.5f)}};
    // Without these zeros the start delay could turn away interstitials before an ad is ever
    // tried.
    ads.interstitial.startDelay = ads.interstitial.startDelayFirst = 0;
    ads.playerAdScore.coefficients = {{"APR", 1, 1, 120000}, {"LARV", 1, 1, 0}};
    json::value all = ParseJson(WriteRecord(ads));
    Change(all);
    return WriteJson(all);
}

class AnySettings : public AdsGame {
public:
    // The provider loads, shows and hides its ads as it likes, and the player presses what there is.
    void Live()
    {
        TestProvider& provider = Random::Chance(0.5f) ? *a : *b;
        // Both events are raised whichever format was loaded, so one may come with no new ad
        // behind it.
        if (Random::Chance(0.1f)) {
            provider.Load(Random::Chance(0.5f) ? AdFormat::REWARD : AdFormat::INTERSTITIAL);
            Events::OnRewardedVideoAdLoadedEvent.Raise(provider);
            Events::OnInterstitialAdReadyEvent.Raise(provider);
        }
        if (ads->IsAdShowing() && Random::Chance(0.1f)) {
            const std::vector<const Event<>*> ends{&Events::OnRewardedVideoAdRewardedEvent,
                                                   &Events::OnRewardedVideoAdSkippedEvent};
            // lastShown is static and so covers both providers. A video may end with or without
            // its reward, an interstitial just ends.
            if (TestProvider::lastShown.starts_with("video"))
                Random::Of(ends)->Raise();
            else
                Events::OnInterstitialAdFinishedEvent.Raise("unit");
        }
        // Buttons are gathered before a press and held by Ref, because a press can close the
        // pop-up they belong to; the check below skips those that have gone.
        std::vector<Ref<Button>> buttons;
        // Runs once at most, for the first pop-up found.
        for (PopUpBase* popUp = Find<PopUpBase>(); popUp; popUp = nullptr)
            popUp->Owner()->ForEachInChildren<Button>(false, [&](Button& button) { buttons.emplace_back(&button); });
        if (Random::Chance(0.1f))
            for (const Ref<Button>& button : buttons)
                if (button && button->IsInteractable())
                    button->OnClicked.Raise();
        if (ClearAdPopUp* const left = Find<ClearAdPopUp>(); left && Random::Chance(0.02f))
            left->Close(true);
    }
};

} // namespace

// A hundred documents, the same each time; LECTOVA_FUZZ=5000 tries so many others.
TEST_F(AnySettings, NeverLoseAnAnswer)
{
    const char* const wanted = std::getenv("LECTOVA_FUZZ");
    // The fixed seed makes a failure repeatable. With the variable set the seed differs from run
    // to run, and the settings printed by a failed check are what remains to work with.
    Random::Seed(wanted ? std::random_device()() : 1);
    for (int i = wanted ? std::atoi(wanted) : 100; i > 0; --i) {
        const std::string settings = MakeSettings();
        Begin(settings);
        Pass(0.1);
        FinishLoading();
        // Declared outside the rounds because the callbacks hold references to them and may be
        // called in a later round.
        int rewards = 0, interstitials = 0;
        for (int round = 1; round <= 3; ++round) {
            ads->ShowRewardAd("Shop", [&](VideoResult) { ++rewards; });
            // Up to 1000 frames of 0.25, so 250 seconds of play, before the answer counts as lost.
            for (int steps = 0; steps < 1000 && rewards < round; ++steps) {
                Engine::OnTurn.Raise();
                Engine::RunFrame(0.25);
                Live();
            }
            ads->ShowInterstitialAd(
                "Hall", [&] { ++interstitials; }, false);
            for (int steps = 0; steps < 1000 && interstitials < round; ++steps) {
                Engine::OnTurn.Raise();
                Engine::RunFrame(0.25);
                Live();
            }
            // Equality also catches a second answer, which would push the count above the round.
            ASSERT_EQ(rewards, round) << settings;
            ASSERT_EQ(interstitials, round) << settings;
        }
        End();
        // Complaints about spoilt settings are expected here, so they are dropped before the next
        // document.
        complaints.clear();
    }
}
