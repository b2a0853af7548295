#pragma once

// A service that the start-up, the pauses and the end of the program take along without knowing what it does.
class IQXAdditionalSystem {
public:
    virtual ~IQXAdditionalSystem() = default;

    virtual void OnBeforeLoading() { } // the loading screen is about to show
    virtual void OnAfterLoading() { } // the game's scene is about to load
    virtual void OnApplicationPause(bool /*isPaused*/) { }
    virtual void OnApplicationQuit() { }
};
