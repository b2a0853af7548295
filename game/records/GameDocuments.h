/*
 * Plain records for settings of punishments, the scanner class, the shop and a list of levels.
 * Their initial values hold until something else is assigned. Each record lists its members for
 * Boost.Describe, which is how generic code can find them by name, and nested records describe
 * themselves in the same way. Only the Christmas pop-up adds logic of its own, turning its two
 * date texts into a range of time.
 */
#pragma once

#include <boost/describe/class.hpp>

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// Settings documents that single classes and screens read for themselves, each under the name of its record.

struct PostTilbaGameSettings {
    // The offer is off at first, and its interval of 0 days is no usable rhythm by itself, so set
    // both together.
    struct NewMiniGameUnlockSettings {
        bool isFreeOffer = false;
        int freeOfferEveryXDays = 0;
        BOOST_DESCRIBE_CLASS(NewMiniGameUnlockSettings, (), (isFreeOffer, freeOfferEveryXDays), (), ())
    };
    struct PaperQuestionBoxSettings {
        bool useSelectionButtons = false;
        BOOST_DESCRIBE_CLASS(PaperQuestionBoxSettings, (), (useSelectionButtons), (), ())
    };
    // The dates stay text here, as a document would have them, and are parsed anew whenever the
    // range is asked for.
    struct ChristmasCosmeticPopUpSettings {
        // Worked out from the texts and no part of the document, hence not described. It needs 64
        // bits: 7 December 2025 is 1765065600000, far beyond what 32 bits hold.
        struct UtcRange {
            std::int64_t start, end; // milliseconds since 1970
        };

        std::string startDateISO = "2025-12-07";
        // A date alone means the midnight at which that day begins, so the default range ends as 4
        // January starts and spans 28 days.
        std::string endDateISO = "2026-01-04";
        int showPopUpEveryXBoots = 1;

        // Empty if either text can't be read; one good date isn't enough.
        std::optional<UtcRange> TryGetUtcRange() const;
        // A day begins at midnight, UTC. With a time it may also name a zone: "2025-12-07T10:00:00+02:00". Forms like
        // "12/07/2025" and "7 December 2025 10:00" will do, too.
        static std::optional<std::int64_t> TryParseUtcDate(const std::string& text);
        BOOST_DESCRIBE_CLASS(ChristmasCosmeticPopUpSettings, (), (startDateISO, endDateISO, showPopUpEveryXBoots), (),
                             ())
    };

    bool punishmentsEnabled = true;
    int startPunishmentsOnDayX = 1;
    bool showInterstitialBeforePunishment = true;
    // Filling this list doesn't set usePunishmentOrder, which is a value of its own and false at
    // first.
    std::vector<std::string> punishmentOrder; // by name; after it they are drawn
    bool usePunishmentOrder = false;
    int secondsOfSlime = 10;
    int numberOfPies = 5;
    int studentsToHang = 2;
    int trapdoorsToDrop = 3;
    bool toggleAndroidAdIcon = false;
    NewMiniGameUnlockSettings newMiniGameUnlockSettings;
    PaperQuestionBoxSettings paperQuestionBoxSettings;
    ChristmasCosmeticPopUpSettings christmasCosmeticPopUpSettings;
    // A new member must be added here as well, under the same name, or code that walks the
    // description won't see it.
    BOOST_DESCRIBE_CLASS(PostTilbaGameSettings, (),
                         (punishmentsEnabled, startPunishmentsOnDayX, showInterstitialBeforePunishment, punishmentOrder,
                          usePunishmentOrder, secondsOfSlime, numberOfPies, studentsToHang, trapdoorsToDrop,
                          toggleAndroidAdIcon, newMiniGameUnlockSettings, paperQuestionBoxSettings,
                          christmasCosmeticPopUpSettings),
                         (), ())
};

// The hostage's settings are a record within this one, so a document has them one level deeper
// than the queue's size.
struct ScannerMiniGameSettings {
    // Times are milliseconds.
    struct HostageSettings {
        int barCountdownTime = 5000;
        int hostageAppearsFirstInLevelX = 2;
        int hostageEveryXLevels = 1;
        int missOutTimer = 1000;
        int taserCountdownTime = 2000;
        bool useCountdownTimer = true;
        BOOST_DESCRIBE_CLASS(HostageSettings, (),
                             (barCountdownTime, hostageAppearsFirstInLevelX, hostageEveryXLevels, missOutTimer,
                              taserCountdownTime, useCountdownTimer),
                             (), ())
    };

    int maxStudentsInQueue = 0; // with none the class would never end
    bool isDetentionAnRV = true;
    HostageSettings hostageSettings;
    BOOST_DESCRIBE_CLASS(ScannerMiniGameSettings, (), (maxStudentsInQueue, isDetentionAnRV, hostageSettings), (), ())
};

struct ShopSettings {
    struct CosmeticOrderData {
        // One item on a shelf of the shop. The flags are independent of each other and of the
        // price; nothing in this record rules out a combination.
        std::string clientId;
        int price = 0;
        bool isRewardVideo = false;
        bool isDefault = false;
        bool isLocked = false;
        // A place given as a number, apart from the item's position in its list; the two may
        // differ, as nothing here sorts.
        int orderIndex = 0;
        BOOST_DESCRIBE_CLASS(CosmeticOrderData, (), (clientId, price, isRewardVideo, isDefault, isLocked, orderIndex),
                             (), ())
    };
    // Teachers have a list for each of the two figures, while pupils and the classroom make do
    // with one each, below.
    struct ShopTeacherItemOrder {
        std::vector<CosmeticOrderData> maleTeacherItemOrder;
        std::vector<CosmeticOrderData> femaleTeacherItemOrder;
        BOOST_DESCRIBE_CLASS(ShopTeacherItemOrder, (), (maleTeacherItemOrder, femaleTeacherItemOrder), (), ())
    };

    bool isClassroomShopEnabled = true;
    int shopUnlockedOnDayX = 1;
    int shopTeacherFtueShowOnDayX = 4;
    int shopStudentFtueShowOnDayX = 1;
    int shopClassroomFtueShowOnDayX = 1;
    ShopTeacherItemOrder shopTeacherItemOrder;
    std::vector<CosmeticOrderData> shopStudentItemOrder;
    std::vector<CosmeticOrderData> classroomItemOrder;
    BOOST_DESCRIBE_CLASS(ShopSettings, (),
                         (isClassroomShopEnabled, shopUnlockedOnDayX, shopTeacherFtueShowOnDayX,
                          shopStudentFtueShowOnDayX, shopClassroomFtueShowOnDayX, shopTeacherItemOrder,
                          shopStudentItemOrder, classroomItemOrder),
                         (), ())
};

// The levels of a game that has a list of them, by name. This game draws its days.
struct LevelOrder {
    // The order of the list is the order of the levels; empty unless a document fills it.
    std::vector<std::string> orderedLevelIDs;
    BOOST_DESCRIBE_CLASS(LevelOrder, (), (orderedLevelIDs), (), ())
};
