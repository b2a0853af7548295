/*
 * Moves the day and class numbers from the submodule's bucket to BucketGameCore and deletes the
 * old keys. The transfer has to come first, or the numbers are lost.
 */
#include "game/GameBuckets.h"

#include "savedata/SdkBuckets.h"

void BucketGameplaySubmodule::TransferAnyKeysToAnotherBucket(SaveDataManager&)
{
    // A missing key answers -1, and then the value in BucketGameCore is left alone.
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
