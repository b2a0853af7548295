/*
 * Holds the strings on which code and templates have to agree: paths of whole templates first,
 * then the names of elements, grouped by the part that they belong to. UnitTestControls.cpp looks
 * up the header's and the footer's elements by these names. A name changed on one side only is no
 * error for the compiler; the element just isn't found when the page is built.
 */
#pragma once

#include <string>

// Where the parts of a page with checks stand, and how their elements are called.
struct UnitTestingConstants {
    // These two are paths of templates. The HEADER_INSTANCE and FOOTER_INSTANCE further down are
    // names of objects within a page, so the one can't stand in for the other.
    static constexpr const char* HEADER_COMPONENT = "Prefabs/UnitTesting/Header";
    static constexpr const char* FOOTER_COMPONENT = "Prefabs/UnitTesting/Footer";

    // The pages, which a game that has checks brings along.
    static constexpr const char* GROUPS_PAGE = "Prefabs/UnitTesting/GroupsPage";
    static constexpr const char* TEST_PAGE = "Prefabs/UnitTesting/TestPage";
    static constexpr const char* LIST_ITEM = "Prefabs/UnitTesting/ListItem";
    static constexpr const char* LIST_ITEM_HEADER = "Prefabs/UnitTesting/ListItemHeader";
    static constexpr const char* PROGRESS_POPUP = "Prefabs/UnitTesting/ProgressPopup";
    static constexpr const char* BOOT_SELECT_POPUP = "Prefabs/UnitTesting/BootSelectPopup";
    static constexpr const char* RESULT_PAGE = "Prefabs/UnitTesting/ResultPage";

    // UnitTestHeaderControl finds both below the header. Its warnings spell the two names out in
    // their own text, so a change here has to be made there as well.
    struct HeaderComponentUI {
        static constexpr const char* TITLE = "HeaderTitle";
        static constexpr const char* BACK_BUTTON = "HeaderBackButton";
    };
    struct UnitTestTitleSectionUI {
        static constexpr const char* TITLE = "SectionTitle";
        static constexpr const char* TOTAL_COUNT = "TotalCount";
        static constexpr const char* COMPLETED_COUNT = "CompletedCount";
    };
    // The names for header and footer are the same here, in UnitTestCasesScreenUI and in
    // UnitTestCasesResultUI, while the root and the list are named differently on the two screens.
    struct UnitTestGroupScreenUI {
        static constexpr const char* PAGE_ROOT = "GroupScreen";
        static constexpr const char* HEADER_INSTANCE = "Header";
        static constexpr const char* FOOTER_INSTANCE = "Footer";
        static constexpr const char* LIST_VIEW = "GroupList";
    };
    struct UnitTestCasesScreenUI {
        static constexpr const char* PAGE_ROOT = "CasesScreen";
        static constexpr const char* HEADER_INSTANCE = "Header";
        static constexpr const char* FOOTER_INSTANCE = "Footer";
        static constexpr const char* LIST_VIEW = "CaseList";
    };
    struct UnitTestCasesResultUI {
        static constexpr const char* CARD_CONTAINER = "CardContainer";
        static constexpr const char* BACK_ICON = "BackIcon";
        static constexpr const char* LIST_CONTAINER = "ListContainer";
        static constexpr const char* HEADER_INSTANCE = "Header";
        static constexpr const char* FOOTER_INSTANCE = "Footer";
        static constexpr const char* GROUP_NAME = "GroupName";
        static constexpr const char* RESULT_NAME = "ResultName";
    };
    // Two kinds of strings share this struct: the first three name elements, the other five are
    // values for the look of the icon.
    struct UnitTestCaseListItemUI {
        static constexpr const char* STATUS_ICON = "StatusIcon";
        static constexpr const char* TITLE = "Title";
        static constexpr const char* SUBTITLE = "Subtitle";
        static constexpr const char* PASSED = "passed"; // looks of the icon
        static constexpr const char* FAILED = "failed";
        static constexpr const char* RUNNING = "running";
        static constexpr const char* PENDING = "pending";
        static constexpr const char* NONE = "none";
    };
    // UnitTestFooterControl fetches the first two as Label, the bar as Image and the last two as
    // Button, so an element needs the fitting component besides its name. The text on the run
    // button has no name here: it is the label found among that button's children.
    struct UnitTestFooterComponentUI {
        static constexpr const char* PROGRESS_STATUS = "ProgressStatusLabel";
        static constexpr const char* PROGRESS_VALUE = "ProgressValueLabel";
        static constexpr const char* PROGRESS_BAR = "MainProgressBar";
        static constexpr const char* RUN_BUTTON = "FooterRunButton";
        static constexpr const char* RESET_BUTTON = "FooterResetButton";
    };
};

struct UTPConsoleLogUtils {
    // The answer is always an empty string, so a caller has to take that as no entry.
    static std::string CheckLogEntry() { return {}; } // the log of a check is the game's own
};
