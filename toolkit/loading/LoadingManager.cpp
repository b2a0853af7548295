/*
 * Leads from the start to the loaded scene by a table of dependencies that others register,
 * advance and unregister. Initialise starts a countdown and shows the screen. Each unregistering
 * updates the progress, then asks whether the scene may load, then whether loading is over; the
 * countdown and the gameplay canvas ask again on their own. The load of the scene is an entry in
 * the same table. m_hasShownLoadedScene and then m_hasLoaded mark how far it has come, and decide
 * what Add still accepts.
 */
#include "toolkit/loading/LoadingManager.h"

#include "boot/ActionsDispatcher.h"
#include "boot/CoreEvents.h"
#include "boot/CoreServices.h"
#include "boot/CoroutineHelper.h"
#include "boot/Debugger.h"
#include "boot/PrefabTypes.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/content/Scenes.h"
#include "engine/content/Template.h"
#include "engine/scene/Time.h"
#include "savedata/SdkBuckets.h"
#include "toolkit/loading/LoadingScreen.h"
#include "toolkit/loading/SplashScreenUI.h"
#include "toolkit/popups/CoreUI.h"

#include <algorithm>
#include <cmath>
#include <iomanip>
#include <sstream>
#include <utility>

namespace {

template <class... Parts> void LogLoading(const Parts&... parts)
{
    std::ostringstream text;
    const auto write = [&](const auto& part) {
        // A stream would write a bool as 1 or 0. The part is a reference, so its decltype is const
        // bool& and not bool.
        if constexpr (std::is_same_v<decltype(part), const bool&>)
            text << (part ? "True" : "False");
        else
            text << part;
    };
    (write(parts), ...);
    Debugger::Log(text.str(), SharedSystems::LOADING);
}

} // namespace

LoadingManager::LoadingManager(Callback<> onBeforeSceneLoadedCallback)
    : m_onBeforeSceneLoadedCallback(std::move(onBeforeSceneLoadedCallback))
{
}

LoadingManager::~LoadingManager()
{
    CoreEvents::OnGameplayCanvasSet -= {this, &LoadingManager::CheckLoadingCompleted};
    m_completion.Stop();
}

void LoadingManager::Initialise()
{
    const LoadingConfig& config = QXConfig::Loading();
    if (!config.m_enabled) {
        CoroutineHelper::Run(DoWithoutLoading());
        return;
    }
    // Entries may come and go before this. Until it is set, Complete does no more than update the
    // progress, and Add turns nothing away.
    m_hasLoadingStarted = true;
    m_loadingStartTimestamp = Time::SteadyMilliseconds();
    const bool isFirstBoot = BucketUseStats::BootCount() < 2; // this one is counted already
    m_maxLoadTimeReachedCoroutine = CoroutineHelper::Run(
        CountDown(isFirstBoot ? config.m_maxLoadTimeFirstBootSeconds : MAX_LOAD_TIME_SUBSEQUENT_BOOT_SECONDS));
    if (config.m_showCustomSplashScreen)
        ShowSplash();
    ShowLoadingScreen();
}

// Keeps the order that listeners know, start, callback, completion, but loads no scene and waits
// for no dependency.
Routine LoadingManager::DoWithoutLoading()
{
    co_await RealSeconds(LOADING_INVOKE_DELAY);
    LogLoading("Loading completed with a ", LOADING_INVOKE_DELAY, " delay after boot");
    OnLoadingStarted.Raise();
    m_onBeforeSceneLoadedCallback();
    CompleteLoading();
}

void LoadingManager::ShowSplash()
{
    LogLoading("Showing splash screen");
    if (auto* const shown = PopUpBase::ShowPopup<SplashScreenUI>(PrefabTypes::SplashScreen))
        shown->InitSplash(QXConfig::Loading().m_splashScreenDurationSeconds);
}

void LoadingManager::ShowLoadingScreen()
{
    const Template* const screen = PrefabTypes::LoadingScreen.LoadPrefab();
    // Loading goes on without a screen: m_loadingScreen stays null, and FillUpAndComplete then has
    // no bar to wait for.
    if (!screen) {
        CoroutineHelper::Run(StartWithoutScreen());
        return;
    }
    LogLoading("Showing loading screen");
    const Canvas* const canvas = Riredara::Core->ui->GetCoreCanvas();
    SceneObject* const shown = screen->Instantiate(canvas ? canvas->Owner() : nullptr);
    shown->SetSiblingIndex(0); // pop-ups open over it
    m_loadingScreen = shown->Get<LoadingScreen>();
    OnLoadingStarted.Raise();
}

Routine LoadingManager::StartWithoutScreen()
{
    co_await RealSeconds(1);
    OnLoadingStarted.Raise();
}

Routine LoadingManager::CountDown(float remaining)
{
    constexpr float LongestFrame = 1 / 30.0f; // a device that stutters needs its time
    LogLoading("Max loading time: ", remaining, "s");
    while (remaining > 0) {
        co_await NextFrame();
        // A frame of half a second takes off only 1/30, so thirty of them use up one second of the
        // limit, though fifteen have passed.
        remaining -= std::min(Time::UnscaledDelta(), LongestFrame);
        if (remaining <= 0)
            ReachTimeLimit();
    }
}

void LoadingManager::ReachTimeLimit()
{
    LogLoading("Max loading time has been reached");
    // Cleared first, because CheckShowLoadedScene stops whatever this handle holds, and the
    // countdown is still in the middle of this very call.
    m_maxLoadTimeReachedCoroutine = {};
    m_maxLoadTimeReached = true;
    CheckShowLoadedScene();
    OnMaxLoadingTimeExceeded.Raise();
}

void LoadingManager::Register(std::string key, LoadingDependency dependency)
{
    // The key moves into the action, which may run after the caller's string is gone.
    ActionsDispatcher::RunOnMainThread([this, key = std::move(key), dependency] { Add(key, dependency); });
}

void LoadingManager::Add(const std::string& key, LoadingDependency dependency)
{
    LogLoading("Registering object: '", key, "', weight '", dependency.weight, "', waitUntilUnregistered ",
               dependency.waitUntilUnregistered,
               ", showLoadingUntilUnregistered: ", dependency.showLoadingUntilUnregistered);
    if (m_hasLoadingStarted && m_hasLoaded) {
        Debugger::Error("LOADING :: Register object '" + key
                        + "' - Trying to register an object after loading has been completed.");
        return;
    }
    // Once the scene is on its way, an ordinary entry has nothing left to hold back. One with
    // showLoadingUntilUnregistered can still keep the loading from ending.
    if (m_hasLoadingStarted && m_hasShownLoadedScene && !dependency.showLoadingUntilUnregistered) {
        Debugger::Error("LOADING :: Register object '" + key
                        + "' - Trying to register an object after the scene has loaded. Use the "
                          "showLoadingUntilUnregistered flag.");
        return;
    }
    // A weight below 0 would spoil the mean in UpdateProgress. One of 0 is waited for like the
    // others but doesn't move the bar.
    dependency.weight = std::max(dependency.weight, 0.0f);
    // A key that is registered again replaces its entry, even a completed one, which is then
    // waited for anew.
    m_loadingDependencies[key] = dependency;
}

void LoadingManager::Unregister(std::string key)
{
    ActionsDispatcher::RunOnMainThread([this, key = std::move(key)] { Complete(key); });
}

void LoadingManager::Complete(const std::string& key)
{
    LogLoading("Unregistering object '", key, "'");
    const auto found = m_loadingDependencies.find(key);
    if (found == m_loadingDependencies.end()) {
        Debugger::Error("LOADING :: Unregister object '" + key
                        + "' - Trying to unregister an object that is not registered.");
        return;
    }
    // The entry stays in the table, so its weight still counts as done in the progress.
    found->second.completed = true;
    found->second.progress = 1;
    UpdateProgress();
    if (!m_hasLoadingStarted)
        return;
    // The scene comes before the end: loading can't be complete until m_hasShownLoadedScene is
    // set, which the first call may do.
    CheckShowLoadedScene();
    CheckLoadingCompleted();
}

// This changes the table at once, where Register and Unregister go through the dispatcher, so call
// it on the main thread. An unknown key is ignored, and a value beyond 0 to 1 is cut to it.
void LoadingManager::SetProgress(const std::string& key, float progress)
{
    const auto found = m_loadingDependencies.find(key);
    if (found == m_loadingDependencies.end())
        return;
    found->second.progress = std::clamp(progress, 0.0f, 1.0f);
    UpdateProgress();
}

void LoadingManager::UpdateProgress()
{
    // The mean by weight: with weights of 1 and 3, the first done and the second half done, it is
    // (1 + 1.5) / 4 = 0.625. A late entry can make it fall.
    float done = 0, weights = 0;
    for (const auto& [key, dependency] : m_loadingDependencies) {
        done += dependency.progress * dependency.weight;
        weights += dependency.weight;
    }
    const float total = weights > 0 ? done / weights : 0;
    if (std::abs(total - m_loadingProgress) <= 1e-6f * std::max(total, m_loadingProgress))
        return; // the same but for rounding
    m_loadingProgress = total;
    LogLoading("Loading progress updated: ", std::fixed, std::setprecision(1), total * 100, "%");
    OnProgressUpdated.Raise(total);
}

bool LoadingManager::ShouldShowLoadedScene() const
{
    const auto isWaitedFor = [](const auto& entry) {
        return entry.second.waitUntilUnregistered && !entry.second.completed;
    };
    const bool allCompleted =
        std::ranges::all_of(m_loadingDependencies, [](const auto& entry) { return entry.second.completed; });
    const bool isWaiting = std::ranges::any_of(m_loadingDependencies, isWaitedFor);
    LogLoading("ShouldShowLoadedScene(), allDependenciesCompleted: ", allCompleted,
               ", maxLoadTimeReached: ", m_maxLoadTimeReached, ", waitingForUnregisteredDependencies: ", isWaiting,
               ", hasShownLoadedScene: ", m_hasShownLoadedScene);
    // The time limit overrules ordinary entries, but not those with waitUntilUnregistered, which
    // hold the scene back for as long as they take. An empty table counts as all completed.
    return !m_hasShownLoadedScene && !isWaiting && (allCompleted || m_maxLoadTimeReached);
}

void LoadingManager::CheckShowLoadedScene()
{
    if (!ShouldShowLoadedScene())
        return;
    // Set before the calls below, as any of them may lead back here through Complete, and the
    // scene would load twice. It also makes Add refuse ordinary entries, so the one for the scene
    // needs its flag.
    m_hasShownLoadedScene = true;
    Register(SCENE_LOAD_REGISTER_ID, {.showLoadingUntilUnregistered = true});
    m_onBeforeSceneLoadedCallback();
    LoadScene();
    // With the scene on its way the limit has no more to decide, and a countdown still running
    // must not raise OnMaxLoadingTimeExceeded later.
    m_maxLoadTimeReachedCoroutine.Stop();
    if (IsLoadedSceneReady()) {
        CheckLoadingCompleted();
    } else if (!m_hasLoaded) {
        LogLoading("Waiting for loaded scene to get ready");
        // Complete asks again after each unregistering, but a canvas that arrives last would go
        // unnoticed without this.
        CoreEvents::OnGameplayCanvasSet += {this, &LoadingManager::CheckLoadingCompleted};
    }
}

void LoadingManager::LoadScene()
{
    const std::string scene = QXConfig::Loading().SceneToLoad();
    if (!scene.empty()) {
        CoroutineHelper::Run(WaitForScene(scene));
        return;
    }
    Debugger::Error("LOADING :: the configuration names no scene to load");
    // Without this the entry made in CheckShowLoadedScene would keep the loading from ever ending.
    Unregister(SCENE_LOAD_REGISTER_ID);
}

// The name is taken by value, because the string in LoadScene is gone once this routine first
// waits.
Routine LoadingManager::WaitForScene(std::string scene)
{
    LogLoading("Loading scene: ", scene);
    const Keep<const Scenes::Loading> loading = Scenes::Load(scene);
    while (!loading->isDone)
        co_await NextFrame();
    co_await RealSeconds(0.1);
    Unregister(SCENE_LOAD_REGISTER_ID);
}

bool LoadingManager::IsLoadedSceneReady() const
{
    if (QXConfig::Loading().m_waitForGameplayCanvas && !Riredara::Core->ui->GetGameplayCanvas())
        return false;
    // True only between the start of the scene's load and the end of loading. Entries without
    // showLoadingUntilUnregistered don't count here, even if the time limit left them unfinished.
    return m_hasShownLoadedScene && !m_hasLoaded && std::ranges::none_of(m_loadingDependencies, [](const auto& entry) {
               return entry.second.showLoadingUntilUnregistered && !entry.second.completed;
           });
}

void LoadingManager::CheckLoadingCompleted()
{
    // The canvas and several unregisterings may all ask while the bar still fills; one routine is
    // enough.
    if (IsLoadedSceneReady() && !m_completion.IsRunning())
        m_completion = CoroutineHelper::Run(FillUpAndComplete());
}

// What opens with the game must not open over the loading screen.
Routine LoadingManager::FillUpAndComplete()
{
    while (m_loadingScreen && m_loadingScreen->IsActive() && !m_loadingScreen->FillUp())
        co_await NextFrame();
    // Asked again, as an entry may have been registered while the bar was filling. Its own
    // unregistering then starts this routine anew.
    if (IsLoadedSceneReady())
        CompleteLoading();
}

void LoadingManager::CompleteLoading()
{
    LogLoading("Loading is completed");
    CoreEvents::OnGameplayCanvasSet -= {this, &LoadingManager::CheckLoadingCompleted};
    // Set before the event, so that a listener finds loading over, and nothing it does can
    // complete it a second time.
    m_hasLoaded = true;
    OnLoadingCompleted.Raise();
}
