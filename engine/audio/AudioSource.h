#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/scene/Component.h"

#include <glm/vec3.hpp>

#include <cstdint>
#include <memory>
#include <vector>

// Plays one clip at a time, and any number of one-shots over it; volume, pitch, pause and stop apply to them all.
//
// Where a sound stands follows from the clock of the frame, not from the hardware, so a run without loudspeakers takes
// the same course as one with them. Sounds end when the source is switched off or destroyed.
class AudioSource : public Component {
public:
    AudioSource();
    ~AudioSource() override;

    // Everything is heard through this group; without one, at its own volume.
    void SetOutput(Keep<const AudioMixer> mixer, int group);

    const Keep<AudioClip>& Clip() const { return m_clip; }
    void SetClip(Keep<AudioClip> clip) { m_clip = std::move(clip); }

    // Plays the clip from its start, after a delay in samples of which 44,100 make a second.
    void Play(std::uint64_t delay = 0);
    void PlayOneShot(Keep<AudioClip> clip, float volume = 1);
    void Stop();
    void Pause();
    void Unpause();

    // Plays it once, in the world and outside all groups; it is heard from where the AudioListener is.
    static void PlayAtPoint(Keep<AudioClip> clip, const glm::vec3& point, float volume = 1);

    // Whether the clip plays, or waits for its delayed start; false while it is paused. One-shots don't count.
    bool IsPlaying() const;

    // Seconds into the clip; 0 when it neither plays nor pauses, and then there is nothing to set.
    float Position() const;
    void SetPosition(float seconds);

    float Volume() const { return m_volume; }
    void SetVolume(float volume) { m_volume = volume; }
    float Pitch() const { return m_pitch; }
    void SetPitch(float pitch);
    bool IsLooping() const { return m_looping; }
    void SetLooping(bool looping);

    void OnLateFrame() override;
    void OnDisabled() override { Stop(); }

private:
    struct Voice;

    void Start(Voice* started);
    void Sound(Voice& voice) const;
    Voice* Main() const;

    Keep<AudioClip> m_clip;
    Keep<const AudioMixer> m_mixer;
    int m_group = 0;
    float m_volume = 1;
    float m_pitch = 1;
    bool m_looping = false;
    bool m_atPoint = false; // made by PlayAtPoint, and gone when its sound has ended
    std::vector<std::unique_ptr<Voice>> m_voices;
};
