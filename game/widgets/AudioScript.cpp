/*
 * Plays one of the shared Sounds() as a one-shot through Riredara::Audio. Three methods look at
 * some state first: the haptics setting, the effects setting and m_isMale.
 */
#include "game/widgets/AudioScript.h"

#include "boot/AudioAccess.h"
#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"

void AudioScript::PlayNeutralButtonSFX()
{
    Riredara::Audio->PlayOneShotSFX(Sounds().menuNeutral);
}

void AudioScript::PlayHapticSound()
{
    // The setting is read at the moment of the call, so a switch has to change it first for the
    // sound to tell the new state.
    Riredara::Audio->PlayOneShotSFX(Riredara::Haptics->GetEnabled() ? Sounds().hapticsOnButton
                                                                    : Sounds().hapticsOffButton);
}

void AudioScript::PlaySfxToggle()
{
    // Borrows the sound of vibrations switched on; with effects off nothing is requested.
    if (Riredara::Audio->SFXEnabled())
        Riredara::Audio->PlayOneShotSFX(Sounds().hapticsOnButton);
}

void AudioScript::AnimEvent_PlaySelectedTeacher()
{
    Riredara::Audio->PlayOneShotSFX(m_isMale ? Sounds().maleReaction : Sounds().femaleReaction);
}

void AudioScript::CorrectButtonSfx()
{
    Riredara::Audio->PlayOneShotSFX(Sounds().correctButton);
}

void AudioScript::WrongButtonSfx()
{
    Riredara::Audio->PlayOneShotSFX(Sounds().wrongButton);
}

void AudioScript::PlayEarnedSalarySfx()
{
    Riredara::Audio->PlayOneShotSFX(Sounds().salaryEarned, 1, AudioAccess::CHANNEL_PROJECT_2);
}
