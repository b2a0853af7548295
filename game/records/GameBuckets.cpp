#include "game/records/GameBuckets.h"

#include "savedata/SdkBuckets.h"

void BucketCosmeticManager::TransferAnyKeysToAnotherBucket(SaveDataManager&)
{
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
