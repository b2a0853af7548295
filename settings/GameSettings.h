#pragma once

#include "platform/Accounts.h"
#include "settings/AdSettings.h"

// What the publisher can tune about the services around the game. The members are named like those of the settings
// document, and what it leaves out stays as it is here.
namespace QXGameSettings {

struct Audio {
    bool enableMusic = true;
    bool enableSFX = true;
    BOOST_DESCRIBE_CLASS(Audio, (), (enableMusic, enableSFX), (), ())
};

struct Analytics {
    int countToSend = 0; // events that must wait before they are sent
    std::string apiEndPoint = Accounts::Get().analyticsCollector;
    bool debugMode = false;
    bool enableEventsBlacklist = false;
    std::vector<std::string> blackListedEvents;
    BOOST_DESCRIBE_CLASS(Analytics, (), (countToSend, apiEndPoint, debugMode, enableEventsBlacklist, blackListedEvents),
                         (), ())
};

struct CustomEvent {
    std::string eventName;
    bool enabled = false;
    std::vector<int> eventValues; // the milestones at which it is sent
    BOOST_DESCRIBE_CLASS(CustomEvent, (), (eventName, enabled, eventValues), (), ())
};

struct AppsFlyer {
    std::vector<CustomEvent> customEvents;
    int systemDisableAfterHours = 250000; // since the game was installed; no event is sent from then on
    int attributionWindow = -1; // nobody reads it
    bool sendRevenueData = false;
    int idleThresholdSeconds = 20;
    BOOST_DESCRIBE_CLASS(AppsFlyer, (),
                         (customEvents, systemDisableAfterHours, attributionWindow, sendRevenueData,
                          idleThresholdSeconds),
                         (), ())
};

struct FacebookSettings {
    std::vector<CustomEvent> customEventsAdapter;
    BOOST_DESCRIBE_CLASS(FacebookSettings, (), (customEventsAdapter), (), ())
};

// Who plays a lot without a network is asked to connect.
struct ForceConnectionPopup {
    int showAfterXBoots = 0;
    int showAfterXSessions = 0;
    int showAfterXGames = 1;
    bool enabled = false;
    BOOST_DESCRIBE_CLASS(ForceConnectionPopup, (), (showAfterXBoots, showAfterXSessions, showAfterXGames, enabled), (),
                         ())
};

struct Connectivity {
    ForceConnectionPopup forceConnectionPopup;
    BOOST_DESCRIBE_CLASS(Connectivity, (), (forceConnectionPopup), (), ())
};

struct GameCore {
    bool enableBankAnalytics = false;
    BOOST_DESCRIBE_CLASS(GameCore, (), (enableBankAnalytics), (), ())
};

struct Links {
    std::string appstoreIOSURL;
    std::string appstoreAndroidURL;
    std::string publishingLink;
    std::string publishingBannerURI;
    std::string afScreenshotCampaignLink; // goes along when a screenshot is shared
    BOOST_DESCRIBE_CLASS(Links, (),
                         (appstoreIOSURL, appstoreAndroidURL, publishingLink, publishingBannerURI,
                          afScreenshotCampaignLink),
                         (), ())
};

struct GDPR {
    std::vector<std::string> euCountries{"GB", "BE", "BG", "HR", "CY", "CZ", "DK", "EE", "FI", "FR",
                                         "DE", "GR", "HU", "IE", "IT", "LV", "LT", "LU", "MT", "NL",
                                         "PL", "PT", "RO", "SK", "SI", "ES", "SE", "CH", "AT"};
    std::string privacyPolicyLink = "https://www.lectova.example/privacy-policy";
    std::string termsAndConditionsLink = "https://www.lectova.example/eula-mobile";
    BOOST_DESCRIBE_CLASS(GDPR, (), (euCountries, privacyPolicyLink, termsAndConditionsLink), (), ())
};

struct UserConsentForms {
    GDPR gdpr;
    BOOST_DESCRIBE_CLASS(UserConsentForms, (), (gdpr), (), ())
};

struct PushNotificationsMessage {
    std::int64_t timeMS = 0; // after the player has left
    std::string title; // keys of texts
    std::string message;
    std::string messageId;
    BOOST_DESCRIBE_CLASS(PushNotificationsMessage, (), (timeMS, title, message, messageId), (), ())
};

// When notifications may disturb the player.
struct PMManagerSettings {
    bool enablePMMSystem = false;
    int dailyPushLimit = 4;
    int spamPreventionMinutes = 60;
    int quietHoursStartHour = 0;
    int quietHoursEndHour = 6;
    int foregroundCancelSeconds = 60;
    BOOST_DESCRIBE_CLASS(PMManagerSettings, (),
                         (enablePMMSystem, dailyPushLimit, spamPreventionMinutes, quietHoursStartHour,
                          quietHoursEndHour, foregroundCancelSeconds),
                         (), ())
};

struct PushNotifications {
    std::vector<PushNotificationsMessage> messages;
    PMManagerSettings pmManagerSettings;
    BOOST_DESCRIBE_CLASS(PushNotifications, (), (messages, pmManagerSettings), (), ())
};

struct Rating {
    bool enabled = false;
    int ratingReviewThreshold = 0;
    int showAfterXGames = 0;
    std::string appstoreAndroidURL;
    std::string appstoreIOSURL;
    BOOST_DESCRIBE_CLASS(Rating, (),
                         (enabled, ratingReviewThreshold, showAfterXGames, appstoreAndroidURL, appstoreIOSURL), (), ())
};

// A service that collects where devices are.
struct Huq {
    bool enabled = false;
    std::vector<std::string> huqCountries;
    BOOST_DESCRIBE_CLASS(Huq, (), (enabled, huqCountries), (), ())
};

struct XPromo {
    std::string privacyURL;
    int graphicsMemorySize = 0; // megabytes that a device needs for the ads of other games
    std::string systemVersion; // nobody reads it
    std::string appstoreWebsiteUserAgent;
    bool enableLowEndDeviceSupportTest = false;
    BOOST_DESCRIBE_CLASS(XPromo, (),
                         (privacyURL, graphicsMemorySize, systemVersion, appstoreWebsiteUserAgent,
                          enableLowEndDeviceSupportTest),
                         (), ())
};

// Coins for a look at the publisher's page on a social network. Where that network is banned there is another.
struct SocialFollow {
    bool enabled = true;
    int showOnBoot = 2; // either this or the next is enough
    int showAfterXGames = 2;
    std::string socialPlatform = "Tiktok";
    std::string socialUrl = "https://social.lectova.example/tiktok";
    std::string rewardType = "fixed";
    int rewardAmount = 100;
    std::int64_t outOfAppMinTime = 1000; // milliseconds that count as a look
    bool tiktokBanEnabled = false;
    std::vector<std::string> tiktokBanCountries{"SO", "IN", "AF", "IR", "BD", "KG"};
    std::string tiktokBanFallbackPlatform = "Instagram";
    std::string tiktokBanFallbackUrl = "https://social.lectova.example/instagram";
    BOOST_DESCRIBE_CLASS(SocialFollow, (),
                         (enabled, showOnBoot, showAfterXGames, socialPlatform, socialUrl, rewardType, rewardAmount,
                          outOfAppMinTime, tiktokBanEnabled, tiktokBanCountries, tiktokBanFallbackPlatform,
                          tiktokBanFallbackUrl),
                         (), ())
};

} // namespace QXGameSettings

// The document "CoreSettings".
struct GameSettings {
    QXGameSettings::Ads ads;
    QXGameSettings::AdMediatorIronsource adSettingsIronsource;
    QXGameSettings::AdsMediatorMAX adsMediatorMAX;
    QXGameSettings::AdsMediatorMirelo adsMediatorMirelo;
    QXGameSettings::Audio audio;
    QXGameSettings::Analytics analytics;
    QXGameSettings::AppsFlyer appsFlyer;
    QXGameSettings::Connectivity connectivity;
    QXGameSettings::GameCore gameCore;
    QXGameSettings::Links links;
    QXGameSettings::UserConsentForms userConsentForms;
    QXGameSettings::PushNotifications pushNotifications;
    QXGameSettings::Rating rating;
    QXGameSettings::Huq huq;
    QXGameSettings::XPromo xPromo;
    QXGameSettings::FacebookSettings facebookSettings;
    QXGameSettings::SocialFollow socialFollow;
    BOOST_DESCRIBE_CLASS(GameSettings, (),
                         (ads, adSettingsIronsource, adsMediatorMAX, adsMediatorMirelo, audio, analytics, appsFlyer,
                          connectivity, gameCore, links, userConsentForms, pushNotifications, rating, huq, xPromo,
                          facebookSettings, socialFollow),
                         (), ())
};

// The document "AppUpdateSettings".
struct AppUpdateSettings {
    int showFlexibleEveryXBoots = 1;
    std::string minVersion = "0.0.0.0"; // older versions must be updated before the player goes on
    BOOST_DESCRIBE_CLASS(AppUpdateSettings, (), (showFlexibleEveryXBoots, minVersion), (), ())
};
