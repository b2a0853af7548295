#pragma once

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
    bool m_enabled = false;
    std::string m_adMobAppIdAndroid;
};
BOOST_DESCRIBE_STRUCT(AdsConfig, (), (m_enabled, m_adMobAppIdAndroid))

struct AnalyticsConfig {
    bool m_enabled = false;
};
BOOST_DESCRIBE_STRUCT(AnalyticsConfig, (), (m_enabled))

struct AppsflyerConfig {
    bool m_enableAppsflyer = false;
    std::string m_appsflyerDevKeyAndroid;
    std::string m_deeplinkDomain;
};
BOOST_DESCRIBE_STRUCT(AppsflyerConfig, (), (m_enableAppsflyer, m_appsflyerDevKeyAndroid, m_deeplinkDomain))

struct AudioConfig {
    bool m_enabled = false;
    std::string m_audioMixer; // resources
    std::string m_audioSoundList;
};
BOOST_DESCRIBE_STRUCT(AudioConfig, (), (m_enabled, m_audioMixer, m_audioSoundList))

struct BuildConfig {
    std::string m_packageNameAndroid;
    std::string m_bundleIdIos;
    int m_buildNumber = 0;
    int m_buildNumberOffset = 0;
    bool m_enableAmazonMarket = false;

    int BuildNumber() const { return m_buildNumber + m_buildNumberOffset; }
    // The full version that everything outside is told: version text 1.4 and build 157 are "1.4.157".
    std::string BuildVersion() const;
};
BOOST_DESCRIBE_STRUCT(BuildConfig, (),
                      (m_packageNameAndroid, m_bundleIdIos, m_buildNumber, m_buildNumberOffset, m_enableAmazonMarket))

struct CoreConfig {
    std::string m_applicationVersion = "1.0"; // two numbers; the build number follows them
    std::string m_productName = "Lectova";
    std::string m_tovaloSdkVersion = "0.0.0";
    SdkEnvironment m_environment = SdkEnvironment::DEVELOPMENT;
    SdkDebugMode m_debugMode = SdkDebugMode::DEBUG;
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
    // The product's name as ids have it: "My Game!" is "My_Game".
    std::string GameName() const;

private:
    SdkEnvironment m_forcedEnvironment = SdkEnvironment::DEVELOPMENT;
    bool m_shouldForceEnvironment = false;
};
BOOST_DESCRIBE_STRUCT(CoreConfig, (),
                      (m_applicationVersion, m_productName, m_tovaloSdkVersion, m_environment, m_debugMode, m_gameId,
                       m_nativeShareLink, m_cloudfrontUrl, m_bootOrderQueue, m_syncFrameRateToDeviceRefreshRate))

struct FacebookConfig {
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
    bool m_enableFirebase = false;
    bool m_enableRemoteConfiguration = false;
    bool m_handleCoreGameSettings = false;
};
BOOST_DESCRIBE_STRUCT(FirebaseConfig, (), (m_enableFirebase, m_enableRemoteConfiguration, m_handleCoreGameSettings))

struct GameplayConfig {
    std::string bankType; // class name of the bank
    std::string m_gameRewardCurrencyID;
    std::vector<std::string> m_tilbaBankCurrencies;
};
BOOST_DESCRIBE_STRUCT(GameplayConfig, (), (bankType, m_gameRewardCurrencyID, m_tilbaBankCurrencies))

struct HapticsConfig {
    bool m_enabled = false;
};
BOOST_DESCRIBE_STRUCT(HapticsConfig, (), (m_enabled))

struct TilbaConfig {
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
    std::vector<LocalisationLanguage> m_supportedLanguages;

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
    bool m_achievementsEnabledAndroid = true;
    std::string m_conflictResolverType = "QXSocialPlatforms.ConflictResolution.HighestLevelResolver";
    bool m_enableDetailedLogging = true;
    FallbackMode m_fallbackMode = UseLocalData;
    std::string m_socialIdDatabase; // resource
};
BOOST_DESCRIBE_STRUCT(SocialPlatformsConfig, (),
                      (m_cloudSaveEnabledAndroid, m_achievementsEnabledAndroid, m_conflictResolverType,
                       m_enableDetailedLogging, m_fallbackMode, m_socialIdDatabase))

struct QXConfig {
    MaxConfig m_max;
    AdsConfig m_ads;
    AnalyticsConfig m_analytics;
    AppsflyerConfig m_appsflyer;
    AudioConfig m_audio;
    BuildConfig m_build;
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

private:
    static QXConfig& Need();
};
BOOST_DESCRIBE_STRUCT(QXConfig, (),
                      (m_max, m_ads, m_analytics, m_appsflyer, m_audio, m_build, m_core, m_facebook, m_input, m_loading,
                       m_firebase, m_gameplay, m_haptics, m_tilba, m_localisation, m_pushNotifications,
                       m_socialPlatforms))
