/*
 * Compile-time strings for finding the header and footer of such a page and the elements inside
 * them, with no state and no logic.
 */
#pragma once

// Where the parts of a page with checks stand, and how their elements are called.
struct UnitTestingConstants {
    // These are plain pointers: == would compare addresses, so compare by content, through
    // std::string_view for instance.
    static constexpr const char* HEADER_COMPONENT = "Prefabs/UnitTesting/Header";
    static constexpr const char* FOOTER_COMPONENT = "Prefabs/UnitTesting/Footer";

    struct HeaderComponentUI {
        static constexpr const char* TITLE = "HeaderTitle";
        static constexpr const char* BACK_BUTTON = "HeaderBackButton";
    };
    struct UnitTestFooterComponentUI {
        static constexpr const char* PROGRESS_STATUS = "ProgressStatusLabel";
        static constexpr const char* PROGRESS_VALUE = "ProgressValueLabel";
        static constexpr const char* PROGRESS_BAR = "MainProgressBar";
        static constexpr const char* RUN_BUTTON = "FooterRunButton";
        static constexpr const char* RESET_BUTTON = "FooterResetButton";
    };
};
