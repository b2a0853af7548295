#include "toolkit/sound/PlayOneShotAudio.h"

#include "boot/Debugger.h"
#include "boot/Riredara.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "toolkit/Tovalo.h"

#include <cmath>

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

// The turn is that of all together, and is kept for a moment: of a crowd's steps one is heard, not thirty.
void PlayOneShotAudio::PlayInTurn()
{
    constexpr double Moment = 0.08; // seconds
    static std::size_t s_turn = 0;
    static double s_since = 0;
    Debugger::Assert(!m_audioArray.empty(), "audio array is null");
    if (!Riredara::Audio || !IsActive() || m_audioArray.empty())
        return;
    if (const double now = Time::RealSinceStart(); std::abs(now - s_since) > Moment) {
        s_since = now;
        ++s_turn;
    }
    Riredara::Audio->PlayOneShotSFX(m_audioArray[s_turn % m_audioArray.size()]);
}
