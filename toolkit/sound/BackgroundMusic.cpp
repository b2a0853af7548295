#include "toolkit/sound/BackgroundMusic.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/scene/SceneObject.h"
#include "toolkit/sound/AudioChannel.h"

namespace {

AudioChannel* Channel()
{
    return Riredara::Audio ? Riredara::Audio->GetChannel(AudioAccess::CHANNEL_MUSIC) : nullptr;
}

} // namespace

void BackgroundMusic::OnEnabled()
{
    AudioChannel* const channel = Channel();
    if (channel && channel->GetChannelPaused() && channel->GetAudioSource()->Clip() == m_music.audioClip.Get())
        channel->Unpause(m_secondsToFade);
    else if (channel)
        channel->Play(m_music, 0, true, true, {}, 1);
}

void BackgroundMusic::OnDisabled()
{
    if (AudioChannel* const channel = Channel())
        channel->Pause(m_secondsToFade);
}
