#pragma once

#include "analytics/attribution/FacebookManager.h"
#include "analytics/consent/GDPRManager.h"
#include "analytics/consent/QXTermsOfUsePopupManager.h"
#include "analytics/reports/FirebaseCrashReports.h"
#include "analytics/reports/ProgressAnalyticsManager.h"
#include "analytics/reports/StartUpAnalytics.h"
#include "analytics/sharing/NativeShareManager.h"
#include "analytics/sharing/QXSocialFollowPopupManager.h"
#include "analytics/store/QXAppUpdateManager.h"
#include "analytics/store/RatingsManager.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/AdsAccess.h"
#include "boot/AttributionAccess.h"
#include "boot/AudioAccess.h"
#include "boot/CoreRequestsHandler.h"
#include "boot/CoreServices.h"
#include "boot/GameCoreServices.h"
#include "boot/HapticsAccess.h"
#include "boot/IQXAdditionalSystem.h"
#include "boot/IServerSystem.h"
#include "boot/QXConnectivityManager.h"
#include "boot/ServerTimeManager.h"
#include "boot/TextManager.h"
#include "economy/BaseBank.h"
#include "economy/IMarketServer.h"
#include "engine/scene/SceneObject.h"
#include "game/startup/TovaloSDK.h"
#include "platform/OutsideServices.h"
#include "progress/ProgressManager.h"
#include "progress/UseStatsManager.h"
#include "savedata/CurrencyUtils.h"
#include "savedata/DeviceSettings.h"
#include "savedata/QXIDFAManager.h"
#include "savedata/SaveDataManager.h"
#include "settings/FirebaseCoreSettingsManager.h"
#include "settings/FirebaseManager.h"
#include "toolkit/loading/EventsQueue.h"
#include "toolkit/loading/LoadingManager.h"
#include "toolkit/loading/SDKInitAnalyticsUtils.h"
#include "toolkit/popups/CoreUI.h"
#include "toolkit/popups/NetworkSettingsManager.h"
#include "toolkit/touch/QXInputController.h"

#include <memory>
#include <optional>
#include <vector>

// Brings the services around the game to life, in their fixed order, and tells them when the player leaves, comes back
// and ends the program. It owns them all; everybody else finds them through Riredara.
//
// The first part of the start-up runs while the first scene is made. Its last act shows the loading screen; what the
// player meets only later starts when that has done its work, just before the game's scene is loaded.
class TovaloBootManager : public Component {
public:
    ~TovaloBootManager() override;

    // An error means that the game can't go on: the game's scene is not loaded then.
    void Init(OutsideServices outside);

    void OnFocus(bool focused) override;
    void OnQuit() override;

    // The bank that the configuration names; null if it names none that there is.
    static std::unique_ptr<BaseBank> CreateBank();

private:
    void InitCore();
    void InitSaveData();
    void InitAnalytics();
    void InitAttribution();
    void InitServerSystems();
    void InitGameCore();
    void InitAfterLoading();

    void Attempt(const char* stage, auto work);
    void Start(const char* system, auto work);
    void StartIfPossible(const char* system, auto work);
    template <class Access>
    std::unique_ptr<Access> MakeOptional(bool isEnabled, const char* announcement, const char* system,
                                         const TovaloSDK::Maker<Access>& make);

    // In the order in which they are made.
    OutsideServices m_outside;
    Keep<FirebaseManager> m_firebaseManager;
    std::optional<FirebaseCrashReports> m_crashReports;
    SDKInitAnalyticsUtils m_sdkInitAnalyticsUtils;

    std::unique_ptr<ServerTimeManager> m_serverTimeManager;
    std::unique_ptr<QXConnectivityManager> m_connectivityManager;
    Keep<CoreRequestsHandler> m_coreRequestsHandler;
    std::unique_ptr<EventsQueue> m_eventsQueue;
    std::vector<std::unique_ptr<CloudSaveServerInterface>> m_cloudSaveServers;
    Keep<SaveDataManager> m_saveDataManager;
    Keep<DeviceSettings> m_deviceSettings;
    Keep<CurrencyUtils> m_currencyUtils;
    std::unique_ptr<UseStatsManager> m_useStatsManager;
    NetworkSettingsManager m_networkSettingsManager;
    std::optional<QXTermsOfUsePopupManager> m_termsOfUsePopupManager;
    std::unique_ptr<QXAppUpdateManager> m_appUpdateManager;
    std::unique_ptr<QXIDFAManager> m_idfaManager;
    CoreUI m_coreUI;
    Keep<QXInputController> m_inputController;
    CoreServices m_core;

    std::unique_ptr<AnalyticsAccess> m_analytics;
    std::optional<StartUpAnalytics> m_startUpAnalytics;
    std::unique_ptr<AttributionAccess> m_attribution;
    std::unique_ptr<LoadingManager> m_loadingManager;
    std::unique_ptr<GDPRManager> m_gdprManager;
    std::vector<std::unique_ptr<IServerSystem>> m_serverSystems;
    std::unique_ptr<FirebaseCoreSettingsManager> m_gameSettingsManager;
    std::unique_ptr<IMarketServer> m_marketManager;
    std::unique_ptr<ProgressManager> m_progressManager;
    std::unique_ptr<BaseBank> m_baseBank;
    GameCoreServices m_gameCore;
    std::optional<ProgressAnalyticsManager> m_progressAnalytics;
    std::unique_ptr<QXSocialFollowPopupManager> m_socialFollowManager;
    std::unique_ptr<TextManager> m_textManager;
    std::vector<std::unique_ptr<IQXAdditionalSystem>> m_additionalSystems;

    std::unique_ptr<AdsAccess> m_ads;
    std::unique_ptr<FacebookManager> m_facebookManager;
    std::optional<RatingsManager> m_ratingsManager;
    std::unique_ptr<AudioAccess> m_audio;
    std::unique_ptr<HapticsAccess> m_haptics;
};
