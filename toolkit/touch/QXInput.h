#pragma once

#include "boot/CoreServices.h"
#include "boot/Riredara.h"
#include "toolkit/touch/QXInputController.h"

// What the player's fingers do to the game: nothing during ads and pop-ups, nor before the services around the game are
// there. `Input::PointerPosition` tells where the first one is.
struct QXInput {
    static bool GetMouseButtonDown(int fingerIndex) { return Ask(&QXInputController::GetMouseButtonDown, fingerIndex); }
    static bool GetMouseButton(int fingerIndex) { return Ask(&QXInputController::GetMouseButton, fingerIndex); }
    static bool GetMouseButtonUp(int fingerIndex) { return Ask(&QXInputController::GetMouseButtonUp, fingerIndex); }

private:
    static bool Ask(bool (QXInputController::*question)(int) const, int fingerIndex)
    {
        const QXInputController* const controller = Riredara::Core ? Riredara::Core->input : nullptr;
        return controller && (controller->*question)(fingerIndex);
    }
};
