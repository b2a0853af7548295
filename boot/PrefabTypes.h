#pragma once

#include <string_view>

class Template;

// Which of them are packed together for a download, if a game is delivered in parts.
struct PrefabGroups {
    static constexpr const char* CORE_POPUPS = "CorePopups";
    static constexpr const char* FULLSCREEN_AD_POPUPS = "FullScreenAdPopups";
    static constexpr const char* PERSISTENT_OBJECTS = "PersistentObjects";
    static constexpr const char* BOOT_OBJECTS = "BootObjects";
    static constexpr const char* FREQUENT_CORE_POPUPS = "FrequentCorePopups";
    static constexpr const char* SHOWN_ONCE_POPUPS = "ShownOncePopups";
};

// A template that the SDK layer loads when it needs it and lets go of when its last instance is gone.
class AddressablePrefab {
public:
    // The path as the makers of the content know it; the file stands at the same place below resources/.
    constexpr AddressablePrefab(std::string_view assetPath, std::string_view groupName)
        : m_assetPath(assetPath)
        , m_groupName(groupName)
    {
    }

    std::string_view AssetPath() const { return m_assetPath; }
    std::string_view GroupName() const { return m_groupName; }

    // Counts the load. Null, and an error in the log, if there is no such template.
    const Template* LoadPrefab();
    void Unload();
    int InstanceCount() const { return m_instanceCount; }

private:
    std::string_view m_assetPath;
    std::string_view m_groupName;
    const Template* m_loaded = nullptr;
    int m_instanceCount = 0;
    bool m_hasBeenLoaded = false;
};

// All that there are.
struct PrefabTypes {
    // clang-format off
    static inline AddressablePrefab RewardAdBlocker{"Assets/Tovalo/Prefabs/Ads/RewardAdBlocker.prefab", PrefabGroups::FULLSCREEN_AD_POPUPS};
    static inline AddressablePrefab ClearAdsPopup{"Assets/Tovalo/Prefabs/Ads/ClearAdsPopup.prefab", PrefabGroups::FULLSCREEN_AD_POPUPS};
    static inline AddressablePrefab FullscreenAdBreak{"Assets/Tovalo/Prefabs/Ads/AdBreakFullScreenPopup.prefab", PrefabGroups::FULLSCREEN_AD_POPUPS};
    static inline AddressablePrefab BannerAdBreak{"Assets/Tovalo/Prefabs/Ads/AdBreakBannerPopup.prefab", PrefabGroups::FULLSCREEN_AD_POPUPS};
    static inline AddressablePrefab NativeView{"Assets/Tovalo/Prefabs/Ads/NativeView.prefab", PrefabGroups::FULLSCREEN_AD_POPUPS};
    static inline AddressablePrefab BannerBackground{"Assets/Tovalo/Prefabs/Ads/BannerBackground.prefab", PrefabGroups::PERSISTENT_OBJECTS};
    static inline AddressablePrefab CoreCanvas{"Assets/Tovalo/Prefabs/Core/TovaloCanvas.prefab", PrefabGroups::PERSISTENT_OBJECTS};
    static inline AddressablePrefab ForceConnectionPopup{"Assets/Tovalo/Prefabs/Core/ForceConnectionPopup.prefab", PrefabGroups::FREQUENT_CORE_POPUPS};
    static inline AddressablePrefab ForceUpgradePopup{"Assets/Tovalo/Prefabs/Core/ForceUpgradePopup.prefab", PrefabGroups::CORE_POPUPS};
    static inline AddressablePrefab InfoPopup{"Assets/Tovalo/Prefabs/Core/InfoPopup.prefab", PrefabGroups::FREQUENT_CORE_POPUPS};
    static inline AddressablePrefab SocialFollowPopup{"Assets/Tovalo/Prefabs/Core/FollowUs/FollowUs-Popup.prefab", PrefabGroups::SHOWN_ONCE_POPUPS};
    static inline AddressablePrefab LoadingScreen{"Assets/Tovalo/Prefabs/Loading/QXLoadingScreen.prefab", PrefabGroups::BOOT_OBJECTS};
    static inline AddressablePrefab SplashScreen{"Assets/Tovalo/Prefabs/Loading/SplashScreen.prefab", PrefabGroups::BOOT_OBJECTS};
    static inline AddressablePrefab TermsOfUsePopup{"Assets/Tovalo/Prefabs/Core/TermsOfUsePopup.prefab", PrefabGroups::BOOT_OBJECTS};
    static inline AddressablePrefab SpecialOfferPopup{"Assets/Tovalo/Prefabs/SpecialOfferPopup.prefab", PrefabGroups::CORE_POPUPS};
    // clang-format on
};
