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

void PlayOneShotAudio::PlayInTurn()
{
    static std::size_t s_turn = 0; // of all together, or a crowd would begin with the same
    Debugger::Assert(!m_audioArray.empty(), "audio array is null");
    if (Riredara::Audio && IsActive() && !m_audioArray.empty())
        Riredara::Audio->PlayOneShotSFX(m_audioArray[++s_turn % m_audioArray.size()]);
}
