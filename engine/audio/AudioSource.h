#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/content/Resource.h"
#include "engine/scene/Component.h"

#include <glm/vec3.hpp>

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// Plays one clip at a time, and any number of one-shots over it; volume, pitch and pause apply to them all. Stop ends
// the clip alone; another clip lets it sound to its end, unless it is one without.
//
// Where a sound stands follows from the clock of the frame, not from the hardware, so a run without loudspeakers takes
// the same course as one with them. All sounds end when the source is switched off or destroyed.
class AudioSource : public Component {
public:
    AudioSource();
    ~AudioSource() override;

    // Everything is heard through this group of the mixer; without one, at its own volume.
    void SetOutput(Resource<AudioMixer> mixer, std::string group);
    const std::string& OutputGroup() const { return m_group; }

    const AudioClip* Clip() const { return m_clip.Get(); }
    void SetClip(Resource<AudioClip> clip) { m_clip = std::move(clip); }

    // Plays the clip from its start, with a volume of its own; 44,100 samples of delay make a second.
    void Play() { PlayDelayed(0); }
    void PlayDelayed(std::uint64_t samples, float volume = 1);
    void PlayOneShot(Keep<const AudioClip> clip, float volume = 1);
    void Stop();
    void Pause();
    void Unpause();

    // Plays it once, in the world and outside all groups; it is heard from where the AudioListener is.
    static void PlayAtPoint(Keep<const AudioClip> clip, const glm::vec3& point, float volume = 1);

    // Whether the clip plays, or waits for its delayed start; false while it is paused. One-shots don't count.
    bool IsPlaying() const;

    // Seconds into the clip; 0 when it neither plays nor pauses, and then there is nothing to set.
    float Position() const;
    void SetPosition(float seconds);

    float Volume() const { return m_volume; }
    void SetVolume(float volume) { m_volume = volume; }
    void SetPitch(float pitch);
    void SetLooping(bool looping);

    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override;
    void OnFieldsChanged() override;

private:
    struct Voice;

    void Start(Voice* started);
    void Sound(Voice& voice) const;
    void Silence(Voice& voice);
    Voice* Main() const;

    Resource<AudioClip> m_clip;
    Resource<AudioMixer> m_mixer;
    std::string m_group;
    float m_volume = 1;
    float m_pitch = 1;
    bool m_looping = false;
    bool m_playsAtOnce = false; // whenever it is switched on

    std::size_t m_groupIndex = 0;
    bool m_atPoint = false; // made by PlayAtPoint, and gone when its sound has ended
    std::vector<std::unique_ptr<Voice>> m_voices;
    std::vector<std::unique_ptr<Voice>> m_fading; // nobody's any more

    BOOST_DESCRIBE_CLASS(AudioSource, (Component), (Play, Stop, Pause, Unpause), (),
                         (m_clip, m_mixer, m_group, m_volume, m_pitch, m_looping, m_playsAtOnce))
};
