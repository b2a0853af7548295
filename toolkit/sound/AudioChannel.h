#pragma once

#include "boot/AudioSoundList.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Callback.h"

#include <cstdint>

// Plays one clip at a time through a group of the mixer, and one-shots over it. It outlives the scene, so that a sound
// that a button starts is heard to its end in the next one.
class AudioChannel : public Component {
public:
    void Init(const Resource<AudioMixer>& mixer, const std::string& mixerGroup);

    // The callback comes once the clip's length has passed in the game, whatever happens to the clip meanwhile; if
    // another one has been played since, the callback of that one comes instead.
    void Play(const AudioClipReference& clip, std::uint64_t delay, bool force, bool looping, Callback<> callback,
              float pitch);
    void PlayOneShot(const AudioClipReference& clip, float volume, float pitch);
    void Stop() { m_audioSource->Stop(); }
    void SetLooping(bool looping) { m_audioSource->SetLooping(looping); }

    // With a time in seconds it fades out before it pauses, and in afterwards.
    void Pause(float time);
    void Unpause(float time);
    bool GetChannelPaused() const { return m_channelPaused; }

    // Of the clips that are played next.
    float GetVolume() const { return m_baseVolume; }
    void SetVolume(float volume) { m_baseVolume = volume; }
    // Of what is heard now.
    void SetSourceVolume(float volume, float time);

    AudioSource* GetAudioSource() const { return m_audioSource.Get(); }
    const std::string& GetAudioMixerGroup() const { return m_audioSource->OutputGroup(); }

private:
    Routine WaitForEnd(float length);
    Routine FadeSource(float target, float time);
    Routine FadeOut(float time);

    float m_baseVolume = 1;
    Ref<AudioSource> m_audioSource;
    Callback<> m_callback;
    bool m_channelPaused = false;
    RoutineHandle m_fade; // of a pause, or back from one

    BOOST_DESCRIBE_CLASS(AudioChannel, (Component), (), (), ())
};
