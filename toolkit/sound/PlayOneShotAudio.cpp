#include "toolkit/sound/PlayOneShotAudio.h"

#include "boot/Debugger.h"
#include "boot/Riredara.h"
#include "engine/scene/SceneObject.h"
#include "toolkit/Tovalo.h"

// Where a template is only looked at, there is nobody to play it.

void PlayOneShotAudio::Play()
{
    Debugger::Assert(m_audio.audioClip.Get(), "audio clip is null");
    if (Riredara::Audio && IsEnabled())
        Riredara::Audio->PlayOneShotSFX(m_audio);
}

void PlayOneShotAudio::PlayRandom()
{
    Debugger::Assert(!m_audioArray.empty(), "audio array is null");
    if (Riredara::Audio && IsEnabled())
        Tovalo::PlayRandomOneShotSFX(m_audioArray);
}
