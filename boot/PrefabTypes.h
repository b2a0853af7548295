#pragma once

#include <string_view>

class Template;

// A template that the SDK layer loads when it needs it and lets go of when its last instance is gone.
class AddressablePrefab {
public:
    // The path as the makers of the content know it; the file stands at the same place below resources/.
    constexpr explicit AddressablePrefab(std::string_view assetPath)
        : m_assetPath(assetPath)
    {
    }

    std::string_view AssetPath() const { return m_assetPath; }

    // Counts the load. Null, and an error in the log, if there is no such template.
    const Template* LoadPrefab();
    void Unload();
    int InstanceCount() const { return m_instanceCount; }

private:
    std::string_view m_assetPath;
    const Template* m_loaded = nullptr;
    int m_instanceCount = 0;
};

// All that there are.
struct PrefabTypes {
    static inline AddressablePrefab RewardAdBlocker{"Assets/Tovalo/Prefabs/Ads/RewardAdBlocker.prefab"};
    static inline AddressablePrefab ClearAdsPopup{"Assets/Tovalo/Prefabs/Ads/ClearAdsPopup.prefab"};
    static inline AddressablePrefab FullscreenAdBreak{"Assets/Tovalo/Prefabs/Ads/AdBreakFullScreenPopup.prefab"};
    static inline AddressablePrefab BannerAdBreak{"Assets/Tovalo/Prefabs/Ads/AdBreakBannerPopup.prefab"};
    static inline AddressablePrefab NativeView{"Assets/Tovalo/Prefabs/Ads/NativeView.prefab"};
    static inline AddressablePrefab BannerBackground{"Assets/Tovalo/Prefabs/Ads/BannerBackground.prefab"};
    static inline AddressablePrefab CoreCanvas{"Assets/Tovalo/Prefabs/Core/TovaloCanvas.prefab"};
    static inline AddressablePrefab ForceConnectionPopup{"Assets/Tovalo/Prefabs/Core/ForceConnectionPopup.prefab"};
    static inline AddressablePrefab ForceUpgradePopup{"Assets/Tovalo/Prefabs/Core/ForceUpgradePopup.prefab"};
    static inline AddressablePrefab InfoPopup{"Assets/Tovalo/Prefabs/Core/InfoPopup.prefab"};
    static inline AddressablePrefab SocialFollowPopup{"Assets/Tovalo/Prefabs/Core/FollowUs/FollowUs-Popup.prefab"};
    static inline AddressablePrefab LoadingScreen{"Assets/Tovalo/Prefabs/Loading/QXLoadingScreen.prefab"};
    static inline AddressablePrefab SplashScreen{"Assets/Tovalo/Prefabs/Loading/SplashScreen.prefab"};
    static inline AddressablePrefab TermsOfUsePopup{"Assets/Tovalo/Prefabs/Core/TermsOfUsePopup.prefab"};
    static inline AddressablePrefab SpecialOfferPopup{"Assets/Tovalo/Prefabs/SpecialOfferPopup.prefab"};
};
