/*
 * Loops its clip on the music channel while enabled, and fades that channel into a pause when
 * disabled.
 */
#include "toolkit/sound/BackgroundMusic.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/scene/SceneObject.h"
#include "toolkit/sound/AudioChannel.h"

void BackgroundMusic::OnEnabled()
{
    if (!Riredara::Audio)
        return;
    const AudioChannel* const channel = Riredara::Audio->GetChannel(AudioAccess::CHANNEL_MUSIC);
    // Unpausing is right only if the channel still holds this very clip; otherwise the music of
    // another place would come back.
    if (channel && channel->GetChannelPaused() && channel->GetAudioSource()->Clip() == m_music.audioClip.Get())
        Riredara::Audio->UnpauseChannel(AudioAccess::CHANNEL_MUSIC, m_secondsToFade);
    else
        Riredara::Audio->PlayMusic(m_music, {.looping = true, .channel = AudioAccess::CHANNEL_MUSIC});
}

void BackgroundMusic::OnDisabled()
{
    if (Riredara::Audio)
        Riredara::Audio->PauseChannel(AudioAccess::CHANNEL_MUSIC, m_secondsToFade);
}
