/*
 * Checks, with a save and a new start between the steps, that values set through an older
 * version's names are found again through BucketGameCore and BucketCosmeticManager.
 */
#include "game/records/GameBuckets.h"

#include "savedata/SdkBuckets.h"
#include "tests/savedata/SavedGame.h"

namespace {

class GameBuckets : public SavedGame {
protected:
    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.projectBuckets.push_back(std::make_unique<BucketGameplaySubmodule>());
        setup.projectBuckets.push_back(std::make_unique<BucketCosmeticManager>());
        return setup;
    }
};

} // namespace

TEST_F(GameBuckets, TheDayOfAnOlderVersionGoesOn)
{
    BucketGameplaySubmodule::SetProgressManagerLevel(4);
    BucketGameplaySubmodule::SetProgressManagerStage(0);
    // The older stage 0 has to win over this 2, so a stored zero counts as a value.
    BucketGameCore::SetProgressManagerStageIndex(2);
    SaveAndStartAgain();
    EXPECT_EQ(BucketGameCore::ProgressManagerLevelIndex(), 4);
    EXPECT_EQ(BucketGameCore::ProgressManagerStageIndex(), 0);

    // The older values are carried over once. Were that done at each start, the 4 would come back
    // and replace this 5.
    BucketGameCore::SetProgressManagerLevelIndex(5);
    SaveAndStartAgain();
    EXPECT_EQ(BucketGameCore::ProgressManagerLevelIndex(), 5);
}

TEST_F(GameBuckets, TheSearchForTheNextCosmeticGoesOnWhereAnOlderVersionWas)
{
    BucketCosmeticManager::GetBucket().SetInt("cosmetic_unlock_index", 3);
    SaveAndStartAgain();
    EXPECT_EQ(BucketCosmeticManager::UnlockIndex(), 3);
}
