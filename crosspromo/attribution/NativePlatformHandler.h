#pragma once

#include "crosspromo/XPromoLog.h"
#include "engine/core/Event.h"

#include <memory>
#include <string>

// The store of the player's device, and the small banner for another game that some devices can show.
class INativePlatformHandler {
public:
    static std::unique_ptr<INativePlatformHandler> Create(); // the one for this device

    virtual ~INativePlatformHandler() = default;

    Event<> OnStoreOverlayDismissed; // where the store opens over the game, and the player has closed it

    virtual bool SupportsNativeStore() const = 0;
    // Nobody may have asked for it: see EndCardCreativeRenderer.
    virtual void ShowNativeStore(const std::string& appId, bool isAutoClick) = 0;

    virtual void ShowSmartAppBanner(const std::string& appId) = 0;
    virtual void DismissSmartAppBanner() = 0;
};

class AndroidPlatformHandler : public INativePlatformHandler {
public:
    bool SupportsNativeStore() const override { return true; }
    void ShowNativeStore(const std::string& appId, bool isAutoClick) override;
    void ShowSmartAppBanner(const std::string&) override
    {
        LogXPromo("[AndroidPlatformHandler] Smart App Banner not supported on Android");
    }
    void DismissSmartAppBanner() override
    {
        LogXPromo("[AndroidPlatformHandler] Smart App Banner dismiss not supported on Android");
    }
};

// A device without a store has the store's web page, and a notice says what a phone would do. No browser opens that
// nobody has asked for.
class DefaultNativePlatformHandler : public INativePlatformHandler {
public:
    bool SupportsNativeStore() const override { return false; }
    void ShowNativeStore(const std::string& appId, bool isAutoClick) override;
    void ShowSmartAppBanner(const std::string&) override
    {
        LogXPromo("[DefaultPlatformHandler] Smart App Banner not supported on default platform");
    }
    void DismissSmartAppBanner() override
    {
        LogXPromo("[DefaultPlatformHandler] Smart App Banner dismiss not supported on default platform");
    }
};
