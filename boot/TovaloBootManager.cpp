/*
 * Builds the services of the game in a fixed order, publishes several of them through Riredara,
 * and then loads the first scene. The order matters because later services take references to
 * earlier ones. Start-up runs in two stages under Attempt, where an error that gets through is
 * reported and thrown on. Afterwards OnFocus and OnQuit pass pauses and the end of the game to the
 * services, and there an error in one does not stop the rest.
 */
#include "boot/TovaloBootManager.h"

#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "boot/Application.h"
#include "boot/CoreEvents.h"
#include "boot/Debugger.h"
#include "boot/MonoSingleton.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "boot/TovaloSDK.h"
#include "engine/content/Scenes.h"
#include "engine/storage/StoredSettings.h"
#include "settings/LocalBank.h"
#include "settings/TilbaBank.h"

#include <algorithm>
#include <stdexcept>
#include <string_view>
#include <utility>

using TovaloSDK::Tovalo;

namespace {

void LogCore(const std::string& text)
{
    Debugger::Log(text, SharedSystems::CORE);
}

// Calls a method of a manager, if there is one. An error ends only that call: whatever goes wrong with one service, the
// others must hear that the player leaves, or data is lost.
template <class Manager, class Method, class... Args> void Tell(Manager* manager, Method method, Args... args)
{
    // Some managers exist only if they were registered, such as those for game settings and the
    // market, so callers need not check.
    if (!manager)
        return;
    try {
        (manager->*method)(args...);
    } catch (const std::exception& error) {
        Debugger::Error(FullTypeName<Manager>() + " failed: " + error.what());
    }
}

template <class Service, class Method, class... Args>
void TellAll(const std::vector<std::unique_ptr<Service>>& services, Method method, Args... args)
{
    // Services hear of it in the order in which they were made, and each gets its own copy of the
    // arguments.
    for (const auto& service : services)
        Tell(service.get(), method, args...);
}

template <class... Args> void Announce(const Event<Args...>& event, Args... args)
{
    // The event is treated like a manager, so an exception that leaves Raise is logged and the
    // caller's next steps still run.
    Tell(&event, &Event<Args...>::Raise, args...);
}

template <class T> std::vector<std::unique_ptr<T>> MakeAll(const std::vector<Tovalo::Maker<T>>& makers)
{
    std::vector<std::unique_ptr<T>> made;
    for (const auto& make : makers)
        made.push_back(make());
    return made;
}

// Gives banks of different types one function signature, so that they fit into the table below.
template <class Bank> std::unique_ptr<BaseBank> Make(const GameplayConfig& config)
{
    return std::make_unique<Bank>(config);
}
// The names must match bankType in the gameplay configuration letter for letter. A new bank needs
// a line here before a configuration can choose it.
constexpr std::pair<std::string_view, std::unique_ptr<BaseBank> (*)(const GameplayConfig&)> Banks[] = {
    {"QXGameCore.Bank.LocalBank", &Make<LocalBank>},
    {"QXGameCore.Bank.TilbaBank", &Make<TilbaBank>},
};

} // namespace

TovaloBootManager::~TovaloBootManager()
{
    // This body runs before the members are destroyed, so what was handed to Riredara still exists
    // at this point.
    Riredara::Clear();
}

void TovaloBootManager::Init(OutsideServices outside)
{
    m_outside = std::move(outside);
    // Both of these are made before the first Attempt, because its error handling uses them.
    m_firebaseManager = new FirebaseManager(*m_outside.backEnds);
    m_sdkInitAnalyticsUtils.emplace();
    Attempt("before_loading", [this] {
        Start("debugger", [] { Debugger::Init(); });
        LogCore("Bootstrap - Init");
        Start("ServerTime", [this] {
            m_serverTimeManager = std::make_unique<ServerTimeManager>();
            m_serverTimeManager->Initialise();
        });
        LogCore("Bootstrap - InitCore");
        // Save data, the request handler and the connectivity manager come up in here, ahead of
        // Firebase and the server systems.
        Start("core", [this] { InitCore(); });
        Riredara::Analytics.Initialise(m_withoutAnalytics);
        LogCore("Bootstrap - InitFirebase");
        Start("firebase", [this] { m_firebaseManager->InitialiseFirebase(); });
        LogCore("Bootstrap - InitServerSystems");
        Start("serverSystems", [this] { InitServerSystems(); });
        LogCore("Bootstrap - InitGameCore");
        Start("gameCore", [this] { InitGameCore(); });
        // All additional systems are made before the first one hears OnBeforeLoading. An error in
        // a maker ends the boot, but one in OnBeforeLoading is only logged.
        for (const auto& make : Tovalo::All().additionalSystems)
            m_additionalSystems.push_back(make());
        TellAll(m_additionalSystems, &IQXAdditionalSystem::OnBeforeLoading);
        LogCore("Bootstrap - InitCloudServer");
        // These were made in InitSaveData, since the save data manager needed their addresses, but
        // they start only now that the other systems of this stage are up.
        TellAll(m_cloudSaveServers, &CloudSaveServerInterface::Initialise);
    });
    // Despite its name this stage runs before the scene is asked for. If either stage throws, the
    // scene is not loaded.
    InitAfterLoading();
    Scenes::Load(QXConfig::Loading().SceneToLoad());
}

void TovaloBootManager::Attempt(const char* stage, auto work)
{
    try {
        work();
    } catch (const std::exception& error) {
        Debugger::Exception(
            std::runtime_error(std::string("Bootstrap initialisation failed with exception: ") + error.what()));
        // The error may have come before or after the firebase step, so this call can be the
        // second one.
        m_firebaseManager->InitialiseFirebase(); // or the crash report would never leave
        // The stage name tells a failure in before_loading from one in after_loading.
        m_sdkInitAnalyticsUtils->SendSDKInitEvent(false, stage);
        throw;
    }
}

void TovaloBootManager::Start(const char* system, auto work)
{
    // The system is noted before its work and reported after it. If the work throws, the second
    // event is missing, which shows where the boot stopped. Calls may nest: connectivityManager is
    // reported before core, which contains it.
    m_sdkInitAnalyticsUtils->AddInitialisedSystem(system);
    work();
    m_sdkInitAnalyticsUtils->SendSystemInitializedEvent(system);
}

void TovaloBootManager::InitCore()
{
    Start("connectivityManager", [this] {
        m_connectivityManager = std::make_unique<QXConnectivityManager>(*m_outside.connectivity);
        m_connectivityManager->Initialize();
    });
    // The device settings and currency utilities below take this handler by reference, so it has
    // to exist first.
    m_coreRequestsHandler = new CoreRequestsHandler;
    m_coreRequestsHandler->Initialise();
    LogCore("Bootstrap - InitSaveDataManager");
    InitSaveData();
    m_deviceSettings = new DeviceSettings(*m_outside.device, *m_coreRequestsHandler);
    m_currencyUtils = new CurrencyUtils(*m_coreRequestsHandler);
}

void TovaloBootManager::InitSaveData()
{
    const Tovalo::Registered& registered = Tovalo::All();
    // The member owns the servers; the setup further down gets only their plain pointers.
    m_cloudSaveServers = MakeAll(registered.cloudSaveServers);

    SaveDataManager::Setup setup;
    setup.ads = QXConfig::Ads().m_enabled;
    setup.audio = QXConfig::Audio().m_enabled;
    setup.haptics = QXConfig::Haptics().m_enabled;
    setup.analytics = QXConfig::Analytics().m_enabled;
    setup.attribution = QXConfig::Appsflyer().m_enableAppsflyer;
    // The buckets of the market are registered only if the project has a market server.
    if (registered.marketServer)
        setup.backEnds.emplace_back(&TilbaMarketManager::RegisterBuckets);
    setup.projectBuckets = MakeAll(registered.projectBuckets);
    for (const auto& server : m_cloudSaveServers)
        setup.cloudServers.push_back(server.get());

    m_saveDataManager = new SaveDataManager(StoredSettings::Get(), Application::GetApplicationVersion());
    // The setup is moved away here, so everything in it must be filled in before.
    m_saveDataManager->Initialise(std::move(setup));
}

void TovaloBootManager::InitServerSystems()
{
    const Tovalo::Registered& registered = Tovalo::All();
    for (const auto& make : registered.servers)
        m_serverSystems.push_back(make(*m_firebaseManager, *m_outside.remoteConfiguration));
    // The first system that calls itself the main server wins. If none does, m_core keeps the main
    // server it had.
    const auto main = std::ranges::find_if(m_serverSystems, &IServerSystem::IsMainServer);
    if (m_core && main != m_serverSystems.end())
        m_core->mainServer = main->get();

    // Both of these servers are optional. Without one, its manager stays null and its Riredara
    // entry is not initialised here.
    if (registered.gameSettingsServer) {
        m_gameSettingsManager = registered.gameSettingsServer();
        Riredara::GameSettings.Initialise(*m_gameSettingsManager);
    }
    if (registered.marketServer) {
        m_marketManager = registered.marketServer();
        Riredara::TilbaMarket.Initialise(*m_marketManager);
    }
}

void TovaloBootManager::InitGameCore()
{
    m_progressManager = std::make_unique<ProgressManager>();
    m_baseBank = CreateBank();
    // A missing bank is logged but does not stop the boot: the game core receives a null pointer,
    // and later calls through Tell skip it.
    if (!m_baseBank)
        Debugger::Error("m_marketInterface.GetServerBank() = null, please make sure you have a bank system setup in "
                        "your server submodule.");
    // The game core refers to the progress manager and the bank, so both are made before it.
    m_gameCore.emplace(GameCoreServices{*m_progressManager, m_baseBank.get()});
    Riredara::GameCore.Initialise(*m_gameCore);
}

std::unique_ptr<BaseBank> TovaloBootManager::CreateBank()
{
    const GameplayConfig& config = QXConfig::Gameplay();
    // No configured bank and an unknown name both give null, but only the unknown name is logged
    // here as well as by InitGameCore.
    if (config.bankType.empty())
        return nullptr;
    for (const auto& [name, make] : Banks)
        if (name == config.bankType) {
            Debugger::Log("Creating bank: " + config.bankType, SharedSystems::GAME_CORE);
            return make(config);
        }
    Debugger::Error("Invalid bank type: " + config.bankType);
    return nullptr;
}

void TovaloBootManager::InitAfterLoading()
{
    Attempt("after_loading", [this] {
        LogCore("Bootstrap - Init after loading");
        Riredara::Ads.Initialise(m_withoutAds);
        Riredara::Audio.Initialise(m_withoutAudio);
        Riredara::Haptics.Initialise(m_withoutHaptics);
        // Through Tell, a bank that throws is logged and the boot goes on; an exception from the
        // Riredara calls above would end it.
        Tell(m_baseBank.get(), &BaseBank::InitialiseBank);
        TellAll(m_additionalSystems, &IQXAdditionalSystem::OnAfterLoading);
        // Raised directly rather than through Announce, so an exception that leaves it makes the
        // whole stage fail, and success is not reported.
        CoreEvents::OnSdkInitialised.Raise();
        m_sdkInitAnalyticsUtils->SendSDKInitEvent(true, "after_loading");
    });
}

void TovaloBootManager::OnFocus(bool focused)
{
    // The services think in pauses: losing the focus arrives at them as true, regaining it as
    // false.
    const bool paused = !focused;
    LogCore(paused ? "Pause" : "Resume");
    // Listeners of high priority hear it before the managers, those of low priority after the
    // managers and systems. Only the connectivity manager comes later still.
    Announce(CoreEvents::HighPriorityOnApplicationPause, paused);
    Tell(m_serverTimeManager.get(), &ServerTimeManager::DoOnApplicationPause, paused);
    Tell(m_progressManager.get(), &ProgressManager::DoOnApplicationPause, paused);
    Tell(m_saveDataManager.get(), &SaveDataManager::DoOnApplicationPause, paused);
    Tell(m_gameSettingsManager.get(), &FirebaseCoreSettingsManager::DoOnApplicationPause, paused);
    Tell(m_coreRequestsHandler.get(), &CoreRequestsHandler::DoOnApplicationPause, paused);
    TellAll(m_serverSystems, &IServerSystem::DoOnApplicationPause, paused);
    TellAll(m_additionalSystems, &IQXAdditionalSystem::OnApplicationPause, paused);
    Announce(CoreEvents::LowPriorityOnApplicationPause, paused);
    Tell(m_connectivityManager.get(), &QXConnectivityManager::OnApplicationPause, paused);
}

void TovaloBootManager::OnQuit()
{
    LogCore("Quit");
    // Unlike on a pause, the server time is told before the listeners of high priority.
    Tell(m_serverTimeManager.get(), &ServerTimeManager::DoOnApplicationQuit);
    Announce(CoreEvents::HighPriorityOnApplicationQuit);
    Tell(m_saveDataManager.get(), &SaveDataManager::DoOnApplicationQuit);
    Tell(m_coreRequestsHandler.get(), &CoreRequestsHandler::DoOnApplicationQuit);
    TellAll(m_serverSystems, &IServerSystem::DoOnApplicationQuit);
    // The bank is disposed of before the final save below, so changes it makes to the save data on
    // the way are still included.
    Tell(m_baseBank.get(), &BaseBank::Dispose);
    TellAll(m_additionalSystems, &IQXAdditionalSystem::OnApplicationQuit);
    Announce(CoreEvents::LowPriorityOnApplicationQuit);
    Tell(m_saveDataManager.get(), &SaveDataManager::Save, false); // what the others have stored meanwhile
}
