/*
 * Works out how many percent a day adds to the next reward, keeps the progress by client ID in
 * BucketProgressReward and decides whether a pop-up comes at the end of the day. TryDoUnlockFlow
 * first drops a reward that is full already, then hands over to PopUpProgressReward or answers
 * PopupNotShown. The last counted day in the bucket ties the parts together: GetRewardIncreaseUpTo
 * adds up from there, and EndEvening moves it on.
 */
#include "screens/results/ProgressRewardManager.h"

#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "game/records/GameBuckets.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "progress/ProgressManager.h"
#include "screens/results/PopUpProgressReward.h"
#include "toolkit/InventoryItemData.h"

#include <algorithm>
#include <limits>

namespace {

constexpr float All = 100; // percent

const QXTilba::ProgressRewardSettings& Tuning()
{
    return GameManager::Instance()->GameSetting().progressRewardSettings;
}

} // namespace

void ProgressRewardManager::Init()
{
    // Older versions didn't say which day they had counted last.
    const int yesterday = std::max(Riredara::GameCore->progress->CurrentLevel(), 0) - 1;
    // On level 5 this proposes day 4, and on level 0 day -1, so that today still counts as open.
    BucketProgressReward::SetLastDayCounted(BucketProgressReward::GetLastDayCounted(yesterday));
    m_progressRewardable = Get<IProgressRewardable>();
    if (!m_progressRewardable)
        GameplayEvents::NewProgressRewardable += {this, &ProgressRewardManager::GameplayEventsOnNewProgressRewardable};
}

bool ProgressRewardManager::IsEnabled() const
{
    return Tuning().isEnabled;
}

float ProgressRewardManager::GetRewardProgressFromClientID(const std::string& clientID) const
{
    return BucketProgressReward::TakeProgressFor(clientID);
}

void ProgressRewardManager::SetNewProgressForClientID(const std::string& clientID, float progress)
{
    BucketProgressReward::SetCurrentProgress(clientID, progress);
}

bool ProgressRewardManager::HasProgressedEnoughToUnlock(const std::string& clientID) const
{
    return GetRewardProgressFromClientID(clientID) >= All;
}

int ProgressRewardManager::GetRewardIncreaseForLevel(int levelCompletionIndex) const
{
    const std::vector<int>& overrides = Tuning().progressTowardsRewardOverride;
    const auto day = static_cast<std::size_t>(std::max(levelCompletionIndex, 0));
    // A negative override stands for the default, as does a day past the end of the list; 0 is a
    // real value and adds nothing.
    return day < overrides.size() && overrides[day] >= 0 ? overrides[day] : GetDefaultReward();
}

int ProgressRewardManager::GetRewardIncreaseUpTo(int levelCompletionIndex) const
{
    constexpr int MostMissed = 30; // saves may hold anything
    const int today = std::max(levelCompletionIndex, 0);
    int points = GetRewardIncreaseForLevel(today);
    // With day 3 counted last and today 6, this adds days 4 and 5 to today's share. Today is in
    // already, even if it has been counted before, and the limit keeps the sum to 30 days at the
    // most.
    for (int day = std::max(BucketProgressReward::GetLastDayCounted(today), today - MostMissed); ++day < today;)
        points += GetRewardIncreaseForLevel(day);
    return points;
}

void ProgressRewardManager::EndEvening(int levelCompletionIndex, const std::string& clientID, float progress)
{
    const SaveDataManager::Step evening;
    SetNewProgressForClientID(clientID, progress);
    BucketProgressReward::SetLastDayCounted(levelCompletionIndex);
}

int ProgressRewardManager::GetDefaultReward() const
{
    return Tuning().progressTowardsRewardDefault;
}

int ProgressRewardManager::GetUnlockByIndex(int index) const
{
    const int tunedDays = static_cast<int>(Tuning().progressTowardsRewardOverride.size());
    int day = 0;
    // Each reward starts from 0 and what goes past 100 is lost: at 30 points a day one reward
    // takes 4 days and two take 8. An index below 0 gives 0.
    for (int reward = 0; reward <= index; ++reward)
        for (float progress = 0; progress < All; ++day) {
            const int points = GetRewardIncreaseForLevel(day);
            // Past the tuned days only the default is left, and if that adds nothing the loop
            // would never end.
            if (day >= tunedDays && points <= 0)
                return std::numeric_limits<int>::max();
            progress += static_cast<float>(std::max(points, 0));
        }
    return day;
}

// One that was full already when the player left is passed over, or the bar would have nothing to fill.
void ProgressRewardManager::SkipStaleReward()
{
    const InventoryItemData* const item = m_progressRewardable->GetNextProgressRewardUnlock();
    if (!item || !HasProgressedEnoughToUnlock(item->clientID))
        return;
    // A copy, since the ID is needed again after the source has skipped the item.
    const std::string clientID = item->clientID;
    m_progressRewardable->SkipItemWithClientId(clientID);
    UserSkippedReward(clientID);
}

bool ProgressRewardManager::HasSomethingToShow(int level) const
{
    return m_progressRewardable && IsEnabled() && GetRewardIncreaseUpTo(level) > 0 && !PopUpProgressReward::IsShowing()
        && !m_progressRewardable->HasUnlockedAllProgressRewardItems()
        && m_progressRewardable->GetNextProgressRewardUnlock();
}

void ProgressRewardManager::TryDoUnlockFlow(int levelForOverride, const Callback<Result>& callback,
                                            std::string_view pathOverride)
{
    PopUpProgressReward* popUp = nullptr;
    // Asked first because SkipStaleReward uses the source without a check of its own.
    if (HasSomethingToShow(levelForOverride))
        SkipStaleReward();
    if (HasSomethingToShow(levelForOverride)) // that may have been the last one
        popUp = PopUpBase::ShowPopup<PopUpProgressReward>(
            pathOverride.empty() ? PopUpProgressReward::TemplatePath : pathOverride, {}, false);
    if (popUp)
        return popUp->Config(levelForOverride, callback);
    // A day without a pop-up is counted too, so its points aren't made up on a later evening.
    BucketProgressReward::SetLastDayCounted(levelForOverride);
    callback(Result::PopupNotShown);
}
