#pragma once

#include "ads/AdSystemBase.h"
#include "boot/PrefabTypes.h"
#include "engine/scene/Routine.h"

// Fills a part of the game's own screen with an ad. No provider has such ads yet, and no screen a place for them.
class AdSystemNative : public AdSystemBase {
public:
    AdSystemNative()
        : AdSystemBase(Native)
    {
    }
    ~AdSystemNative() override;

    void Initialise(const std::vector<AdsProviderBase*>& providers) override;
    void SetAdsEnabled(bool enabled) override;

    // What a screen puts where it has a place for such an ad. Null, and an error in the log, if there is none.
    static const Template* NativeView() { return PrefabTypes::NativeView.LoadPrefab(); }

    void EnableNativeAds(bool enabled);
    void DestroyNativeAd();
    // The callback comes once: when the ad has finished, could not be loaded, or may not be shown.
    void ShowNativeAd(const std::string& location, SceneObject& view, Callback<> onFinish);

private:
    void ForEachEvent(auto&& change);
    void LoadNative();
    void RestartReloadDelay();
    Routine ReloadNative();
    void CallCallback();

    using Text = const std::string&;
    void HandleLoadFailed(Text error);
    void HandleShowSucceeded() const;
    void HandleClicked() const;
    void HandleStarted() const;
    void HandleFinished(Text adUnit);

    bool m_initialised = false;
    bool m_nativeAdsEnabled = false;
    Callback<> m_adCallback;
    RoutineHandle m_reload;
};
