#pragma once

#include "game/vocabulary/GameTypes.h"
#include "savedata/Bucket.h"

// What the game remembers of its player, besides what the services around it do.

class BucketDataSheets : public Bucket<BucketDataSheets> {
public:
    static constexpr const char* BUCKET_KEY = "DATA_SHEETS";
    SAVED_SUBKEY(String, CurrentVersion, "current_version")
};

class BucketProgressReward : public Bucket<BucketProgressReward> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_PROGRESS_REWARD";
    static constexpr bool STORED_IN_CLOUD = true;
    SAVED_SUBKEY(Float, CurrentProgress, "current_progress") // percent, by what is to be earned
    SAVED_KEY(Int, LastDayCounted, "last_day_counted") // in any of them

    // Older versions kept one percentage, whatever it was for. The first item that is asked for takes it over.
    void TransferAnyKeysToAnotherBucket(SaveDataManager&) override;
    static float TakeProgressFor(const std::string& clientID);
};

class BucketCosmeticManager : public Bucket<BucketCosmeticManager> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_COSMETIC_MANAGER";
    static constexpr bool STORED_IN_CLOUD = true;
    SAVED_KEY(Int, UnlockIndex, "unlock_index") // where in their order the search for the next one begins

    void TransferAnyKeysToAnotherBucket(SaveDataManager&) override;
};

// What older versions kept of the day, of upgrades and of what the player wears; much of it is only read once more.
class BucketGameplaySubmodule : public Bucket<BucketGameplaySubmodule> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_GAMEPLAYSUBMODULE";
    static constexpr bool STORED_IN_CLOUD = true;
    SAVED_KEY(Int, ProgressManagerLevel, "progress_manager_level")
    SAVED_KEY(Int, ProgressManagerStage, "progress_manager_stage")
    static constexpr const char* PROGRESS_REWARD_CURRENT_PERCENT = "progress_reward_current_progress";
    static constexpr const char* COSMETIC_UNLOCK_INDEX = "cosmetic_unlock_index";
    static constexpr const char* SCORE_MANAGER_BEST_SCORE = "best_score";
    static constexpr const char* EXP_MANAGER_CURRENT_XP = "current_xp";
    static constexpr const char* EXP_MANAGER_CURRENT_LEVEL = "current_level";
    static constexpr const char* UPGRADE_MANAGER_UPGRADE = "upgrade_manager_upgrade";
    static constexpr const char* WHILE_AWAY_TIME_STAMP = "while_away_time_stamp";
    static constexpr const char* UPGRADE_PURCHASED = "upgrade_purchased";
    static constexpr const char* UPGRADE_UNAFFORD_COUNT = "upgrade_unafford_cost";
    static constexpr const char* UPGRADE_AFFORD_COUNT = "upgrade_afford_cost";
    static constexpr const char* UPGRADE_DECAY = "upgrade_decay";
    SAVED_SUBKEY(Int, DoubleButtonIgnoreCount, "double_button_ignore_count")
    SAVED_SUBKEY_LIST(std::string, UnlockedItems, "unlocked_items") // by inventory
    SAVED_SUBKEY_LIST(std::string, SkippedItems, "skipped_items")
    SAVED_SUBKEY_LIST(std::string, EquippedItems, "equiped_items")
    SAVED_SUBKEY_LIST(std::string, SeenItems, "seen_cosmetics")
    static constexpr const char* CURRENT_COSMETIC_ITEM = "current_cosmetic";
    static constexpr const char* SIMPLE_BANK_MONEY = "simple_bank_money";
    static constexpr const char* OBJECT_CUSTOMISATION_ITEMS_UNLOCKED = "qxgameplay_object_customisation_unlocked_items";
    static constexpr const char* OBJECT_CUSTOMISATION_ITEMS_EQUIPPED = "qxgameplay_object_customisation_equipped_items";
    static constexpr const char* OBJECT_CUSTOMISATION_RANDOM_UNLOCK_INDEX = "object_customisation_random_unlock_index";

    static constexpr std::array CHOICES = {DoubleButtonIgnoreCountKey, SkippedItemsKey, EquippedItemsKey, SeenItemsKey};

    void TransferAnyKeysToAnotherBucket(SaveDataManager&) override;
    void RemoveAnyOldKeys(SaveDataManager&) override;
};

class BucketGameplay : public Bucket<BucketGameplay> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_GAMEPLAY";
    static constexpr bool STORED_IN_CLOUD = true;

    // The day
    SAVED_LIST(MiniGameTypes, MiniGameOrder, "mini_game_order") // of a day that was drawn, not one of the first
    SAVED_LIST(MiniGameTypes, PlayedMiniGameOrder, "played_mini_game_order") // the kinds dealt, longest ago first
    SAVED_KEY(Int, MiniGamesPlayed, "mini_games_played")
    SAVED_LIST(int, FinishedClass, "paid_class") // the last one: its day, its place there, and what it is still to pay
    SAVED_SUBKEY(Bool, MiniGameUnlocked, "mini_game_unlocked") // by the name of the kind
    SAVED_KEY(String, LastGameUnlocked, "last_game_unlocked")
    SAVED_KEY(Int, CurrentDifficulty, "current_difficulty")
    SAVED_KEY(String, SelectedCatagory, "selected_catagory") // today's lesson; empty until it is chosen
    SAVED_KEY(String, AssignedFirstCatagory, "assigned_first_catagory")
    SAVED_KEY(String, LastSelectedCatagory, "last_selected_catagory")
    SAVED_KEY(Int, MinWagePerMiniGame, "min_wage_per_mini_game")
    SAVED_KEY(Int, MaxWagePerMiniGame, "max_wage_per_mini_game")
    SAVED_LIST(QuestionCategory, UnlockedRooms, "unlocked_rooms")
    SAVED_KEY(Int, NumberOfGameBoots, "number_of_game_boots")
    SAVED_SUBKEY(String, PreviousSessionId, "previous_session_id_key") // by the name of whoever tracks it

    // The teacher, and what is worn
    SAVED_KEY(String, SelectedTeacherCharacterGender, "selected_teacher_character_gender")
    SAVED_KEY(String, InitialSelectedCharacter, "initial_selected_character")
    SAVED_SUBKEY(String, EquippedShopCosmetic, "equipped_shop_cosmetic")
    SAVED_LIST(std::string, UnlockedShopCosmetics, "unlocked_shop_cosmetics")
    SAVED_SUBKEY(Bool, ShopIntroFtueComplete, "shop_intro_ftue_complete")
    SAVED_KEY(String, LastShownChristmasCosmeticPopup, "last_shown_christmas_cosmetic_popup")

    // Single classes and screens
    SAVED_SUBKEY(Bool, PunishmentFtueComplete, "punishment_ftue_complete")
    SAVED_KEY(String, LastPunishmentPlayed, "last_punishment_played")
    SAVED_KEY(Int, NumberOfPunishmentsPlayed, "number_of_punishments_played")
    SAVED_KEY(Int, BodyScanMinigameSessionsComplete, "body_scan_minigame_sessions_complete")
    SAVED_KEY(Bool, SeenStudentCheating, "seen_student_cheating")
    SAVED_LIST(std::string, UsedModels, "used_models") // of arts and crafts
    SAVED_SUBKEY_DICTIONARY(std::string, CraftGrade, StageModels, "used_models")
    SAVED_KEY(Bool, LocalizationPopupChoice, "localization_popup_choice")
    SAVED_SUBKEY(Bool, InfoPopup, "info_popup")
    SAVED_KEY(Bool, FreeFirstTime, "free_first_time") // true until it was used
    SAVED_KEY(Int, ToggleQte, "toggle_qte") // 1 until it was changed
    SAVED_SUBKEY(Bool, HasForcedMinigameUnlockForDay, "has_forced_minigame_unlock_for_day")
    SAVED_KEY(Int, FreeMinigameUnlockDayCounter, "free_minigame_unlock_day_counter")
    SAVED_KEY(Int, PapersMarkedCount, "papers_marked_count")
    SAVED_KEY(Int, DrawingsMarkedCount, "drawings_marked_count")

    // For the publisher: numbers of events within a day and a class, and what was told already
    SAVED_KEY(Int, LevelSeqId, "level_seq_id")
    SAVED_SUBKEY(Int, LevelSeqIdOf, "level_seq_id")
    SAVED_KEY(Int, StageSeqId, "stage_seq_id")
    SAVED_SUBKEY(Int, StageSeqIdOf, "stage_seq_id")
    SAVED_SUBKEY(Bool, Milestone, "milestone")

    static constexpr std::array VALUABLES = {FinishedClassKey, MiniGameUnlockedKey, SelectedTeacherCharacterGenderKey,
                                             EquippedShopCosmeticKey, UnlockedShopCosmeticsKey};
    static constexpr std::array CHOICES = {SelectedTeacherCharacterGenderKey, EquippedShopCosmeticKey};

    // Nobody asks for these; a developer can set them.
    SAVED_KEY(Bool, UseForcedMinigame, "use_forced_minigame")
    SAVED_KEY(String, ForcedMinigame, "forced_minigame")
    SAVED_KEY(String, ForcedPunishment, "forced_punishment")

    // Names that are taken, though nothing reads them any more.
    static constexpr const char* SAMPLE_KEY = "sample_ley";
    static constexpr const char* CURRENT_LEVEL_KEY = "current_day";
    static constexpr const char* LOCALIZATION_POPUP = "localization_popup";
    static constexpr const char* OVERALL_SEQ_ID = "overal_seq_id";
    static constexpr const char* RESTORE = "restore";
};

// The draw-and-guess recogniser.
class BucketInkora : public Bucket<BucketInkora> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_INKORA";
    static constexpr bool STORED_IN_CLOUD = true;
    static constexpr std::array<std::string_view, 0> VALUABLES = {};
    SAVED_KEY(Int, DynamicNumResultsToCheck, "dynamic_num_results_to_check")
    SAVED_KEY(Int, LevelNumResultsToCheck, "level_num_results_to_check")
};

// Which hints the player has seen.
class BucketFTUE : public Bucket<BucketFTUE> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_FTUE";
    static constexpr bool STORED_IN_CLOUD = true;
    static constexpr std::array<std::string_view, 0> VALUABLES = {};
    SAVED_KEY(Bool, SeenPencilSharpeningFtue, "seen_pencil_sharpening_ftue")
    SAVED_KEY(Bool, SeenAskTheClassFtue, "seen_ask_the_class_ftue")
    SAVED_KEY(Bool, SeenMarkingFtue, "seen_marking_ftue")
    SAVED_KEY(Bool, SeenCheatingFtue, "seen_cheating_ftue")
    SAVED_KEY(Bool, SeenCleanBlackboardFtue, "seen_clean_blackboard_ftue")
    SAVED_KEY(Bool, SeenBreakUpFireExtinguisherFtue, "seen_break_up_fire_extinguisher_ftue")
    SAVED_KEY(Bool, SeenHallMonitorStunFtue, "seen_hall_monitor_stun_ftue")
    SAVED_KEY(Bool, SeenHallMonitorSprayFtue, "seen_hall_monitor_spray_ftue")
    SAVED_KEY(Bool, SeenArtsAndCraftsFtue, "seen_arts_and_crafts_ftue")
};

class BucketLeaderboard : public Bucket<BucketLeaderboard> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_LEADERBOARD";
    static constexpr bool STORED_IN_CLOUD = true;
    SAVED_KEY(Int, PlayerScore, "PLAYER_SCORE")
    SAVED_KEY(String, PlayerName, "PLAYER_NAME")

    static constexpr std::array VALUABLES = {PlayerScoreKey, PlayerNameKey};
};

// How far the player of the drawing game is. Only the word is still asked for.
class BucketProgress : public Bucket<BucketProgress> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_WPROGRESS";
    SAVED_KEY(Int, CurrentWordIndex, "CURRENT_WORD_INDEX")
    static constexpr const char* PLAYER_NAME = "PLAYER_NAME";
    static constexpr const char* COMPLETED_FTUE = "COMPLETED_FTUE";
    static constexpr const char* SCORE_QUEUE = "SCORE_QUEUE";
    static constexpr const char* GAMES_PLAYED = "GAMES_PLAYED";
    static constexpr const char* CHALLENGES_COMPLETED = "CHALLENGES_COMPLETED";
    static constexpr const char* SKIPS_PASSED = "SKIPS_PASSED";
    static constexpr const char* GACHA_FTUE_SEEN = "GACHA_FTUE_SEEN";
    static constexpr const char* GACHA_HOME_SCREEN_AFFORD = "GACHA_HOME_SCREEN_AFFORD";
    static constexpr const char* FINDING_PLAYERS_TIP_INDEX = "FINDING_PLAYERS_TIP_INDEX";
    static constexpr const char* SHOWN_CHARACTER_UNLOCK_TIP = "SHOWN_CHARACTER_UNLOCK_TIP";
    static constexpr const char* BEST_SCORE = "BEST_SCORE";
    static constexpr const char* DAYS_PLAYED = "DAYS_PLAYED";
    static constexpr const char* LAST_LOGIN = "LAST_LOGIN";
    static constexpr const char* COLLECTION_DAY = "COLLECTION_DAY";
    static constexpr const char* EQUIPPED_ITEMS = "EQUIPPED_ITEMS";
    static constexpr const char* LAST_CHARACTER_PLAYED = "LAST_CHARACTER_PLAYED";
    static constexpr const char* CHARACTER_PLAYED = "CHARACTER_PLAYED_";
    static constexpr const char* WORD_DRAWN = "WORD_DRAWN_";
};

// The tournaments of the drawing game.
class BucketTournaments : public Bucket<BucketTournaments> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_TOURNAMENT";
    static constexpr const char* CURRENT_TOURNAMENT_INDEX = "CURRENT_TOURNAMENT_INDEX";
    static constexpr const char* HIGHEST_BEATEN_TOURNAMENT_INDEX = "HIGHEST_BEATEN_TOURNAMENT_INDEX";
    static constexpr const char* CURRENT_TOURNAMENT_TITLE = "CURRENT_TOURNAMENT_TITLE";
    static constexpr const char* CURRENT_TOURNAMENT_ELIMINATION_AMOUNT = "CURRENT_TOURNAMENT_ELIMINATION_AMOUNT";
    static constexpr const char* CURRENT_TOURNAMENT_CURRENT_ROUND = "CURRENT_TOURNAMENT_CURRENT_ROUND";
    static constexpr const char* CURRENT_TOURNAMENT_FINAL_ROUND = "CURRENT_TOURNAMENT_FINAL_ROUND";
    static constexpr const char* CURRENT_TOURNAMENT_COMPETITORS = "CURRENT_TOURNAMENT_COMPETITORS";
};

class MigrationCurrencyBucket : public Bucket<MigrationCurrencyBucket> {
public:
    static constexpr const char* BUCKET_KEY = "MIGRATE_CURRENCY";
    static constexpr const char* MIGRATE_STATUS = "MIGRATE_STATUS";
};
