#include "boot/TovaloSDK.h"

#include "boot/TovaloBootManager.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace {

void RegisterOnly(auto& held, auto offered, const char* kind)
{
    if (held)
        Log::Error("Attempting to register more than one " + std::string(kind)
                   + ". This is not allowed. Check Tovalo configuration.");
    else
        held = std::move(offered);
}

} // namespace

void TovaloSDK::Tovalo::RegisterGameSettingsServer(Maker<FirebaseCoreSettingsManager> server)
{
    RegisterOnly(s_registered.gameSettingsServer, std::move(server), "game settings server");
}

void TovaloSDK::Tovalo::RegisterMarketServer(Maker<TilbaMarketManager> server)
{
    RegisterOnly(s_registered.marketServer, std::move(server), "market server");
}

void TovaloSDK::Tovalo::RegisterAnalyticsProvider(Maker<BaseProvider> provider)
{
    RegisterOnly(s_registered.analyticsProvider, std::move(provider), "analytics provider");
}

void TovaloSDK::Tovalo::Initialise(OutsideServices outside)
{
    SceneObject* const object = SceneObject::Create("TovaloBootManager");
    object->SurviveSceneLoads();
    object->Add<TovaloBootManager>()->Init(std::move(outside));
}
