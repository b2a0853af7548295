/*
 * Declares the stored form of the buckets: each bucket class names its BUCKET_KEY and, where it
 * has named entries, lists them through macros that yield static accessors such as
 * BucketDevice::VendorId and SetVendorId. SaveDataManager owns the objects and finds them by class
 * or by key, so both must be unique among those registered. It registers a part itself, some only
 * when their module is on; the others must be registered by back ends, the project or a later call
 * before GetBucket can return them. BucketGDPR and BucketGameCore add logic of their own, for
 * unanswered consents and for settings older than buckets.
 */
#pragma once

#include "boot/DebuggerSettings.h"
#include "savedata/Bucket.h"

// What the services around the game remember. Installed games hold these buckets: names, keys and kinds stay as they
// are, odd as some may look. Times are epoch milliseconds.

class BucketDevice : public Bucket<BucketDevice> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_DEVICE";
    // The one bucket here that sets this flag, which stands for the whole bucket and not for a
    // single key.
    static constexpr bool SECRET = true;
    // An empty text means that no identifier has been chosen yet: VendorID::Get then picks one and
    // stores it here.
    SAVED_KEY(String, VendorId, "vendor_id")
};

class BucketUseStats : public Bucket<BucketUseStats> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_USE_STATS";
    // Moments need Long: 1,700,000,000,000 milliseconds, a time in 2023, is far above
    // 2,147,483,647, the most a 32-bit integer holds. An accessor's name may differ from its
    // stored text, as with AdexclusiveSessionTime and "adexclusion_session_time"; the text is what
    // finds the player's value. VendorID::ResetPlayerID sets InstallId to an empty text.
    SAVED_KEY(Int, BootCount, "stats_boot_count")
    SAVED_KEY(Int, BootCountThisVersion, "stats_boot_count_this_version")
    SAVED_KEY(Int, SessionCount, "stats_session_count")
    SAVED_KEY(Int, SessionCountThisVersion, "stats_session_count_this_version")
    SAVED_KEY(String, InstallId, "install_id")
    SAVED_KEY(Long, InstallTime, "stats_install_time")
    SAVED_KEY(Long, SessionFinishedTimeStamp, "stats_session_finished_time_stamp")
    SAVED_KEY(Long, AccumulativeSessionTime, "accumulative_session_time")
    SAVED_KEY(Int, TotalNumberOfPlays, "total_number_of_plays")
    SAVED_KEY(String, CurrentInstallVersion, "current_install_version")
    SAVED_KEY(String, PreviousInstallVersion, "previous_install_version")
    SAVED_KEY(String, OriginalInstallVersion, "original_install_version")
    SAVED_KEY(Int, InterstitialsWatched, "interstitials_watched")
    SAVED_KEY(Int, RewardsWatched, "rewards_watched")
    SAVED_KEY(Long, AdexclusiveSessionTime, "adexclusion_session_time")
    SAVED_KEY(Float, AdRevenue, "ad_revenue")
    SAVED_KEY(Float, CombinedRevenue, "combined_revenue")
    SAVED_KEY(String, UpdateType, "update_type")
};

class BucketDebug : public Bucket<BucketDebug> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_DEBUG";
    // A list names the type of its elements first, then the accessor and the stored key, so a
    // change to DebuggerSetting also touches what is stored.
    SAVED_LIST(DebuggerSetting, DebuggerSettings, "debugger_settings")
    SAVED_KEY(String, LocalizedCurrency, "LOCALIZED_CURRENCY")
    SAVED_KEY(Bool, LocalizedCurrencyEnabled, "LOCALIZED_CURRENCY_ENABLED")
    SAVED_KEY(Bool, UseLocalDeviceTime, "USE_LOCAL_DEVICE_TIME")
};

class BucketGameCore : public Bucket<BucketGameCore> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_GAME_CORE";
    // Set for the bucket as a whole. A key that concerns only this device belongs in a bucket
    // without the flag.
    static constexpr bool STORED_IN_CLOUD = true;
    // The macro also yields a constant for the stored text, here ProgressManagerLevelIndexKey,
    // which VALUABLES and RemoveAnyOldKeys use. The subkey entries take a further part of the key,
    // so that one declaration covers several values.
    SAVED_KEY(Int, ProgressManagerLevelIndex, "progress_manager_level_index")
    SAVED_KEY(Int, ProgressManagerStageIndex, "progress_manager_stage_index")
    SAVED_KEY(Long, CurrentLevelDuration, "current_level_duration")
    SAVED_KEY(Long, CurrentLevelAdWatchedDuration, "current_level_ad_watched_duration")
    SAVED_KEY(Bool, LastStageCompleted, "last_stage_completed")
    SAVED_SUBKEY(Long, SimpleBankMoneyCore, "simple_bank_money_core")
    SAVED_KEY(Int, LastActiveProgressManagerLevelIndex, "last_active_progress_manager_level_index")
    SAVED_KEY(Int, LastActiveProgressManagerStageIndex, "last_active_progress_manager_stage_index")
    SAVED_SUBKEY(Int, LevelAttemptCount, "LEVEL_ATTEMPT_COUNT")
    SAVED_SUBKEY(String, LevelAttemptId, "LEVEL_ATTEMPT_ID")
    SAVED_KEY(String, LevelClientId, "CURRENT_CLIENT_ID")
    SAVED_KEY(String, States, "states") // that this one was made of, and itself as the last: 8 letters each
    SAVED_KEY(Int, News, "news_of_") // counts them: an earlier version takes no save where it hasn't grown

    static constexpr std::array VALUABLES = {ProgressManagerLevelIndexKey, ProgressManagerStageIndexKey,
                                             SimpleBankMoneyCoreKey};

    // As a single setting from before buckets it would stay on the device, and go to whoever plays there next.
    void RemoveAnyOldKeys(SaveDataManager&) override
    {
        // Runs in the manager's last pass, after all buckets have loaded and before OnLoaded.
        // Where no old setting is found nothing is written, so a new player doesn't get a stored
        // zero.
        for (const std::string_view key : {ProgressManagerLevelIndexKey, ProgressManagerStageIndexKey})
            if (FindLegacy(key)) {
                // Read before the deletion, which would leave nothing to read. An old setting of
                // 12 is held here, deleted, and then set again as 12 in the bucket.
                const int place = GetInt(key);
                DeleteKey(key);
                // Has to follow the deletion, or the key just written would be deleted with the
                // old one.
                SetInt(key, place);
            }
    }
};

class BucketCore : public Bucket<BucketCore> {
public:
    // QXIDFAManager heeds the two IDFA answers only on devices that ask before tracking. It reads
    // the acceptance with true as the default, so an answer without a stored acceptance doesn't
    // count as a refusal.
    static constexpr const char* BUCKET_KEY = "BUCKET_CORE";
    SAVED_KEY(String, CountryCode, "COUNTRY_CODE")
    SAVED_KEY(String, StoreCountryCode, "STORE_COUNTRY_CODE")
    SAVED_KEY(Bool, IdfaHardAnswered, "IDFA_HARD_ANSWERED")
    SAVED_KEY(Bool, IdfaHardAccepted, "IDFA_HARD_ACCEPTED")
    SAVED_KEY(Int, LastFiredAdRevenueEventThreshold, "LAST_FIRED_AD_REVENUE_EVENT_THRESHOLD")
    SAVED_KEY(Int, LastFiredTotalRevenueEventThreshold, "LAST_FIRED_TOTAL_REVENUE_EVENT_THRESHOLD")
    SAVED_KEY(Bool, TermsOfUseAccepted, "TERMS_OF_USE_ACCEPTED")
    SAVED_KEY(Bool, SocialFollowShown, "SOCIAL_FOLLOW_SHOWN")
    SAVED_KEY(String, CurrencyCode, "CURRENCY_CODE")
    SAVED_KEY(String, BackupCurrencyConversionRates, "BACKUP_CURRENCY_CONVERSION_RATES")
    SAVED_KEY(Float, CurrencyConversionMultiplier, "CURRENCY_CONVERSION_MULTIPLIER")
    SAVED_KEY(String, LastCurrencyRateFetchedTime, "LAST_CURRENCY_RATE_FETCHED_TIME")
};

class BucketAds : public Bucket<BucketAds> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_ADS";
    // The stored text lacks the "Count" of the accessor's name; adding it would lose the number
    // that installed games hold.
    SAVED_KEY(Int, CustomFirebaseAdCount, "custom_firebase_ad")
    SAVED_KEY(Float, TotalIntImpressionsRevenue, "total_int_impressions_revenue")
    SAVED_KEY(Int, TotalIntImpressionsWatched, "total_int_impressions_watched")
};

class BucketGDPR : public Bucket<BucketGDPR> {
public:
    // Without the prefix that most of the others have; the key must stay as it is for old answers
    // to be found.
    static constexpr const char* BUCKET_KEY = "GDPR";
    // One entry for each consent, whose name is the further part of the key. HasAnswered reads the
    // same entry as a number with -1 as the default: a stored refusal reads as 0 and counts as
    // answered, while a missing entry gives -1.
    SAVED_SUBKEY(Bool, Agreed, "agreed_")
    // A refusal is an answer too.
    static bool HasAnswered(std::string_view consent) { return GetBucket().GetInt("agreed_", -1, consent) != -1; }
    // Takes the consent as its subkey too, so that the time stands beside the answer it belongs
    // to.
    SAVED_SUBKEY(Long, TimeAgreed, "time_agreed_")
};

class BucketAudio : public Bucket<BucketAudio> {
public:
    static constexpr const char* BUCKET_KEY = "Audio";
    SAVED_KEY(Bool, MusicEnabled, "MUSIC_ENABLED")
    SAVED_KEY(Bool, SfxEnabled, "SFX_ENABLED")
};

class BucketRating : public Bucket<BucketRating> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_RATING";
    SAVED_KEY(Bool, RatingShown, "RATING_SHOWN")
};

class BucketHaptic : public Bucket<BucketHaptic> {
public:
    // Differs from the class name: what identifies the stored data is this text, so the class may
    // be renamed but the text may not.
    static constexpr const char* BUCKET_KEY = "BUCKET_HAPTIC_MANAGER";
    SAVED_KEY(Bool, HapticEnabled, "haptic_enabled")
};

class BucketAnalyticsLocalStorage : public Bucket<BucketAnalyticsLocalStorage> {
public:
    // The entries are named just as in LegacyBucketAnalyticsProviderLocalStorage, and both buckets
    // are registered together. Only this key keeps their contents apart.
    static constexpr const char* BUCKET_KEY = "BUCKET_ANALYTICS_LOCAL_STORAGE";
    // The items lie under one key each, told apart by the subkey, with their number kept
    // separately; a change to the items must keep the two in step.
    SAVED_KEY(Int, ItemCount, "item_count")
    SAVED_SUBKEY(String, ItemJson, "item_json")
};

class LegacyBucketAnalyticsProviderLocalStorage : public Bucket<LegacyBucketAnalyticsProviderLocalStorage> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_ANALYTICS_PROVIDER_LOCAL_STORAGE";
    SAVED_KEY(Int, ItemCount, "item_count")
    SAVED_SUBKEY(String, ItemJson, "item_json")
};

class LegacyBucketAnalytics : public Bucket<LegacyBucketAnalytics> {
public:
    // The plain name belongs to the legacy class, and BucketAnalytics below has the key with "NEW"
    // in it. Giving both the same key would make RegisterBucket throw at the start.
    static constexpr const char* BUCKET_KEY = "BUCKET_ANALYTICS";
    SAVED_KEY(Bool, SentPlayerInstallEvent, "sent_player_install_event")
};

class BucketAnalytics : public Bucket<BucketAnalytics> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_NEW_ANALYTICS";
    // Stored apart from the mark of the same name in LegacyBucketAnalytics: setting one doesn't
    // set the other.
    SAVED_KEY(Bool, SentPlayerInstallEvent, "sent_player_install_event")
    SAVED_KEY(Bool, SentDeviceInfoEvent, "sent_device_info_event")
};

class BucketAttribution : public Bucket<BucketAttribution> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_ATTRIBUTION";
    // The marks and thresholds are single values, whereas the two social entries at the end take a
    // subkey and so can hold several identifiers, each with its own mark.
    SAVED_KEY(Bool, MigratedToAppsflyer, "migrated_to_appsflyer")
    SAVED_KEY(Int, LastAdRevenueOverCentsThreshold, "last_ad_revenue_over_cents_threshold")
    SAVED_KEY(Int, LastFiredRevenueThreshold, "last_fired_revenue_threshold")
    SAVED_KEY(Bool, HasSentConversionEvent, "has_sent_conversion_event")
    SAVED_KEY(Bool, SentAppsflyerIdEvent, "sent_appsflyer_id_event")
    SAVED_SUBKEY(Bool, IsSocialIdEventSent, "is_social_id_event_sent")
    SAVED_SUBKEY(String, SocialId, "social_id")
};

class BucketSpecialOffer : public Bucket<BucketSpecialOffer> {
public:
    // CreateCoreBuckets doesn't register this one. A game with such offers has to bring it along,
    // or GetBucket throws.
    static constexpr const char* BUCKET_KEY = "BUCKET_SPECIAL_OFFER";
    // A single time for the bucket, while the entries for repeats take a subkey and are counted
    // separately for each.
    SAVED_KEY(Long, LastOfferTime, "last_offer_time")
    SAVED_SUBKEY(Int, RepeatCooldownBootsAtLastShown, "repeat_cooldown_boots_at_last_shown")
    SAVED_SUBKEY(Int, RepeatCooldownSessionsAtLastShown, "repeat_cooldown_sessions_at_last_shown")
    SAVED_SUBKEY(Long, RepeatCooldownLastShownTime, "repeat_cooldown_last_shown_time")
    SAVED_SUBKEY(Int, RepeatShownCount, "repeat_shown_count")
};

// The ledger of coins and items. Its keys are the ledger's own business.
class BucketMutationHistory : public Bucket<BucketMutationHistory> {
public:
    // With no declared keys there are no accessors by name, so a search for a key in this header
    // won't find the ledger's entries.
    static constexpr const char* BUCKET_KEY = "BUCKET_MUTATION_HISTORY";
    static constexpr bool STORED_IN_CLOUD = true;
};

// Where an older version's mark in the ledger ends up; nothing reads it.
class BucketLastMutationIndex : public Bucket<BucketLastMutationIndex> {
public:
    // Not among the core buckets either; it has to be registered before a transfer can find it.
    static constexpr const char* BUCKET_KEY = "BUCKET_LAST_MUTATION_INDEX";
};

class PushNotificationsBucket : public Bucket<PushNotificationsBucket> {
public:
    static constexpr const char* BUCKET_KEY = "PUSH_NOTIFICATIONS";
    // Two marks, because a disabled notification alone doesn't tell whether the player said no or
    // was never asked.
    SAVED_KEY(Bool, PushNotificationEnabled, "PUSH_NOTIFICATION_ENABLED")
    SAVED_KEY(Bool, PushNotificationAnswered, "PUSH_NOTIFICATION_ANSWERED")
    SAVED_KEY(String, ScheduledPushNotifications, "SCHEDULED_PUSH_NOTIFICATIONS")
    SAVED_KEY(String, PmmScheduledPushes, "PMM_SCHEDULED_PUSHES")
    SAVED_KEY(String, PmmPushHistory, "PMM_PUSH_HISTORY")
    SAVED_KEY(Int, PmmDailyCount, "PMM_DAILY_COUNT")
    SAVED_KEY(String, PmmLastCountDate, "PMM_LAST_COUNT_DATE")
};

// Progress in an achievement that waits until the player has signed in.
struct QueuedAchievement {
    std::string achievementName;
    float progress = 0;
    bool isIncrement = false;
    // Boost.Describe knows only the members listed here. A new field must be added to the list as
    // well, or code that walks the description passes over it.
    BOOST_DESCRIBE_CLASS(QueuedAchievement, (), (achievementName, progress, isIncrement), (), ())
};

class BucketSocialPlatforms : public Bucket<BucketSocialPlatforms> {
public:
    static constexpr const char* BUCKET_KEY = "SOCIAL_PLATFORMS";
    // A date kept as text, unlike the epoch times of other buckets, so it can't be compared with
    // them directly.
    SAVED_KEY(String, LastBootDate, "LAST_BOOT_DATE")
    SAVED_KEY(Int, TotalBootDays, "TOTAL_BOOT_DAYS")
    SAVED_KEY(Bool, DebugIsCloudSaveEnabled, "DEBUG_IS_CLOUD_SAVE_ENABLED")
    SAVED_KEY(Bool, DebugIsAchievementsEnabled, "DEBUG_IS_ACHIEVEMENTS_ENABLED")
    SAVED_LIST(QueuedAchievement, OfflineAchievementsQueue, "OFFLINE_ACHIEVEMENTS_QUEUE")
    SAVED_KEY(String, SavedGamePlayer, "SAVED_GAME_PLAYER") // whose progress this device holds; empty before a sign-in
};

// For games that keep documents of the publisher's server, or have missions and quests. They register them.
class ServerBucket : public Bucket<ServerBucket> {
public:
    // Holds no named entries, and exists only for games that register it.
    static constexpr const char* BUCKET_KEY = "BUCKET_SERVER";
};

class BucketMission : public Bucket<BucketMission> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_MISSION";
    // Mission and quests both set this flag, each for its own bucket.
    static constexpr bool STORED_IN_CLOUD = true;
    SAVED_KEY(Int, CurrentQuestIndex, "current_quest_index")
};

class BucketQuests : public Bucket<BucketQuests> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_QUESTS";
    static constexpr bool STORED_IN_CLOUD = true;
    // The stored texts are in another style than in the other buckets, and "subQuest" has a
    // capital that the accessors lack. They are matched as written.
    SAVED_KEY(Bool, QuestComplete, "questComplete")
    SAVED_KEY(Bool, QuestActive, "questActive")
    SAVED_KEY(Bool, SubquestComplete, "subQuestComplete")
    SAVED_KEY(Int, SubquestStep, "subQuestStep")
    SAVED_KEY(Int, ObjectiveAccumulation, "objectiveAccumulation")
};
