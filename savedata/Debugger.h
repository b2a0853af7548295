#pragma once

#include <exception>
#include <string_view>

// The areas of the program whose log lines can be switched on and off apart. Stored switches name them by number.
struct SharedSystems {
    enum Systems {
        SERVER,
        OS_MESSAGES,
        HTTP_REQUEST,
        HTTP_RESPONSE,
        SERVER_OBJECT,
        SERVER_CACHE,
        ANALYTICS,
        UA_ANALYTICS,
        AUDIO,
        SCREEN_MANAGER,
        POPUP_MANAGER,
        DRAG_AND_DROP,
        QUEST,
        UIIMAGE_PICKER,
        CAMERA_FEED,
        CORE,
        WEB_IMAGE,
        FACEBOOK_HELPER,
        MARKET,
        ADS,
        GDPR,
        TEXT_MANAGER,
        UPGRADES_SERVER,
        APPS_FLYER,
        DEBUG_UTILS,
        MENU_MEDIATOR,
        NOTIFICATIONS,
        SAVE_DATA,
        EVERYPLAY,
        CROSS_PROMOTION,
        GAME_SETTINGS,
        MUTATION_HISTORY,
        SPECIAL_OFFER,
        XPSYSTEM,
        ECONOMY,
        THEME_MANAGER,
        NETWORK_MANAGER,
        PLAYER = 38,
        HAPTICS,
        FORCE_AB_TEST,
        CLIENT_AB,
        ATTRIBUTION,
        RATING,
        ANALYTICS_V2,
        GAME_CORE,
        XPROMO,
        WEB_RESOURCES,
        LOADING,
        FIREBASE,
        SOCIAL_LOGIN,
        NAKAMA,
        LIFE_SYSTEM,
        SOCIAL_PLATFORMS
    };
};

// How the rooms from here up tell what they do. Messages of an area are silent until somebody switches it on; warnings
// and errors always come through.
class Debugger {
public:
    static void Log(std::string_view text, int system);
    static void Warning(std::string_view text, int system);
    static void Error(std::string_view text);
    static void Exception(const std::exception& exception);
    // Says the message if the condition does not hold; the program goes on.
    static void Assert(bool condition, std::string_view message);

    static void SetLoggingEnabled(bool enabled, int system);
};
