#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <vector>

// The areas of the program whose log lines can be switched on and off apart. Stored switches name them by number.
// clang-format off
#define LOG_SYSTEMS(X) \
    X(SERVER) X(OS_MESSAGES) X(HTTP_REQUEST) X(HTTP_RESPONSE) X(SERVER_OBJECT) X(SERVER_CACHE) X(ANALYTICS) \
    X(UA_ANALYTICS) X(AUDIO) X(SCREEN_MANAGER) X(POPUP_MANAGER) X(DRAG_AND_DROP) X(QUEST) X(UIIMAGE_PICKER) \
    X(CAMERA_FEED) X(CORE) X(WEB_IMAGE) X(FACEBOOK_HELPER) X(MARKET) X(ADS) X(GDPR) X(TEXT_MANAGER) \
    X(UPGRADES_SERVER) X(APPS_FLYER) X(DEBUG_UTILS) X(MENU_MEDIATOR) X(NOTIFICATIONS) X(SAVE_DATA) X(EVERYPLAY) \
    X(CROSS_PROMOTION) X(GAME_SETTINGS) X(MUTATION_HISTORY) X(SPECIAL_OFFER) X(XPSYSTEM) X(ECONOMY) X(THEME_MANAGER) \
    X(NETWORK_MANAGER) X(UNUSED_37) X(PLAYER) X(HAPTICS) X(FORCE_AB_TEST) X(CLIENT_AB) X(ATTRIBUTION) X(RATING) \
    X(ANALYTICS_V2) X(GAME_CORE) X(XPROMO) X(WEB_RESOURCES) X(LOADING) X(FIREBASE) X(SOCIAL_LOGIN) X(NAKAMA) \
    X(LIFE_SYSTEM) X(SOCIAL_PLATFORMS)
// clang-format on

struct SharedSystems {
#define LOG_SYSTEM_VALUE(name) name,
    enum Systems : int { LOG_SYSTEMS(LOG_SYSTEM_VALUE) COUNT };
#undef LOG_SYSTEM_VALUE
};

// How the rooms from here up tell what they do.
//
// Only a debug build shows any of it, and messages only if they name an area that is switched on. To see something
// while you look for a fault, use Log::Message. In every build all lines go along with a crash report, as the trail
// that led there. Any thread may write.
class Debugger {
public:
    enum Severity { MESSAGE = 1, WARNING = 16, ERROR = 256 }; // a mask

    enum class Colour { WHITE, RED, BLUE, GREEN, YELLOW, BLACK };

    static constexpr int DefaultSystem = -1;

    // Where crash reports are made. The lines come on the threads that write them.
    struct CrashReport {
        virtual ~CrashReport() = default;
        virtual void LogMessage(const std::string& line) = 0;
        virtual void LogException(const std::exception& exception) = 0;
    };
    static void SetCrashReport(CrashReport* report);

    // Starts the log file in the data folder, keeping that of the run before beside it, and reads which areas are on. A
    // game may have areas of its own: their numbers go on from SharedSystems::COUNT.
    static void Init(const std::vector<std::string>& gameSystems = {});
    static void CloseFileStream();

    // No console here shows the colour, or what a line is about.
    static void Log(std::string_view text, int system = DefaultSystem, Colour colour = Colour::WHITE,
                    const void* contextObj = nullptr);
    static void Warning(std::string_view text, int system = DefaultSystem, const void* contextObj = nullptr);
    static void Error(std::string_view text, const void* contextObj = nullptr);
    static void Exception(const std::exception& exception, const void* contextObj = nullptr);
    static void LeaveTrail(const std::string& line); // for crash reports alone
    // Says the message if the condition does not hold, in a debug build; the program goes on.
    static void Assert(bool condition, std::string_view message);

    // Debug builds only.
    static bool IsLoggingEnabled(int system);
    static void SetLoggingEnabled(bool enabled, int system);
    static void EnableAllSystems(bool enabled);
    static void SetLoggingLevel(int mask); // of the file
    // The console keeps silent about errors that come from there: a text of StackTrace.
    static void IgnoreStackTrace(const std::string& stackTrace);
};
