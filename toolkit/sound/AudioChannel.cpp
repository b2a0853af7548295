/*
 * Drives one audio source, which Init has to add before anything else is called, for the other
 * methods use it unchecked. Play puts a clip on the source and starts a wait that ends in the
 * callback, while one-shots go past both. Fades run as routines over several frames and change the
 * source's volume, but not the base volume that Play and Unpause go back to.
 */
#include "toolkit/sound/AudioChannel.h"

#include "boot/Debugger.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

#include <cmath>
#include <utility>

void AudioChannel::Init(const Resource<AudioMixer>& mixer, const std::string& mixerGroup)
{
    m_audioSource = Owner()->Add<AudioSource>();
    m_audioSource->SetOutput(mixer, mixerGroup);
}

void AudioChannel::Play(const AudioClipReference& clip, std::uint64_t delay, bool force, bool looping,
                        Callback<> callback, float pitch)
{
    const AudioClip* const played = clip.audioClip.Get();
    Debugger::Assert(played, "Trying to play audio clip which is null");
    // Without force a busy channel drops the request whole: the clip that plays keeps its
    // callback, and the new one is never stored.
    if (!played || (m_audioSource->IsPlaying() && !force))
        return;
    m_fade.Stop(); // it was for the clip before
    m_callback = std::move(callback);
    m_audioSource->SetClip(clip.audioClip);
    m_audioSource->SetPitch(pitch);
    m_audioSource->SetVolume(m_baseVolume);
    StartRoutine(WaitForEnd(played->Length()));
    m_audioSource->PlayDelayed(delay, clip.volume); // not the source's, or a quiet clip would hush the one-shots
    m_audioSource->SetLooping(looping); // now, for it isn't meant for the clip before
}

Routine AudioChannel::WaitForEnd(float length)
{
    co_await Seconds(length);
    const Callback<> callback = m_callback; // it may play the next clip, with a callback of its own
    callback();
}

void AudioChannel::PlayOneShot(const AudioClipReference& clip, float volume, float pitch)
{
    if (const AudioClip* const played = clip.audioClip.Get()) {
        m_audioSource->PlayOneShot(played, clip.volume * volume);
        m_audioSource->SetPitch(pitch);
    }
}

void AudioChannel::Pause(float time)
{
    m_channelPaused = true;
    m_fade.Stop();
    // An inactive channel pauses at once, whatever the time.
    if (time > 0 && IsActive())
        m_fade = StartRoutine(FadeOut(time));
    else
        m_audioSource->Pause();
}

void AudioChannel::Unpause(float time)
{
    m_channelPaused = false;
    m_fade.Stop();
    m_audioSource->Unpause();
    // The fade starts from the present volume, so a pause that was interrupted halfway rises from
    // there without a jump.
    if (time > 0)
        m_fade = StartRoutine(FadeSource(m_baseVolume, time));
    else if (m_audioSource->Volume() == 0) // it was faded out
        m_audioSource->SetVolume(m_baseVolume);
}

void AudioChannel::SetSourceVolume(float volume, float time)
{
    if (time > 0)
        StartRoutine(FadeSource(volume, time));
    else
        m_audioSource->SetVolume(volume);
}

Routine AudioChannel::FadeSource(float target, float time)
{
    const float start = m_audioSource->Volume();
    // From 1 to 0 in one second, with frames of 0.25 seconds, this sets 0.75, 0.5 and 0.25; the
    // line after the loop then sets exactly 0, however the frames fall.
    for (float passed = Time::Delta(); passed < time; passed += Time::Delta()) {
        m_audioSource->SetVolume(std::lerp(start, target, passed / time));
        co_await NextFrame();
    }
    m_audioSource->SetVolume(target);
}

Routine AudioChannel::FadeOut(float time)
{
    co_await FadeSource(0, time);
    m_audioSource->Pause();
}
