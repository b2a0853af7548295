/*
 * Runs the store's review flow once the player has played enough games, if the settings allow it
 * and he hasn't updated the game. TryShowRatingsPopUp checks the conditions and starts
 * ShowReviewPopUp, which first requests the flow and then launches it. The saved flag ends later
 * calls early.
 */
#include "analytics/store/RatingsManager.h"

#include "boot/CoreServices.h"
#include "boot/CoroutineHelper.h"
#include "boot/Debugger.h"
#include "boot/Riredara.h"
#include "platform/Arrival.h"
#include "progress/UseStatsManager.h"
#include "savedata/SdkBuckets.h"
#include "settings/FirebaseCoreSettingsManager.h"

namespace {

// Going through JSON lets one function print both truth values and numbers.
void LogRating(const std::string& what, const JsonValue& value, const char* unit = "")
{
    Debugger::Log("TryShowRatingsPopUp() " + what + JsonSerializer::ToText(value).value() + unit,
                  SharedSystems::RATING);
}

} // namespace

void RatingsManager::TryShowRatingsPopUp()
{
    const bool isShown = BucketRating::RatingShown();
    LogRating("Ratings pop up already shown: ", isShown);
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    if (isShown || !settings)
        return;
    LogRating("Ratings pop up is enabled: ", settings->rating.enabled);
    if (!settings->rating.enabled)
        return;
    const bool hasBeenUpdated = Riredara::Core->useStats->GetHasBeenUpdated();
    const int plays = BucketUseStats::TotalNumberOfPlays();
    LogRating("useStats.GetHasBeenUpdated(): ", hasBeenUpdated);
    LogRating("Total number of plays: ", plays);
    LogRating("Show Rating pop up after: ", settings->rating.showAfterXGames, " games");
    // With showAfterXGames at 5, four plays are too few and the fifth is enough.
    if (hasBeenUpdated || plays < settings->rating.showAfterXGames)
        return;
    // Not awaited: the flag below is set without knowing the outcome, so a failed request uses up
    // the one chance too.
    CoroutineHelper::Run(ShowReviewPopUp());
    BucketRating::SetRatingShown(true); // whatever comes of it
}

Routine RatingsManager::ShowReviewPopUp()
{
    const Arrival<std::string> ready, shown;
    m_store.RequestReviewFlow(ready);
    co_await ready.IsHere();
    // Both answers are error texts, and empty means success. Without a successful request there is
    // nothing to launch.
    if (!ready->empty()) {
        Debugger::Error("Error at ShowAndroidReviewPopUp.requestFlowOperation() " + *ready);
        co_return;
    }
    m_store.LaunchReviewFlow(shown);
    co_await shown.IsHere();
    if (!shown->empty())
        Debugger::Error("Error at ShowAndroidReviewPopUp.launchFlowOperation " + *shown);
}
