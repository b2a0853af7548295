#pragma once

#include "boot/PrefabTypes.h"

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include <map>
#include <string>
#include <vector>

// What is settled about the SDK layer when the game is built: which modules are on, ids, the order of the start-up
// steps. It stands in resources/TovaloConfiguration.json, one record a module; a module whose switch is off keeps its
// other values and is simply not made. Nothing changes while the game runs, but for the environment of debug builds.

enum class SdkEnvironment { DEVELOPMENT, STAGE, PRODUCTION };
BOOST_DESCRIBE_ENUM(SdkEnvironment, DEVELOPMENT, STAGE, PRODUCTION)
enum class SdkDebugMode { DEBUG, NON_DEBUG };
BOOST_DESCRIBE_ENUM(SdkDebugMode, DEBUG, NON_DEBUG)

struct MaxConfig {
    std::string m_sdkKey;
};
BOOST_DESCRIBE_STRUCT(MaxConfig, (), (m_sdkKey))

struct AdsConfig {
    static inline AddressablePrefab& m_rewardAdBlockerPopup = PrefabTypes::RewardAdBlocker;
    static inline AddressablePrefab& m_clearAdsPopup = PrefabTypes::ClearAdsPopup;
    static inline AddressablePrefab& m_fullscreenAdBreakPopup = PrefabTypes::FullscreenAdBreak;
    static inline AddressablePrefab& m_bannerAdBreakPopup = PrefabTypes::BannerAdBreak;
    static inline AddressablePrefab& m_nativeViewPrefab = PrefabTypes::NativeView;
    static inline AddressablePrefab& m_bannerBackgroundPrefab = PrefabTypes::BannerBackground;

    bool m_enabled = false;
    std::string m_adMobAppIdAndroid, m_adMobAppIdIos; // for whoever packs the game for a phone, and the next as well
    bool m_addSkAdNetworkIdsToXcode = false;
};
BOOST_DESCRIBE_STRUCT(AdsConfig, (), (m_enabled, m_adMobAppIdAndroid, m_adMobAppIdIos, m_addSkAdNetworkIdsToXcode))

struct AnalyticsConfig {
    bool m_enabled = false;
};
BOOST_DESCRIBE_STRUCT(AnalyticsConfig, (), (m_enabled))

struct AppsflyerConfig {
    static constexpr bool APPSFLYER_ENABLED = true; // it is part of this build; so are the others of these constants

    bool m_enableAppsflyer = false;
    std::string m_appleAppId;
    std::string m_appsflyerDevKeyAndroid;
    std::string m_appsflyerDevKeyIOS;
    std::string m_deeplinkDomain;
};
BOOST_DESCRIBE_STRUCT(AppsflyerConfig, (),
                      (m_enableAppsflyer, m_appleAppId, m_appsflyerDevKeyAndroid, m_appsflyerDevKeyIOS,
                       m_deeplinkDomain))

struct AudioConfig {
    bool m_enabled = false;
    std::string m_audioMixer; // resources
    std::string m_audioSoundList;
};
BOOST_DESCRIBE_STRUCT(AudioConfig, (), (m_enabled, m_audioMixer, m_audioSoundList))

struct BuildConfig {
    std::string m_packageNameAndroid;
    std::string m_bundleIdIos;
    std::string m_androidKeyPassword; // these three sign the program for its store, and stay empty in what is shared
    std::string m_androidKeyAliasName;
    std::string m_androidKeyAliasPassword;
    int m_buildNumber = 0;
    int m_buildNumberOffset = 0;
    bool m_enableAmazonMarket = false;

    int BuildNumber() const { return m_buildNumber + m_buildNumberOffset; }
    // The full version that everything outside is told: version text 1.4 and build 157 are "1.4.157".
    std::string BuildVersion() const;
};
BOOST_DESCRIBE_STRUCT(BuildConfig, (),
                      (m_packageNameAndroid, m_bundleIdIos, m_androidKeyPassword, m_androidKeyAliasName,
                       m_androidKeyAliasPassword, m_buildNumber, m_buildNumberOffset, m_enableAmazonMarket))

struct ComplianceConfig {
    static inline AddressablePrefab& m_termsOfUsePopup = PrefabTypes::TermsOfUsePopup;
};
BOOST_DESCRIBE_STRUCT(ComplianceConfig, (), ())

struct CoreConfig {
    static inline AddressablePrefab& m_infoPopup = PrefabTypes::InfoPopup;
    static inline AddressablePrefab& m_forceUpgradePopup = PrefabTypes::ForceUpgradePopup;
    static inline AddressablePrefab& m_forceConnectionPopup = PrefabTypes::ForceConnectionPopup;
    static inline AddressablePrefab& m_coreCanvas = PrefabTypes::CoreCanvas;
    static inline AddressablePrefab& m_socialFollowPopup = PrefabTypes::SocialFollowPopup;

    static constexpr bool PUBLISHING_ENABLED = false;
    static constexpr bool SPINE_ENABLED = true;

    std::string m_applicationVersion = "1.0"; // two numbers; the build number follows them
    std::string m_productName = "Lectova";
    std::string m_tovaloSdkVersion = "0.0.0";
    SdkEnvironment m_environment = SdkEnvironment::DEVELOPMENT;
    SdkDebugMode m_debugMode = SdkDebugMode::DEBUG;
    bool m_enablePublishingMode = false; // the next two are the switches of the constants above
    bool m_enableSpine = false;
    std::string m_gameId;
    std::string m_nativeShareLink;
    std::string m_cloudfrontUrl; // host of the pictures of shops and offers
    std::vector<std::string> m_bootOrderQueue; // ids of the start-up steps
    bool m_syncFrameRateToDeviceRefreshRate = false; // as many pictures as the display can show, not about 60 a second

    bool IsDebug() const { return m_debugMode == SdkDebugMode::DEBUG; }
    SdkEnvironment Environment() const { return IsEnvironmentForced() ? m_forcedEnvironment : m_environment; }
    bool IsDevelopment() const { return Environment() == SdkEnvironment::DEVELOPMENT; }
    bool IsEnvironmentForced() const { return IsDebug() && m_shouldForceEnvironment; }
    void ForceSdkEnvironment(SdkEnvironment environment)
    {
        m_forcedEnvironment = environment;
        m_shouldForceEnvironment = true;
    }
    // Somebody hands out settings that the publisher may change: TovaloSDK::RegisterGameSettingsServer.
    static inline bool GameSettingsEnabled = false;
    // The product's name as ids have it: "My Game!" is "My_Game".
    std::string GameName() const;

private:
    SdkEnvironment m_forcedEnvironment = SdkEnvironment::DEVELOPMENT;
    bool m_shouldForceEnvironment = false;
};
BOOST_DESCRIBE_STRUCT(CoreConfig, (),
                      (m_applicationVersion, m_productName, m_tovaloSdkVersion, m_environment, m_debugMode,
                       m_enablePublishingMode, m_enableSpine, m_gameId, m_nativeShareLink, m_cloudfrontUrl,
                       m_bootOrderQueue, m_syncFrameRateToDeviceRefreshRate))

struct FacebookConfig {
    static constexpr bool FACEBOOK_ENABLED = true;

    bool m_enableFacebook = false;
    std::string m_facebookAppName;
    std::string m_facebookAppId;
    std::string m_facebookClientToken;
};
BOOST_DESCRIBE_STRUCT(FacebookConfig, (), (m_enableFacebook, m_facebookAppName, m_facebookAppId, m_facebookClientToken))

struct InputConfig {
    int m_maxFingerCount = 1;
    bool m_stopInputDuringAds = true;
    std::vector<std::string> m_popUpsToStopInput; // names of their classes
};
BOOST_DESCRIBE_STRUCT(InputConfig, (), (m_maxFingerCount, m_stopInputDuringAds, m_popUpsToStopInput))

struct LoadingConfig {
    static inline AddressablePrefab& m_loadingScreenPrefab = PrefabTypes::LoadingScreen;
    static inline AddressablePrefab& m_splashScreenPrefab = PrefabTypes::SplashScreen;

    bool m_enabled = false;
    std::string m_sceneToLoad; // path of the game scene
    bool m_showCustomSplashScreen = true;
    float m_splashScreenDurationSeconds = 2;
    float m_maxLoadTimeFirstBootSeconds = 10;
    bool m_waitForGameplayCanvas = false;

    std::string SceneToLoad() const; // its name alone
};
BOOST_DESCRIBE_STRUCT(LoadingConfig, (),
                      (m_enabled, m_sceneToLoad, m_showCustomSplashScreen, m_splashScreenDurationSeconds,
                       m_maxLoadTimeFirstBootSeconds, m_waitForGameplayCanvas))

struct FirebaseConfig {
    static constexpr bool FIREBASE = true;
    static constexpr bool FIREBASE_REMOTE_CONFIG_ENABLED = true;

    bool m_enableFirebase = false;
    bool m_enableServer = true; // hands out settings
    bool m_enableRemoteConfiguration = false;
    bool m_handlePlayerCreation = true; // is the main server
    bool m_handleCoreGameSettings = false;
};
BOOST_DESCRIBE_STRUCT(FirebaseConfig, (),
                      (m_enableFirebase, m_enableServer, m_enableRemoteConfiguration, m_handlePlayerCreation,
                       m_handleCoreGameSettings))

struct GameplayConfig {
    struct BankConfig {
        std::string bankType; // class name of the bank
        BOOST_DESCRIBE_CLASS(BankConfig, (), (bankType), (), ())
    };
    BankConfig m_selectedBank;
    std::string m_gameRewardCurrencyID;
    std::vector<std::string> m_tilbaBankCurrencies;
};
BOOST_DESCRIBE_STRUCT(GameplayConfig, (), (m_selectedBank, m_gameRewardCurrencyID, m_tilbaBankCurrencies))

struct HapticsConfig {
    bool m_enabled = false;
};
BOOST_DESCRIBE_STRUCT(HapticsConfig, (), (m_enabled))

struct TilbaConfig {
    static inline AddressablePrefab& m_specialOfferPopup = PrefabTypes::SpecialOfferPopup;

    bool m_handleCoreGameSettings = false;
    bool m_handleCoreInAppPurchases = false;
};
BOOST_DESCRIBE_STRUCT(TilbaConfig, (), (m_handleCoreGameSettings, m_handleCoreInAppPurchases))

struct LocalisationLanguage {
    std::string spreadsheetLanguageCode;
    std::vector<std::string> exportedLanguages;
};
BOOST_DESCRIBE_STRUCT(LocalisationLanguage, (), (spreadsheetLanguageCode, exportedLanguages))

struct LocalisationConfig {
    std::string m_masterSpreadsheetUrl; // where the texts are translated
    std::string m_releaseSpreadsheetUrl;
    std::vector<LocalisationLanguage> m_supportedLanguages = {{"en_GB", {"en", "en_GB"}},
                                                              {"de", {"de"}},
                                                              {"fr", {"fr"}},
                                                              {"it", {"it"}},
                                                              {"es", {"es"}},
                                                              {"pt_PT", {"pt", "pt_PT"}},
                                                              {"ru", {"ru"}},
                                                              {"zh_Hans", {"zh_CN", "zh_Hans"}},
                                                              {"zh_Hant", {"zh_Hant", "zh_TW"}},
                                                              {"ja", {"ja"}},
                                                              {"ko", {"ko"}},
                                                              {"ar", {"ar"}},
                                                              {"tr", {"tr"}},
                                                              {"nl", {"nl", "an"}},
                                                              {"da", {"da"}},
                                                              {"pl", {"pl"}},
                                                              {"sv", {"sv"}}};

    std::vector<std::string> SpreadsheetLanguageCodes() const;
    std::map<std::string, std::vector<std::string>> ExportedLanguages() const; // by the code of the spreadsheet
};
BOOST_DESCRIBE_STRUCT(LocalisationConfig, (), (m_masterSpreadsheetUrl, m_releaseSpreadsheetUrl, m_supportedLanguages))

struct PushNotificationsConfig {
    bool m_requestAuthorizationOnAppLaunch = true;
    bool m_registerForRemoteNotifications = false;
};
BOOST_DESCRIBE_STRUCT(PushNotificationsConfig, (),
                      (m_requestAuthorizationOnAppLaunch, m_registerForRemoteNotifications))

struct SocialPlatformsConfig {
    enum FallbackMode { UseCloudData, UseLocalData };
    BOOST_DESCRIBE_NESTED_ENUM(FallbackMode, UseCloudData, UseLocalData)

    bool m_cloudSaveEnabledAndroid = true;
    bool m_cloudSaveEnabledIOS = true;
    bool m_achievementsEnabledAndroid = true;
    bool m_achievementsEnabledIOS = true;
    std::string m_conflictResolverType = "QXSocialPlatforms.ConflictResolution.HighestLevelResolver";
    bool m_enableDetailedLogging = true;
    FallbackMode m_fallbackMode = UseLocalData;
    std::string m_socialIdDatabase; // resource
};
BOOST_DESCRIBE_STRUCT(SocialPlatformsConfig, (),
                      (m_cloudSaveEnabledAndroid, m_cloudSaveEnabledIOS, m_achievementsEnabledAndroid,
                       m_achievementsEnabledIOS, m_conflictResolverType, m_enableDetailedLogging, m_fallbackMode,
                       m_socialIdDatabase))

// The test runner inside the game, and advertising for other games: so far without settings.
struct UnitTestingConfig { };
BOOST_DESCRIBE_STRUCT(UnitTestingConfig, (), ())
struct XPromoConfig { };
BOOST_DESCRIBE_STRUCT(XPromoConfig, (), ())

struct QXConfig {
    MaxConfig m_max;
    AdsConfig m_ads;
    AnalyticsConfig m_analytics;
    AppsflyerConfig m_appsflyer;
    AudioConfig m_audio;
    BuildConfig m_build;
    ComplianceConfig m_compliance;
    CoreConfig m_core;
    FacebookConfig m_facebook;
    InputConfig m_input;
    LoadingConfig m_loading;
    FirebaseConfig m_firebase;
    GameplayConfig m_gameplay;
    HapticsConfig m_haptics;
    TilbaConfig m_tilba;
    LocalisationConfig m_localisation;
    PushNotificationsConfig m_pushNotifications;
    SocialPlatformsConfig m_socialPlatforms;
    UnitTestingConfig m_unitTesting;
    XPromoConfig m_xpromo;

    static constexpr const char* FILE_NAME = "TovaloConfiguration";

    // Read on first use. Null, and an error in the log each time, if there is none: the start-up can't go on then.
    static QXConfig* Instance();
    // For tests; back to the file with nullptr.
    static void Use(QXConfig* config);

    // Throw if there is no configuration; Core answers null.
    static MaxConfig& Max() { return Need().m_max; }
    static AdsConfig& Ads() { return Need().m_ads; }
    static AnalyticsConfig& Analytics() { return Need().m_analytics; }
    static AppsflyerConfig& Appsflyer() { return Need().m_appsflyer; }
    static AudioConfig& Audio() { return Need().m_audio; }
    static BuildConfig& Build() { return Need().m_build; }
    static ComplianceConfig& Compliance() { return Need().m_compliance; }
    static CoreConfig* Core() { return Instance() ? &Instance()->m_core : nullptr; }
    static FacebookConfig& Facebook() { return Need().m_facebook; }
    static InputConfig& Input() { return Need().m_input; }
    static LoadingConfig& Loading() { return Need().m_loading; }
    static FirebaseConfig& Firebase() { return Need().m_firebase; }
    static GameplayConfig& Gameplay() { return Need().m_gameplay; }
    static HapticsConfig& Haptics() { return Need().m_haptics; }
    static TilbaConfig& Tilba() { return Need().m_tilba; }
    static LocalisationConfig& Localisation() { return Need().m_localisation; }
    static PushNotificationsConfig& PushNotifications() { return Need().m_pushNotifications; }
    static SocialPlatformsConfig& SocialPlatforms() { return Need().m_socialPlatforms; }
    static UnitTestingConfig& UnitTesting() { return Need().m_unitTesting; }
    static XPromoConfig& XPromo() { return Need().m_xpromo; }

private:
    static QXConfig& Need();
};
BOOST_DESCRIBE_STRUCT(QXConfig, (),
                      (m_max, m_ads, m_analytics, m_appsflyer, m_audio, m_build, m_compliance, m_core, m_facebook,
                       m_input, m_loading, m_firebase, m_gameplay, m_haptics, m_tilba, m_localisation,
                       m_pushNotifications, m_socialPlatforms, m_unitTesting, m_xpromo))
