/*
 * Groups fixed location strings by the kind of ad they belong to, with no state and no code to
 * run. No string occurs in both groups, so a location alone tells which group it is from.
 */
#pragma once

// The places in the game where an ad can be shown. Remote settings refer to them by these names.
struct AdLocations {
    struct Reward {
        // The text need not follow the constant's name, so a search for a location seen in
        // settings should use the text.
        static constexpr const char* BEST_CLASS_ROOM = "Best_Job_Button";
        static constexpr const char* FIGHT_SPRAY = "Fight_Spray";
        static constexpr const char* HALL_SPRAY = "Hall_Spray";
        static constexpr const char* HALL_TASER = "Hall_Taser";
        static constexpr const char* SCAN_SPRAY = "Scan_Spray";
        static constexpr const char* SCAN_DETENTION = "Scan_Detention";
        static constexpr const char* PUNISHMENT = "Punishment";
        static constexpr const char* SHOP_COSMETIC = "Shop_Cosmetic";
        static constexpr const char* HOSTAGE_TASER = "Hostage_Taser";
        static constexpr const char* XMAS_COSMETIC = "Xmas_Cosmetic";
    };

    // Between two parts of the game.
    struct Int {
        // These are plain character pointers: == between two of them compares addresses, so
        // compare them as strings.
        static constexpr const char* PENCIL_COMPLETE = "PencilSharpening_Complete";
        static constexpr const char* ASK_THE_CLASS_COMPLETE = "ClassClaim_Button";
        static constexpr const char* MARKING_COMPLETE = "MarkClaim_Button";
        static constexpr const char* FIGHT_COMPLETE = "FightClaim_Button";
        static constexpr const char* HALL_MONITOR_COMPLETE = "HallClaim_Button";
        static constexpr const char* BODY_SCAN_COMPLETE = "ScanClaim_Button";
        static constexpr const char* PUNISHMENT_STARTED = "Punishment_Started";
        static constexpr const char* CHEATING_COMPLETE = "CheatClaim_Button";
        static constexpr const char* CLEAN_BLACKBOARD_COMPLETE = "CleanClaim_Button";
        static constexpr const char* NEW_STUDENT = "New_Student";
        // Begins with the whole text of NEW_STUDENT, so a match by prefix would confuse the two.
        static constexpr const char* NEW_STUDENT_WITH_BUTTON = "New_Student_With_Button";
    };
};
