/*
 * Plays the shared button sound when a control is selected, as long as this component is enabled,
 * effects are on and the control doesn't carry the excluding tag.
 */
#include "toolkit/sound/AudioAutoButton.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Pointers.h"

void AudioAutoButton::OnEnabled()
{
    Pointers::OnSelected += {this, &AudioAutoButton::OnSelected};
}

void AudioAutoButton::OnDisabled()
{
    Pointers::OnSelected -= {this, &AudioAutoButton::OnSelected};
}

void AudioAutoButton::OnSelected(SceneObject& control)
{
    if (Riredara::Audio && Riredara::Audio->SFXEnabled() && control.Tag() != DONT_TRIGGER_AUTO_SOUND_TAG)
        Riredara::Audio->PlayOneShotSFX(Sounds().AutoButton);
}
