/*
 * Decides whether play may go on without a network, and shows a pop-up if not. Without settings,
 * or below one of the three thresholds, the answer is yes.
 */
#include "toolkit/popups/NetworkSettingsManager.h"

#include "savedata/SdkBuckets.h"
#include "settings/FirebaseCoreSettingsManager.h"
#include "toolkit/popups/PopUpForceConnection.h"

bool NetworkSettingsManager::CheckCanPlay(Callback<> closedCallback) const
{
    if (!IsInAirplaneMode())
        return true;
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    if (!settings)
        return true;
    const QXGameSettings::ForceConnectionPopup& rule = settings->connectivity.forceConnectionPopup;
    // With showAfterXGames at 10, 9 plays still pass; 10 don't, if boots and sessions have got
    // there too.
    if (!rule.enabled || BucketUseStats::GetTotalNumberOfPlays(0) < rule.showAfterXGames
        || BucketUseStats::GetBootCount(0) < rule.showAfterXBoots
        || BucketUseStats::GetSessionCount(0) < rule.showAfterXSessions)
        return true;
    // If the pop-up can't be shown the player goes on, and the callback never comes.
    return !PopUpBase::ShowPopup<PopUpForceConnection>(PrefabTypes::ForceConnectionPopup, std::move(closedCallback),
                                                       false);
}
