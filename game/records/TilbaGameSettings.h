#pragma once

#include <boost/describe/class.hpp>

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// How the school day is tuned: which classes a day is made of, how hard they are, what they pay. The members are named
// like those of the settings documents. Kinds of class, lesson categories and cosmetics stand by name, for a document
// may be newer than the game: it skips what it doesn't know.
namespace QXTilba {

struct GeneralSettings {
    bool enableLocalizationPopUp = false;
    bool useNewSounds = false;
    std::string publishingBannerURI;
    std::string publishingLink;
    bool useToolbar = false;
    bool shopSettings = false;
    BOOST_DESCRIBE_CLASS(GeneralSettings, (),
                         (enableLocalizationPopUp, useNewSounds, publishingBannerURI, publishingLink, useToolbar,
                          shopSettings),
                         (), ())
};

struct MiniGameSettings {
    bool alternativeTriviaContent = false;
    int askTheClassQuestion = 0; // how many
    std::vector<float> askTheClassProbabilities; // that the first, second... child asked knows the answer
    float hallMonitorGoodInformationPercentage = 0; // 0 to 1
    float hallMonitorBadInformationPercentage = 0;
    float cleanBlackboardClearThreshold = 0; // likeness to a clean board, 0 to 1
    int markThePaperStudents = 0;
    float markingRecognizerDelay = 0; // seconds that an unclear tick or cross may still grow
    BOOST_DESCRIBE_CLASS(MiniGameSettings, (),
                         (alternativeTriviaContent, askTheClassQuestion, askTheClassProbabilities,
                          hallMonitorGoodInformationPercentage, hallMonitorBadInformationPercentage,
                          cleanBlackboardClearThreshold, markThePaperStudents, markingRecognizerDelay),
                         (), ())
};

struct MiniGameOrder {
    struct LevelOrder {
        std::vector<std::string> miniGameOrder;
        BOOST_DESCRIBE_CLASS(LevelOrder, (), (miniGameOrder), (), ())
    };
    struct MiniGame {
        std::string miniGame;
        float weight = 0; // its chance among the others of the list
        BOOST_DESCRIBE_CLASS(MiniGame, (), (miniGame, weight), (), ())
    };

    std::vector<std::string> unlockOrder; // kinds that players must unlock first
    std::vector<LevelOrder> levelOrder; // the first days; later ones are drawn, one class from each list below
    std::vector<MiniGame> microGames;
    std::vector<MiniGame> firstMiniGames;
    std::vector<MiniGame> secondMiniGames;
    bool enableExtraMinigames = false;
    bool recycleGamesImmediately = false; // don't wait until the other kinds had their turn
    BOOST_DESCRIBE_CLASS(MiniGameOrder, (),
                         (unlockOrder, levelOrder, microGames, firstMiniGames, secondMiniGames, enableExtraMinigames,
                          recycleGamesImmediately),
                         (), ())
};

struct DifficultyManagerSettings {
    struct DifficultyRanges {
        std::string clientId;
        int minValue = 0;
        int maxValue = 0;
        BOOST_DESCRIBE_CLASS(DifficultyRanges, (), (clientId, minValue, maxValue), (), ())
    };

    int minDifficulty = 0;
    int maxDifficulty = 0;
    std::vector<DifficultyRanges> range; // they may overlap
    BOOST_DESCRIBE_CLASS(DifficultyManagerSettings, (), (minDifficulty, maxDifficulty, range), (), ())
};

struct ClassSelectionSettings {
    struct LevelOrder {
        std::vector<std::string> order;
        BOOST_DESCRIBE_CLASS(LevelOrder, (), (order), (), ())
    };

    std::vector<LevelOrder> firstXLevels; // the lessons on offer on the first days, best paid first
    BOOST_DESCRIBE_CLASS(ClassSelectionSettings, (), (firstXLevels), (), ())
};

// What the next kind of class costs to unlock. The second name is misspelt in all documents.
struct EconomySettings {
    int upgradeBaseCost = 0;
    int upgrageLevelMultiplier = 0;
    BOOST_DESCRIBE_CLASS(EconomySettings, (), (upgradeBaseCost, upgrageLevelMultiplier), (), ())
};

// The offer to double or triple the wage for a video. Times are milliseconds.
struct RVButtonSettings {
    std::string earningsType;
    std::string adLocationDouble;
    std::string adLocationTriple;
    int collectButtonDelayTime = 0;
    int doubleTripleButtonDelayTime = 0;
    int ignoreDoubleTargetShowTriple = 0; // who has ignored so many doubles is offered a triple
    bool resetDoubleIgnoreCount = false;
    BOOST_DESCRIBE_CLASS(RVButtonSettings, (),
                         (earningsType, adLocationDouble, adLocationTriple, collectButtonDelayTime,
                          doubleTripleButtonDelayTime, ignoreDoubleTargetShowTriple, resetDoubleIgnoreCount),
                         (), ())
};

struct LeaderboardSettings {
    int scoreMultiplier = 0;
    int totalPlayers = 0;
    int topPlayerScore = 0;
    bool endOfLevelLeaderboardOn = false;
    bool endOfStageLeaderboardOn = false;
    BOOST_DESCRIBE_CLASS(LeaderboardSettings, (),
                         (scoreMultiplier, totalPlayers, topPlayerScore, endOfLevelLeaderboardOn,
                          endOfStageLeaderboardOn),
                         (), ())
};

struct LevelSettings {
    bool chestProgressRewards = false;
    bool rewardQTE = false;
    bool useNewLevels = false;
    bool showInterstitialBeforeResults = false;
    BOOST_DESCRIBE_CLASS(LevelSettings, (),
                         (chestProgressRewards, rewardQTE, useNewLevels, showInterstitialBeforeResults), (), ())
};

struct CosmeticSettings {
    std::vector<std::string> maleCosmeticUnlockOrder;
    std::vector<std::string> femaleCosmeticUnlockOrder;
    std::vector<std::string> unlockOrder;
    std::vector<std::string> cosmeticPurchasableOrder;
    std::vector<int> cosmeticPurchasablePriceOrder;
    int timeBeforeMissOutShown = 0;
    BOOST_DESCRIBE_CLASS(CosmeticSettings, (),
                         (maleCosmeticUnlockOrder, femaleCosmeticUnlockOrder, unlockOrder, cosmeticPurchasableOrder,
                          cosmeticPurchasablePriceOrder, timeBeforeMissOutShown),
                         (), ())
};

// A needle swings over factors, and a video multiplies the wage by the one where it stops.
struct EarningsQTESettings {
    std::vector<int> mults;
    std::int64_t collectButtonDelay = 0; // milliseconds
    std::string adLocation;
    float needleSpeed = 0; // sweeps a second
    bool rewardQTETextRVButton = false;
    bool rewardQTETextDeclineButton = false;
    bool rewardQTEFreeFirstTime = false;
    int rewardQTEEveryXRounds = 0; // 0 is never
    BOOST_DESCRIBE_CLASS(EarningsQTESettings, (),
                         (mults, collectButtonDelay, adLocation, needleSpeed, rewardQTETextRVButton,
                          rewardQTETextDeclineButton, rewardQTEFreeFirstTime, rewardQTEEveryXRounds),
                         (), ())
};

// Each day fills a bar, and a full one is a cosmetic. Times are milliseconds.
struct ProgressRewardSettings {
    struct ScratchSettings {
        bool isEnabled = false;
        bool isCatchphraseEnabled = false;
        BOOST_DESCRIBE_CLASS(ScratchSettings, (), (isEnabled, isCatchphraseEnabled), (), ())
    };

    std::string adLocation;
    int fillLerpTime = 0;
    int progressTowardsRewardDefault = 0; // percent a day
    int timeBeforeNoThanksShown = 0;
    int stillLockedContinueTime = 0;
    bool isEnabled = false;
    bool useRewardAd = false;
    bool equipAfterRV = false;
    std::vector<int> progressTowardsRewardOverride; // of the first days; below 0 is as usual
    ScratchSettings scratchSettings;
    BOOST_DESCRIBE_CLASS(ProgressRewardSettings, (),
                         (adLocation, fillLerpTime, progressTowardsRewardDefault, timeBeforeNoThanksShown,
                          stillLockedContinueTime, isEnabled, useRewardAd, equipAfterRV, progressTowardsRewardOverride,
                          scratchSettings),
                         (), ())
};

// Which edition of a data sheet to use; "default" is the one that comes with the game.
struct DataSheetSettings {
    std::string Version;
    BOOST_DESCRIBE_CLASS(DataSheetSettings, (), (Version), (), ())
};

// The table of devices and their graphics.
struct QualitySettings : DataSheetSettings {
    BOOST_DESCRIBE_CLASS(QualitySettings, (DataSheetSettings), (), (), ())
};

} // namespace QXTilba

// The document "TilbaGameSettings".
struct TilbaGameSettings {
    static TilbaGameSettings FromInHouse(std::string_view document); // see InHouseSettings

    QXTilba::GeneralSettings GeneralSettings;
    QXTilba::MiniGameSettings MiniGameSettings;
    QXTilba::MiniGameOrder MiniGameOrder;
    QXTilba::DifficultyManagerSettings DifficultyManagerSettings;
    QXTilba::ClassSelectionSettings ClassSelectionSettings;
    QXTilba::EconomySettings EconomySettings;
    QXTilba::RVButtonSettings RvButtonSettings;
    QXTilba::LeaderboardSettings LeaderboardSettings;
    QXTilba::LevelSettings LevelSettings;
    QXTilba::CosmeticSettings cosmeticSettings;
    QXTilba::EarningsQTESettings earningsQTESettings;
    QXTilba::QualitySettings qualitySettings;
    QXTilba::ProgressRewardSettings progressRewardSettings;
    BOOST_DESCRIBE_CLASS(TilbaGameSettings, (),
                         (GeneralSettings, MiniGameSettings, MiniGameOrder, DifficultyManagerSettings,
                          ClassSelectionSettings, EconomySettings, RvButtonSettings, LeaderboardSettings, LevelSettings,
                          cosmeticSettings, earningsQTESettings, qualitySettings, progressRewardSettings),
                         (), ())
};
