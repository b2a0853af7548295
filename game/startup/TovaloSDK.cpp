/*
 * Creates the boot manager and runs its Init, and logs refused registrations.
 */
#include "game/startup/TovaloSDK.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "game/startup/TovaloBootManager.h"

#include <string>

void TovaloSDK::RefuseSecond(const char* kind)
{
    Log::Error("Attempting to register more than one " + std::string(kind)
               + ". This is not allowed. Check Tovalo configuration.");
}

void TovaloSDK::Initialise(OutsideServices outside)
{
    SceneObject* const object = SceneObject::Create("TovaloBootManager");
    // The start-up goes on to load the game's scene, which the boot manager has to outlive.
    object->SurviveSceneLoads();
    object->Add<TovaloBootManager>()->Init(std::move(outside));
}
