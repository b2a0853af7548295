/*
 * Carries progress saved under older keys over to the places now read. The transfer methods copy
 * or move old values, and RemoveAnyOldKeys then drops what was copied, so it must run after them
 * or the level and stage are lost. The one old reward percentage is parked under a key without an
 * item until TakeProgressFor hands it to an item.
 */
#include "game/records/GameBuckets.h"

#include "savedata/SdkBuckets.h"

namespace {

constexpr const char* OneProgressForAll = "current_progress";

} // namespace

void BucketProgressReward::TransferAnyKeysToAnotherBucket(SaveDataManager& manager)
{
    constexpr auto Older = BucketGameplaySubmodule::PROGRESS_REWARD_CURRENT_PERCENT;
    // The old key may lie in the gameplay bucket or in this one, so both are looked through; the
    // first may be null.
    for (BucketBase* const bucket :
         std::initializer_list<BucketBase*>{manager.GetBucketForKey(BucketGameplaySubmodule::BUCKET_KEY), this})
        if (bucket && bucket->Contains(Older))
            bucket->TransferKeyAndSubkeys(Older, OneProgressForAll, *this);
}

float BucketProgressReward::TakeProgressFor(const std::string& clientID)
{
    auto& bucket = GetBucket();
    // Deleting the key makes this happen once: with 40 parked, the first item asked for gets 40,
    // and the next finds its own progress or 0.
    if (bucket.Contains(OneProgressForAll)) {
        SetCurrentProgress(clientID, bucket.GetFloat(OneProgressForAll));
        bucket.DeleteKey(OneProgressForAll);
    }
    return GetCurrentProgress(clientID, 0);
}

void BucketCosmeticManager::TransferAnyKeysToAnotherBucket(SaveDataManager&)
{
    // -1 stands for "nothing stored", so that 0, a real index, is still carried over.
    if (const int older = GetInt("cosmetic_unlock_index", -1); older != -1)
        SetUnlockIndex(older);
}

void BucketGameplaySubmodule::TransferAnyKeysToAnotherBucket(SaveDataManager&)
{
    if (const int level = GetProgressManagerLevel(-1); level != -1)
        BucketGameCore::SetProgressManagerLevelIndex(level);
    if (const int stage = GetProgressManagerStage(-1); stage != -1)
        BucketGameCore::SetProgressManagerStageIndex(stage);
}

void BucketGameplaySubmodule::RemoveAnyOldKeys(SaveDataManager&)
{
    DeleteKey("progress_manager_level");
    DeleteKey("progress_manager_stage");
}
