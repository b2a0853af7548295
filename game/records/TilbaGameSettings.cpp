/*
 * Reads the in-house form of the settings document into the game's own record. Names are
 * translated first, since the record's members bear the second name of each pair, and only then is
 * the text read by those names. One section can feed two members: "miniGameSettings" serves both
 * MiniGameSettings and MiniGameOrder.
 */
#include "game/records/TilbaGameSettings.h"

#include "engine/fields/Records.h"
#include "settings/InHouseSettings.h"

TilbaGameSettings TilbaGameSettings::FromInHouse(std::string_view document)
{
    // Two names are odd, but so the documents have them.
    static constexpr InHouseSettings::Name Names[] = {
        {"generalSettings", "GeneralSettings"},
        {"generalSettings.upgradeBaseCost", "GeneralSettings.enableLocalizationPopUp"},
        {"miniGameSettings", "MiniGameSettings"},
        {"miniGameSettings", "MiniGameOrder"},
        {"difficultyManagerSettings", "DifficultyManagerSettings"},
        {"classSelectionSettings", "ClassSelectionSettings"},
        {"economySettings", "EconomySettings"},
        {"videoRewardButtonSettings", "RvButtonSettings"},
        {"leaderboardSettings", "LeaderboardSettings"},
        {"levelSettings", "LevelSettings"},
        {"cosmeticSettings", "cosmeticSettings"},
        {"earningsQTESettings", "earningsQTESettings"},
        {"progressRewardSettings", "progressRewardSettings"},
        {"progressRewardSettings.dLocation", "progressRewardSettings.adLocation"},
        {"qualitySettings.version", "qualitySettings.Version"},
    };
    // Filled locally and returned only after reading succeeds; if that throws, the caller never
    // gets a half-filled record.
    TilbaGameSettings settings;
    ReadRecordOrThrow(InHouseSettings::Translate(document, Names), settings);
    return settings;
}
