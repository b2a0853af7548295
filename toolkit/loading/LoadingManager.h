#pragma once

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/scene/Routine.h"

#include <cstdint>
#include <map>
#include <string>

class LoadingScreen;

// Something that the player waits for while the game loads.
struct LoadingDependency {
    float weight = 1; // its share of the progress
    bool waitUntilUnregistered = false; // the game's scene can't come before, however long it takes
    bool showLoadingUntilUnregistered = false; // the scene may come, but the loading screen stays over it

    float progress = 0;
    bool completed = false;
};

// Shows the loading screen from the end of the start-up until the game's scene can be played. Whoever needs time
// registers; the scene is loaded when all of them are done, or when the player has waited long enough.
//
//     Riredara::Loading->Register("Questions", {.weight = 2});
//     Riredara::Loading->Unregister("Questions");
//
// These two may be called from any thread, all else belongs to the main one.
class LoadingManager {
public:
    static constexpr const char* SCENE_LOAD_REGISTER_ID = "SceneLoadingAsync";
    static constexpr float MAX_LOAD_TIME_SUBSEQUENT_BOOT_SECONDS = 1;
    static constexpr float LOADING_INVOKE_DELAY = 1; // if the configuration does without loading

    static inline Event<> OnLoadingStarted;
    static inline Event<> OnLoadingCompleted;
    static inline Event<> OnMaxLoadingTimeExceeded;
    static inline Event<float> OnProgressUpdated; // 0 to 1

    // The callback finishes the start-up, just before the game's scene is loaded.
    explicit LoadingManager(Callback<> onBeforeSceneLoadedCallback);
    ~LoadingManager();
    LoadingManager(const LoadingManager&) = delete;
    LoadingManager& operator=(const LoadingManager&) = delete;

    // The first start on a device may take longer than the later ones.
    void Initialise();

    void Register(std::string key, LoadingDependency dependency);
    void Unregister(std::string key);
    void SetProgress(const std::string& key, float progress);

    bool IsLoaded() const { return m_hasLoaded; }
    float Progress() const { return m_loadingProgress; }
    std::int64_t LoadingStartTimestamp() const { return m_loadingStartTimestamp; } // by the steady clock; -1 before

private:
    void Add(const std::string& key, LoadingDependency dependency);
    void Complete(const std::string& key);
    void UpdateProgress();

    void ShowSplash();
    void ShowLoadingScreen();
    Routine StartWithoutScreen();
    Routine DoWithoutLoading();
    Routine CountDown(float remaining);
    void ReachTimeLimit();

    bool ShouldShowLoadedScene() const;
    void CheckShowLoadedScene();
    void LoadScene();
    Routine WaitForScene(std::string scene);
    bool IsLoadedSceneReady() const;
    void CheckLoadingCompleted();
    Routine FillUpAndComplete();
    void CompleteLoading();

    Callback<> m_onBeforeSceneLoadedCallback;
    std::map<std::string, LoadingDependency> m_loadingDependencies;
    bool m_hasLoadingStarted = false;
    bool m_maxLoadTimeReached = false;
    bool m_hasShownLoadedScene = false;
    bool m_hasLoaded = false;
    float m_loadingProgress = 0;
    Ref<LoadingScreen> m_loadingScreen;
    RoutineHandle m_maxLoadTimeReachedCoroutine, m_completion;
    std::int64_t m_loadingStartTimestamp = -1;
};
