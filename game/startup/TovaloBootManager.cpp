/*
 * Builds the services in a fixed order, publishes them through Riredara, and later passes pause,
 * resume and quit on to them. Init makes what loading needs and ends by starting the loading
 * manager, which calls back into InitAfterLoading for ads, audio and the rest. Start reports a
 * required service to analytics, StartIfPossible and MakeOptional let one fail, and Attempt
 * reports a failed stage and throws on. OnFocus and OnQuit go through Tell, which skips a manager
 * that was never made and keeps its errors from the others.
 */
#include "game/startup/TovaloBootManager.h"

#include "analytics/attribution/AppsFlyerProvider.h"
#include "analytics/reports/CollectGameFacts.h"
#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "boot/AppDelegateLoudspeaker.h"
#include "boot/Application.h"
#include "boot/CoreEvents.h"
#include "boot/Debugger.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "economy/LocalBank.h"
#include "economy/ServerCacheUtils.h"
#include "economy/TilbaBank.h"
#include "economy/TilbaMarketManager.h"
#include "engine/content/Content.h"
#include "engine/storage/StoredSettings.h"
#include "engine/window/Display.h"
#include "game/startup/TovaloSDK.h"
#include "platform/AnswerLater.h"
#include "settings/HuqManager.h"
#include "toolkit/Tovalo.h"

#include <boost/core/demangle.hpp>

#include <algorithm>
#include <functional>
#include <stdexcept>
#include <string_view>
#include <utility>

namespace {

void LogCore(const std::string& text)
{
    Debugger::Log(text, SharedSystems::CORE);
}

std::string Name(const std::type_info& type)
{
    // Some compilers give a coded name here; the log needs a readable one.
    return boost::core::demangle(type.name());
}

// An error ends only this piece of work: whatever goes wrong with one service, the others must hear that the player
// leaves, or data is lost.
void Guarded(const std::string& who, auto work)
{
    LogCore("Telling " + who);
    try {
        work();
    } catch (const std::exception& error) {
        Debugger::Exception(std::runtime_error(who + " failed: " + error.what()));
    }
}

// Calls a method of a manager, if it is there.
template <class Manager, class Method, class... Args> void Tell(const Manager& manager, Method method, Args... args)
{
    // For a class with virtual functions, typeid names the object's real type, so the log shows
    // the provider in use and not its interface.
    if (manager)
        Guarded(Name(typeid(*manager)), [&] { std::invoke(method, *manager, args...); });
}

template <class Service, class Method, class... Args>
void TellAll(const std::vector<std::unique_ptr<Service>>& services, Method method, Args... args)
{
    // Each service is guarded by itself, so the second is still told when the first throws.
    for (const auto& service : services)
        Tell(service, method, args...);
}

template <class T> std::vector<std::unique_ptr<T>> MakeAll(const std::vector<TovaloSDK::Maker<T>>& makers)
{
    // Nothing is caught here: one maker that throws ends the whole list and, through Attempt, the
    // boot.
    std::vector<std::unique_ptr<T>> made;
    for (const auto& make : makers)
        made.push_back(make());
    return made;
}

// The loading screen waits for the first exchange with the cloud.
void WaitForCloud(bool begins)
{
    // Both calls must use the same key, or the entry would never be taken off again. The handler
    // is attached in InitSaveData, before Riredara::Loading is set, so an exchange may begin only
    // after the loading system has been made.
    constexpr const char* Key = "SaveDataManager.InitialiseFromServer";
    if (begins)
        Riredara::Loading->Register(Key, {});
    else
        Riredara::Loading->Unregister(Key);
}

void TellThatNothingIsKept()
{
    // Storage can report trouble before the popup or the texts exist. Such an early report is
    // passed over.
    if (Riredara::Core && Riredara::Localisation)
        Riredara::Core->ui->ShowInfoPopUp({}, Tovalo::GetLocalisedText("CantStart.NothingIsKept"));
}

void ForgetUnusedContent(const std::string&)
{
    LoadedContent::ForgetUnused();
}

// Gives every bank the same signature, so that the table below can hold plain function pointers.
template <class Bank> std::unique_ptr<BaseBank> Make(const GameplayConfig& config)
{
    return std::make_unique<Bank>(config);
}
// A new kind of bank needs a row here. CreateBank compares the names letter for letter with the
// configured bankType.
constexpr std::pair<std::string_view, std::unique_ptr<BaseBank> (*)(const GameplayConfig&)> Banks[] = {
    {"QXGameCore.Bank.LocalBank", &Make<LocalBank>},
    {"QXGameCore.Bank.TilbaBank", &Make<TilbaBank>},
};

} // namespace

TovaloBootManager::~TovaloBootManager()
{
    // This body runs before the members are destroyed. The events and global pointers below live
    // longer than this object, so each handler attached during the boot must be taken off here,
    // while m_currencyUtils still exists to name its own.
    ForgetAnswers();
    ServerCacheUtils::Forget();
    StoredSettings::OnNotKept -= &TellThatNothingIsKept;
    AppDelegateLoudspeaker::ReceivedMemoryWarning -= &ForgetUnusedContent;
    CoreEvents::LowPriorityOnApplicationPause -= {m_currencyUtils.get(), &CurrencyUtils::OnApplicationPause};
    CoreEvents::OnLocalCurrencyCodeReceived -= {m_currencyUtils.get(), &CurrencyUtils::OnLocalCurrencyCodeReceived};
    GameFacts::Source = nullptr;
    // Riredara refers to services owned by this object, so it is emptied before they go.
    Riredara::Clear();
}

void TovaloBootManager::Init(OutsideServices outside)
{
    // Moved in first, because the services made below are handed references into m_outside and not
    // into the parameter.
    m_outside = std::move(outside);
    // Made outside Attempt, because its error path uses this manager. It is only constructed here;
    // InitialiseFirebase follows further down.
    m_firebaseManager = new FirebaseManager(*m_outside.backEnds);
    m_crashReports.emplace(*m_firebaseManager);
    if (QXConfig::Core()->m_syncFrameRateToDeviceRefreshRate)
        Display::Get().targetFrameRate = Display::Get().refreshRate;
    Attempt("before_loading", [this] {
        Start("debugger", [] { Debugger::Init(); });
        LogCore("Bootstrap - Init");
        Start("ServerTime", [this] {
            m_serverTimeManager = std::make_unique<ServerTimeManager>();
            m_serverTimeManager->Initialise();
        });
        LogCore("Bootstrap - InitCore");
        // Must come before consent, servers and texts: they dereference m_deviceSettings,
        // m_eventsQueue and m_saveDataManager, which InitCore makes.
        Start("core", [this] { InitCore(); });
        // Must come before InitAttribution, the first to use StartIfPossible, which reports
        // failures through Riredara::Analytics.
        InitAnalytics();
        InitAttribution();
        LogCore("Bootstrap - InitFirebase");
        Start("firebase", [this] { m_firebaseManager->InitialiseFirebase(); });
        LogCore("Bootstrap - InitLoadingSystems");
        Start("loadingSystem", [this] {
            m_loadingManager = std::make_unique<LoadingManager>([this] { InitAfterLoading(); });
            Riredara::Loading.Initialise(*m_loadingManager);
        });
        LogCore("Bootstrap - InitGDPR");
        Start("gdpr", [this] {
            m_gdprManager = std::make_unique<GDPRManager>(*m_outside.consentForms, *m_outside.statistics,
                                                          *m_deviceSettings, *m_eventsQueue, m_serverSystems);
            Riredara::GDPR.Initialise(*m_gdprManager);
        });
        LogCore("Bootstrap - InitServerSystems");
        Start("serverSystems", [this] { InitServerSystems(); });
        LogCore("Bootstrap - InitGameCore");
        Start("gameCore", [this] { InitGameCore(); });
        m_socialFollowManager = std::make_unique<QXSocialFollowPopupManager>();
        LogCore("Bootstrap - InitLocalisation");
        Start("localisation", [this] {
            m_textManager = std::make_unique<TextManager>(m_deviceSettings->GetLanguageCode());
            Riredara::Localisation.Initialise(*m_textManager);
        });
        // A maker that throws adds nothing to the list and costs only its own system; the others
        // are still made.
        for (const auto& make : TovaloSDK::All().additionalSystems)
            Guarded("the maker of an additional system", [&] { m_additionalSystems.push_back(make()); });
        TellAll(m_additionalSystems, &IQXAdditionalSystem::OnBeforeLoading);
        LogCore("Bootstrap - InitCloudServer");
        // These were made in InitSaveData but are initialised only now, when Riredara::Loading is
        // there for WaitForCloud.
        TellAll(m_cloudSaveServers, &CloudSaveServerInterface::Initialise);
        m_eventsQueue->Initialise();
        // Stays last, because the loading manager calls InitAfterLoading, which dereferences
        // services made above, such as m_gdprManager and m_deviceSettings.
        m_loadingManager->Initialise();
    });
}

void TovaloBootManager::Attempt(const char* stage, auto work)
{
    try {
        work();
    } catch (const std::exception& error) {
        Debugger::Exception(
            std::runtime_error(std::string("Bootstrap initialisation failed with exception: ") + error.what()));
        m_firebaseManager->InitialiseFirebase(); // or the crash report would never leave
        m_sdkInitAnalyticsUtils.SendSDKInitEvent(false, stage);
        // Thrown on, so that nobody continues with half of the services. For the first stage it
        // reaches the caller of Init, for the second the loading manager.
        throw;
    }
}

void TovaloBootManager::Start(const char* system, auto work)
{
    // Added before the work and reported after it, so a system that throws is known but never
    // reported as initialised. Calls may nest: core is added, then connectivityManager is added
    // and reported, and core is reported when InitCore returns.
    m_sdkInitAnalyticsUtils.AddInitialisedSystem(system);
    work();
    m_sdkInitAnalyticsUtils.SendSystemInitializedEvent(system);
}

// The same for a service that the game can do without.
void TovaloBootManager::StartIfPossible(const char* system, auto work)
{
    try {
        Start(system, work);
    } catch (const std::exception& error) {
        Debugger::Exception(std::runtime_error(std::string(system) + " could not start: " + error.what()));
        // The event carries the system's name where Attempt gives the stage. Even with analytics
        // switched off there is an object to call, because InitAnalytics then publishes the base
        // class.
        Riredara::Analytics->LogEventImmediate(SDKInitEvent(false, system));
    }
}

// Callers find somebody in any case: the base class of a service answers for one that is switched off or has failed.
template <class Access>
std::unique_ptr<Access> TovaloBootManager::MakeOptional(bool isEnabled, const char* announcement, const char* system,
                                                        const TovaloSDK::Maker<Access>& make)
{
    std::unique_ptr<Access> made;
    if (isEnabled) {
        LogCore(announcement);
        // A service that is enabled but has no registered maker is no error: nothing is started or
        // reported, and the base class takes over.
        if (make)
            StartIfPossible(system, [&] { made = make(); });
    }
    return made ? std::move(made) : std::make_unique<Access>();
}

void TovaloBootManager::InitCore()
{
    Start("connectivityManager", [this] {
        m_connectivityManager = std::make_unique<QXConnectivityManager>(*m_outside.connectivity);
        m_connectivityManager->Initialize();
    });
    m_coreRequestsHandler = new CoreRequestsHandler;
    m_coreRequestsHandler->Initialise();
    LogCore("Bootstrap - InitEventsQueue");
    m_eventsQueue = std::make_unique<EventsQueue>(QXConfig::Core()->m_bootOrderQueue);
    LogCore("Bootstrap - InitSaveDataManager");
    InitSaveData();
    // The session id is fetched through a function, because analytics is made after InitCore. The
    // test is therefore repeated at each call.
    m_useStatsManager = std::make_unique<UseStatsManager>(
        [] { return Riredara::Analytics ? Riredara::Analytics->GetSchemaSessionID() : ""; });
    Start("appDelegateLoudspeaker", [this] {
        AppDelegateLoudspeaker::SetReadyForMessages(*m_outside.device);
        AppDelegateLoudspeaker::ReceivedMemoryWarning += &ForgetUnusedContent;
    });
    m_deviceSettings = new DeviceSettings(*m_outside.device, *m_coreRequestsHandler);
    m_coreUI.Initialise();
    SceneObject* const input = SceneObject::Create("QXInputController");
    // Its object must outlast scene changes, since m_core keeps a plain pointer to the controller.
    input->SurviveSceneLoads();
    m_inputController = input->Add<QXInputController>();
    m_inputController->Initialise();
    m_idfaManager = std::make_unique<QXIDFAManager>(*m_outside.device);
    m_currencyUtils = new CurrencyUtils(*m_coreRequestsHandler);
    // CurrencyUtils hears of pauses through this event and not through a Tell in OnFocus.
    CoreEvents::LowPriorityOnApplicationPause += {m_currencyUtils.get(), &CurrencyUtils::OnApplicationPause};
    CoreEvents::OnLocalCurrencyCodeReceived += {m_currencyUtils.get(), &CurrencyUtils::OnLocalCurrencyCodeReceived};
    m_appUpdateManager = std::make_unique<QXAppUpdateManager>(*m_outside.appStore, *m_outside.device);

    // These are borrowed pointers, and the members of this class stay the owners. The main server
    // and the share manager are not known yet; InitServerSystems and InitAfterLoading fill them
    // in.
    m_core = {.requests = m_coreRequestsHandler.get(),
              .saveData = m_saveDataManager.get(),
              .eventsQueue = m_eventsQueue.get(),
              .useStats = m_useStatsManager.get(),
              .device = m_deviceSettings.get(),
              .currency = m_currencyUtils.get(),
              .ui = &m_coreUI,
              .input = m_inputController.get(),
              .network = &m_networkSettingsManager,
              .connectivity = m_connectivityManager.get(),
              .idfa = m_idfaManager.get(),
              .startInAppUpdate = {m_appUpdateManager.get(), &QXAppUpdateManager::StartUpdate},
              .IsInAppUpdateAvailable = [this] { return m_appUpdateManager->IsUpdateAvailable(); }};
    Riredara::Core.Initialise(m_core);
    // These run after Core is published, so they can already reach the other core services through
    // it.
    m_useStatsManager->Initialise();
    m_deviceSettings->Initialise();
    m_idfaManager->Initialise();
    m_termsOfUsePopupManager.emplace(*m_eventsQueue);
}

void TovaloBootManager::InitSaveData()
{
    const TovaloSDK::Registered& registered = TovaloSDK::All();
    // Made before the save data manager, whose setup borrows a pointer to each of them.
    for (const auto& make : registered.cloudSaveServers)
        m_cloudSaveServers.push_back(make(m_outside));

    SaveDataManager::Setup setup;
    setup.ads = QXConfig::Ads().m_enabled;
    setup.audio = QXConfig::Audio().m_enabled;
    setup.haptics = QXConfig::Haptics().m_enabled;
    setup.analytics = QXConfig::Analytics().m_enabled;
    setup.attribution = QXConfig::Appsflyer().m_enableAppsflyer;
    // The same test decides in InitServerSystems whether a real market server is made, so buckets
    // and server come together.
    if (registered.marketServer)
        setup.backEnds.emplace_back(&TilbaMarketManager::RegisterBuckets);
    setup.projectBuckets = MakeAll(registered.projectBuckets);
    for (const auto& server : m_cloudSaveServers)
        setup.cloudServers.push_back(server.get());

    m_saveDataManager = new SaveDataManager(StoredSettings::Get(), Application::GetApplicationVersion());
    StoredSettings::OnNotKept += &TellThatNothingIsKept;
    m_saveDataManager->InitialisingFromServer += &WaitForCloud;
    m_saveDataManager->Initialise(std::move(setup));
}

void TovaloBootManager::InitAnalytics()
{
    if (!QXConfig::Analytics().m_enabled) {
        // Callers of Riredara::Analytics find an object that answers even when analytics is
        // switched off.
        m_analytics = std::make_unique<AnalyticsAccess>();
        Riredara::Analytics.Initialise(*m_analytics);
        return;
    }
    LogCore("Bootstrap - InitAnalytics");
    Start("analytics", [this] {
        // Stricter than MakeOptional: analytics that is enabled but has no provider throws, and
        // Attempt ends the boot.
        if (!TovaloSDK::All().analyticsProvider)
            throw std::runtime_error("No analytics provider set. Check the Tovalo SDK configuration.");
        GameFacts::Source = &CollectGameFacts;
        m_analytics = TovaloSDK::All().analyticsProvider();
        Riredara::Analytics.Initialise(*m_analytics);
        // The list is still empty at this point; InitServerSystems fills it later in Init.
        m_analytics->Start(m_serverSystems);
        m_startUpAnalytics.emplace();
    });
}

void TovaloBootManager::InitAttribution()
{
    // Built here instead of being registered like ads or audio, because it needs the outside
    // services and the events queue. MakeOptional uses it within this call.
    const TovaloSDK::Maker<AttributionAccess> make = [this] {
        return std::make_unique<AppsFlyerProvider>(*m_outside.attribution, *m_eventsQueue);
    };
    m_attribution =
        MakeOptional(QXConfig::Appsflyer().m_enableAppsflyer, "Bootstrap - InitAttribution", "attribution", make);
    Riredara::Attribution.Initialise(*m_attribution);
}

void TovaloBootManager::InitServerSystems()
{
    const TovaloSDK::Registered& registered = TovaloSDK::All();
    for (const auto& make : registered.servers) {
        // The reference holds only until the next emplace_back, which may move the elements, so it
        // must not leave this loop body.
        const auto& server = m_serverSystems.emplace_back(make(*m_firebaseManager, *m_outside.remoteConfiguration));
        // Buckets are registered first, so that Initialise can already find them.
        server->RegisterBuckets(*m_saveDataManager);
        server->Initialise(*m_deviceSettings);
    }
    // If several servers call themselves main, the first registered wins. If none does,
    // m_core.mainServer stays as it was.
    const auto main = std::ranges::find_if(m_serverSystems, &IServerSystem::IsMainServer);
    if (main != m_serverSystems.end())
        m_core.mainServer = main->get();

    if (registered.gameSettingsServer) {
        m_gameSettingsManager = registered.gameSettingsServer();
        Riredara::GameSettings.Initialise(*m_gameSettingsManager);
    }
    m_marketManager = registered.marketServer ? registered.marketServer() : std::make_unique<IMarketServer>();
    Riredara::TilbaMarket.Initialise(*m_marketManager);
}

void TovaloBootManager::InitGameCore()
{
    m_progressManager = std::make_unique<ProgressManager>();
    m_baseBank = CreateBank();
    // A missing bank is reported but does not end the boot. Later uses of m_baseBank therefore
    // test it first.
    if (!m_baseBank)
        Debugger::Error("m_marketInterface.GetServerBank() = null, please make sure you have a bank system setup in "
                        "your server submodule.");
    m_gameCore = {m_progressManager.get(), m_baseBank.get()};
    Riredara::GameCore.Initialise(m_gameCore);
    // Must follow the making of analytics, servers and bank, whose pointers it is given. Those of
    // the bank and of the game settings may be null.
    if (QXConfig::Analytics().m_enabled)
        m_progressAnalytics.emplace(
            *m_progressManager, m_baseBank.get(), m_gameSettingsManager.get(),
            ProgressAnalyticsManager::Pipelines{{m_analytics.get(), &AnalyticsAccess::LogEvent},
                                                {m_analytics.get(), &AnalyticsAccess::AddEvent}});
}

std::unique_ptr<BaseBank> TovaloBootManager::CreateBank()
{
    const GameplayConfig& config = QXConfig::Gameplay();
    // No configured type and an unknown one both give null; only the unknown one is logged here.
    if (config.m_selectedBank.bankType.empty())
        return nullptr;
    for (const auto& [name, make] : Banks)
        if (name == config.m_selectedBank.bankType) {
            Debugger::Log("Creating bank: " + config.m_selectedBank.bankType, SharedSystems::GAME_CORE);
            return make(config);
        }
    Debugger::Error("Invalid bank type: " + config.m_selectedBank.bankType);
    return nullptr;
}

void TovaloBootManager::InitAfterLoading()
{
    Attempt("after_loading", [this] {
        LogCore("Bootstrap - Init after loading");
        const TovaloSDK::Registered& registered = TovaloSDK::All();
        m_ads = MakeOptional(QXConfig::Ads().m_enabled, "Bootstrap - InitAds", "adsManager", registered.ads);
        Riredara::Ads.Initialise(*m_ads);
        LogCore("Bootstrap - InitHuq");
        // If either condition fails, the work simply returns, so huq is still reported as
        // initialised although nothing was set up.
        StartIfPossible("huq", [this] {
            if (BucketCore::TermsOfUseAccepted() && m_gdprManager->CanTrack()) // or else the next start may do it
                HuqManager::InitializeHuqSystem(*m_outside.device, m_deviceSettings->GetMobileNetworkRegion());
        });
        if (QXConfig::Facebook().m_enableFacebook) {
            LogCore("Bootstrap - InitFacebook");
            StartIfPossible("facebook", [this] {
                m_facebookManager = std::make_unique<FacebookManager>(*m_outside.socialNetwork);
            });
        }
        LogCore("Bootstrap - InitRating");
        // Not optional: an error here leaves through Attempt and ends the stage, so audio and all
        // that follows would not start.
        Start("rating", [this] {
            m_ratingsManager.emplace(*m_outside.appStore);
            Riredara::Rating.Initialise(*m_ratingsManager);
        });
        m_audio = MakeOptional(QXConfig::Audio().m_enabled, "Bootstrap - InitAudio", "audio", registered.audio);
        Riredara::Audio.Initialise(*m_audio);
        if (!QXConfig::Audio().m_enabled)
            m_sdkInitAnalyticsUtils.SendSystemInitializedEvent("audio"); // alone among them it is told in any case
        m_haptics =
            MakeOptional(QXConfig::Haptics().m_enabled, "Bootstrap - InitHaptics", "haptics", registered.haptics);
        Riredara::Haptics.Initialise(*m_haptics);
        // Told only now, when audio and haptics are published too. With ads switched off, the base
        // class receives the call.
        Tell(m_ads, &AdsAccess::CoreInitialisationCompleted);
        if (m_baseBank)
            m_baseBank->InitialiseBank();
        StartIfPossible("ScreenshotManager", [this] {
            SceneObject* const screenshots = SceneObject::Create("ScreenshotManager");
            screenshots->SurviveSceneLoads();
            m_core.share = screenshots->Add<NativeShareManager>();
            m_core.share->Initialise(*m_outside.sharing);
        });
        // Comes after the services above are published, so additional systems can use them.
        TellAll(m_additionalSystems, &IQXAdditionalSystem::OnAfterLoading);
        // A listener that throws is logged and doesn't keep the success event below from being
        // sent.
        Guarded("OnSdkInitialised", [] { CoreEvents::OnSdkInitialised.Raise(); });
        m_sdkInitAnalyticsUtils.SendSDKInitEvent(true, "after_loading");
    });
}

void TovaloBootManager::OnFocus(bool focused)
{
    // Losing focus counts as a pause: OnFocus(false) passes true to everyone below, and
    // OnFocus(true) passes false.
    const bool paused = !focused;
    LogCore(paused ? "Pause" : "Resume");
    Guarded("HighPriorityOnApplicationPause", [&] { CoreEvents::HighPriorityOnApplicationPause.Raise(paused); });
    Tell(m_serverTimeManager, &ServerTimeManager::DoOnApplicationPause, paused);
    Tell(m_useStatsManager, &UseStatsManager::DoOnApplicationPause, paused);
    Tell(m_progressManager, &ProgressManager::DoOnApplicationPause, paused);
    Tell(m_attribution, &AttributionAccess::DoOnApplicationPause, paused);
    // Both analytics calls come before the save data manager is told, so that what they store can
    // still be part of its work.
    Tell(m_analytics, &AnalyticsAccess::AppSuspendHasBegun, paused);
    Tell(m_analytics, &AnalyticsAccess::DoOnApplicationPause, paused);
    Tell(m_saveDataManager, &SaveDataManager::DoOnApplicationPause, paused);
    Tell(m_ads, &AdsAccess::DoOnApplicationPause, paused);
    Tell(m_marketManager, &IMarketServer::DoOnApplicationPause, paused);
    Tell(m_gameSettingsManager, &FirebaseCoreSettingsManager::DoOnApplicationPause, paused);
    Tell(m_gdprManager, &GDPRManager::DoOnApplicationPause, paused);
    Tell(m_coreRequestsHandler, &CoreRequestsHandler::DoOnApplicationPause, paused);
    TellAll(m_serverSystems, &IServerSystem::DoOnApplicationPause, paused);
    Tell(m_facebookManager, &FacebookManager::DoOnApplicationPause, paused);
    // The use statistics are told twice: at the beginning, and again here after the servers and
    // most managers have handled the change.
    Tell(m_useStatsManager, &UseStatsManager::DoOnApplicationPauseCompleted, paused);
    TellAll(m_additionalSystems, &IQXAdditionalSystem::OnApplicationPause, paused);
    // CurrencyUtils is among the listeners, so it hears of the pause after the managers above.
    Guarded("LowPriorityOnApplicationPause", [&] { CoreEvents::LowPriorityOnApplicationPause.Raise(paused); });
    Tell(m_socialFollowManager, &QXSocialFollowPopupManager::DoOnApplicationPause, paused);
    Tell(m_appUpdateManager, &QXAppUpdateManager::OnApplicationPause, paused);
    Tell(m_connectivityManager, &QXConnectivityManager::OnApplicationPause, paused);
}

void TovaloBootManager::OnQuit()
{
    LogCore("Quit");
    // Quitting is announced to analytics as a suspension, before anyone else is told.
    Tell(m_analytics, &AnalyticsAccess::AppSuspendHasBegun, true);
    Tell(m_serverTimeManager, &ServerTimeManager::DoOnApplicationQuit);
    Guarded("HighPriorityOnApplicationQuit", [] { CoreEvents::HighPriorityOnApplicationQuit.Raise(); });
    Tell(m_saveDataManager, &SaveDataManager::DoOnApplicationQuit);
    Tell(m_analytics, &AnalyticsAccess::DoOnApplicationQuit);
    Tell(m_coreRequestsHandler, &CoreRequestsHandler::DoOnApplicationQuit);
    TellAll(m_serverSystems, &IServerSystem::DoOnApplicationQuit);
    // The object lives on until this manager is destroyed, but the additional systems and the low
    // priority listeners below find it already disposed.
    Tell(m_baseBank, &BaseBank::Dispose);
    TellAll(m_additionalSystems, &IQXAdditionalSystem::OnApplicationQuit);
    Guarded("LowPriorityOnApplicationQuit", [] { CoreEvents::LowPriorityOnApplicationQuit.Raise(); });
    Tell(m_saveDataManager, &SaveDataManager::Save, false); // what the others have stored meanwhile
}
