/*
 * Ties Hide to MiniGameFinished, whichever kind of class it names.
 */
#include "minigames/hud/HudHint.h"

#include "game/vocabulary/GameplayEvents.h"

void HudHint::OnCreated()
{
    GameplayEvents::MiniGameFinished += {this, &HudHint::HideAfterClass};
}
