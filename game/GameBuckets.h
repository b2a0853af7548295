/*
 * Declares the game's save buckets, each a class that passes itself to the Bucket template and
 * gives its BUCKET_KEY. The key is written out and not derived from the class name, so a class can
 * be renamed without touching it. Apart from BucketGameplaySubmodule, they declare no saved keys
 * of their own.
 */
#pragma once

#include "savedata/Bucket.h"

// What the game remembers of its player, besides what the services around it do.

class BucketDataSheets : public Bucket<BucketDataSheets> {
public:
    // Unlike most buckets here, this one doesn't set STORED_IN_CLOUD; MigrationCurrencyBucket
    // doesn't either.
    static constexpr const char* BUCKET_KEY = "DATA_SHEETS";
};

class BucketProgressReward : public Bucket<BucketProgressReward> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_PROGRESS_REWARD";
    static constexpr bool STORED_IN_CLOUD = true;
};

class BucketCosmeticManager : public Bucket<BucketCosmeticManager> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_COSMETIC_MANAGER";
    static constexpr bool STORED_IN_CLOUD = true;
};

// Still declares its two old keys because the transfer reads them through the getters that
// SAVED_KEY makes.
class BucketGameplaySubmodule : public Bucket<BucketGameplaySubmodule> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_GAMEPLAYSUBMODULE";
    static constexpr bool STORED_IN_CLOUD = true;
    // The day and the class that an older version kept here.
    SAVED_KEY(Int, ProgressManagerLevel, "progress_manager_level")
    SAVED_KEY(Int, ProgressManagerStage, "progress_manager_stage")

    void TransferAnyKeysToAnotherBucket(SaveDataManager&) override;
    // Deletes by the literal key names, which have to stay the same as in the SAVED_KEY lines
    // above.
    void RemoveAnyOldKeys(SaveDataManager&) override;
};

class BucketGameplay : public Bucket<BucketGameplay> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_GAMEPLAY";
    static constexpr bool STORED_IN_CLOUD = true;
};

class BucketInkora : public Bucket<BucketInkora> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_INKORA";
    static constexpr bool STORED_IN_CLOUD = true;
};

class BucketFTUE : public Bucket<BucketFTUE> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_FTUE";
    static constexpr bool STORED_IN_CLOUD = true;
};

class BucketLeaderboard : public Bucket<BucketLeaderboard> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_LEADERBOARD";
    static constexpr bool STORED_IN_CLOUD = true;
};

class MigrationCurrencyBucket : public Bucket<MigrationCurrencyBucket> {
public:
    static constexpr const char* BUCKET_KEY = "MIGRATE_CURRENCY";
};
