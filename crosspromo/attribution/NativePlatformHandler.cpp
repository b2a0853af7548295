#include "crosspromo/attribution/NativePlatformHandler.h"

#include "engine/content/Template.h"
#include "engine/core/Log.h"
#include "engine/window/Device.h"
#include "engine/window/OpenUrl.h"

std::unique_ptr<INativePlatformHandler> INativePlatformHandler::Create()
{
    if (Device::Get().system.starts_with("Android"))
        return std::make_unique<AndroidPlatformHandler>();
    return std::make_unique<DefaultNativePlatformHandler>();
}

void AndroidPlatformHandler::ShowNativeStore(const std::string& appId, bool)
{
    LogXPromo("[AndroidPlatformHandler] Showing Play Store for app: " + appId);
    OpenUrl("market://details?id=" + appId);
    LogXPromo("[AndroidPlatformHandler] Opened Play Store");
}

void DefaultNativePlatformHandler::ShowNativeStore(const std::string& appId, bool isAutoClick)
{
    constexpr const char* WebStore = "https://store.lectova.example/apps/details?id=";
    constexpr double SecondsToRead = 4;
    static Ref<SceneObject> s_notice;
    LogXPromo("[DefaultPlatformHandler] Native store not supported, falling back to web");
    Log::Message("A phone would open its store now: " + appId);
    if (const Template* const look = Template::Load("Prefabs/Core/StoreNotice")) {
        if (s_notice)
            s_notice->Destroy(); // there is one at a time
        s_notice = look->Instantiate();
        s_notice->SurviveSceneLoads();
        s_notice->DestroyAfter(SecondsToRead);
    }
    if (!isAutoClick)
        OpenUrl(WebStore + appId);
}
