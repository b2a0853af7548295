/*
 * Creates the scene object that carries the boot manager and starts the boot on it; a second
 * registration of a single-instance kind is only logged as an error.
 */
#include "boot/TovaloSDK.h"

#include "boot/TovaloBootManager.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"

#include <string>

void TovaloSDK::Tovalo::RefuseSecond(const char* kind)
{
    Log::Error("Attempting to register more than one " + std::string(kind)
               + ". This is not allowed. Check Tovalo configuration.");
}

void TovaloSDK::Tovalo::Initialise(OutsideServices outside)
{
    SceneObject* const object = SceneObject::Create("TovaloBootManager");
    // This comes before Init because Init ends by loading a scene, and the boot manager has to
    // outlive that.
    object->SurviveSceneLoads();
    object->Add<TovaloBootManager>()->Init(std::move(outside));
}
