/*
 * Makes a hint hide itself whenever a minigame finishes.
 */
#include "screens/HudHint.h"

#include "game/vocabulary/GameplayEvents.h"

void HudHint::OnCreated()
{
    Presence::OnCreated();
    GameplayEvents::MiniGameFinished += {this, &HudHint::HideAfterClass};
}
