/*
 * Offers game code short calls for stages, sound, ads, texts, saving and delayed actions, and
 * passes them on to the services behind Riredara. Those pointers are used without a null test, so
 * the services have to be set up before the calls that need them. Delayed actions run as
 * coroutines, and the handle that comes back stands for the running one.
 */
#include "toolkit/Tovalo.h"

#include "ads/vocabulary/ImpressionData.h"
#include "boot/AdsAccess.h"
#include "boot/CoreServices.h"
#include "boot/CoroutineHelper.h"
#include "boot/GameCoreServices.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "engine/core/Random.h"
#include "platform/Network.h"
#include "progress/ProgressManager.h"
#include "savedata/SaveDataManager.h"
#include "toolkit/popups/CoreUI.h"

#include <utility>

namespace {

constexpr int Current = -1; // level or stage

Wait Pause(double seconds, bool ignoreTimeScale)
{
    return ignoreTimeScale ? RealSeconds(seconds) : Seconds(seconds);
}

// The action is taken by value because the coroutine outlives the call that starts it; a reference
// could dangle after the first wait.
Routine RunLater(Callback<> action, double delay, bool ignoreTimeScale)
{
    co_await Pause(delay, ignoreTimeScale);
    action();
}

Routine RunRepeatedly(Callback<> action, double delay, double repeatRate, int repetitions, bool ignoreTimeScale)
{
    co_await Pause(delay, ignoreTimeScale);
    do {
        action();
        co_await Pause(repeatRate, ignoreTimeScale);
    } while (--repetitions != 0);
}

float Pick(Tovalo::Range range)
{
    return Random::Between(range.least, range.most);
}

} // namespace

void Tovalo::StartStage()
{
    // Both level and stage are left to the progress service as the current ones.
    Riredara::GameCore->progress->StartStage(Current, Current, "", false);
}

void Tovalo::FailStage(int score, int stageNumber)
{
    Riredara::GameCore->progress->FailStage(score, stageNumber, "", false);
}

bool Tovalo::CompleteStage(int levelSize, int score, int stageNumber)
{
    return Riredara::GameCore->progress->CompleteStage(levelSize, score, stageNumber, "");
}

void Tovalo::PlayRandomOneShotSFX(std::span<const AudioClipReference> sounds, Range volume, int channel, Range pitch)
{
    // An empty list has nothing to draw from, so it counts as silence.
    if (sounds.empty() || !QXConfig::Audio().m_enabled)
        return;
    const AudioClipReference sound = Random::Of(sounds);
    // Drawn in a statement of its own: C++ leaves the order of evaluating arguments open, and this
    // fixes volume before pitch.
    const float loudness = Pick(volume);
    Riredara::Audio->PlayOneShotSFX(sound, loudness, channel, Pick(pitch));
}

void Tovalo::ShowInterstitialAd(const std::string& location, Callback<> finished)
{
    // Without a location no ad is asked for, but the callback still runs, so the caller's flow
    // goes on.
    if (location.empty())
        finished();
    else
        Riredara::Ads->ShowInterstitialAd(location, std::move(finished));
}

void Tovalo::ShowRewardAd(const std::string& location, Callback<> success, Callback<> fail)
{
    // Offline, the popup receives `fail` and no ad is requested. With ads switched off the network
    // doesn't matter, and the ad service decides.
    if (QXConfig::Ads().m_enabled && !Network::IsReachable()) {
        Riredara::Core->ui->ShowInfoPopUp(fail);
        return;
    }
    // Captured by copy, since the result may arrive after this function has returned.
    Riredara::Ads->ShowRewardAd(location, [success, fail](VideoResult result) {
        if (result == VideoResult::Finished) {
            success();
            return;
        }
        if (result == VideoResult::Failed)
            Riredara::Core->ui->ShowInfoPopUp({}, GetLocalisedText("PopupNoConnection.NoAdToShow"));
        else if (result == VideoResult::FailedNoInternet)
            Riredara::Core->ui->ShowInfoPopUp();
        // Every result but Finished ends here, with or without a popup. The popups above aren't
        // given `fail`, so it isn't called twice.
        fail();
    });
}

std::string Tovalo::GetLocalisedText(std::string_view key, std::initializer_list<std::string> values)
{
    const std::string text = Riredara::Localisation->Get(key);
    std::string filled;
    for (std::size_t at = 0; at < text.size(); ++at) {
        // A place is a brace, one character and a brace: "{0} of {1}" with "3" and "5" gives "3 of
        // 5". Inserted values aren't searched for places again.
        const bool isPlace = text[at] == '{' && at + 2 < text.size() && text[at + 2] == '}';
        // A character below '0' gives a negative number, which turns huge as size_t and fails the
        // check below. "{7}" with two values therefore stays as written.
        const std::size_t index = isPlace ? static_cast<std::size_t>(text[at + 1] - '0') : values.size();
        if (index < values.size()) {
            filled += values.begin()[index];
            // Together with the loop's own step this skips all three characters of the place.
            at += 2;
        } else {
            filled += text[at];
        }
    }
    return filled;
}

void Tovalo::Save()
{
    Riredara::Core->saveData->Save(true);
}

RoutineHandle Tovalo::Invoke(Callback<> action, double delay, bool ignoreTimeScale)
{
    return CoroutineHelper::Run(RunLater(std::move(action), delay, ignoreTimeScale));
}

RoutineHandle Tovalo::InvokeRepeating(Callback<> action, double delay, double repeatRate, int repetitions,
                                      bool ignoreTimeScale)
{
    return CoroutineHelper::Run(RunRepeatedly(std::move(action), delay, repeatRate, repetitions, ignoreTimeScale));
}
