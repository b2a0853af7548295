#pragma once

#include "boot/AudioSoundList.h"
#include "engine/core/Callback.h"

#include <cstdint>

class AudioChannel;
class AudioSource;

struct PlayOptions {
    std::uint64_t delay = 0; // samples, of which 44,100 make a second
    bool force = true; // even if the channel plays something
    bool looping = false;
    Callback<> callback = {}; // once the clip's length has passed
    int channel = 2;
    float pitch = 1;
};

// Plays the sounds and the music of the game, on channels that are numbered like the groups of the mixer:
//
//     Riredara::Audio->PlaySFX(Sounds().motorSound, {.looping = true});
//
// This class is what a program without sound has. The audio manager derives from it.
class AudioAccess {
public:
    enum Channel {
        CHANNEL_ONESHOT = -1, // none: the clip is played once, by itself
        CHANNEL_MASTER,
        CHANNEL_MUSIC,
        CHANNEL_SFX,
        CHANNEL_PROJECT_1,
        CHANNEL_PROJECT_2,
        CHANNEL_PROJECT_3,
        CHANNEL_PROJECT_4,
        CHANNEL_PROJECT_5,
        CHANNEL_PROJECT_6,
        CHANNEL_PROJECT_7,
        CHANNEL_PROJECT_8,
        CHANNEL_PROJECT_9,
    };

    virtual ~AudioAccess() = default;

    // What the channel played before ends.
    virtual void PlaySFX(const AudioClipReference& /*sound*/, const PlayOptions& = {}) { }
    void PlayMusic(const AudioClipReference& sound, const PlayOptions& options = {}) { PlaySFX(sound, options); }
    // The same, but from where the channel was in its last clip.
    virtual void PlaySFXFromLastPlaybackTime(const AudioClipReference& /*sound*/, const PlayOptions& = {}) { }
    // Over whatever the channel plays.
    virtual void PlayOneShotSFX(const AudioClipReference& /*sound*/, float /*volume*/ = 1,
                                int /*channel*/ = CHANNEL_SFX, float /*pitch*/ = 1)
    {
    }
    // Over everything, on no channel.
    virtual void PlayClipAtPoint(const AudioClipReference& /*sound*/) { }

    // Ends the channel's clip, whose ever it is; what is played over it goes on.
    virtual void Stop(int /*channel*/) { }
    // Only if it is this one: who ends his own sound doesn't cut short what somebody else began meanwhile.
    virtual void StopSFX(const AudioClipReference& /*sound*/, int /*channel*/ = CHANNEL_SFX) { }
    // With a time in seconds they fade.
    virtual void PauseChannel(int /*channel*/, float /*seconds*/ = 0) { }
    virtual void UnpauseChannel(int /*channel*/, float /*seconds*/ = 0) { }
    virtual void SetLooping(int /*channel*/, bool /*looping*/) { }

    void SetChannelVolume(int channel, float volume) { SetChannelVolumeInTime(channel, volume, 0); }
    virtual void SetChannelVolumeInTime(int /*channel*/, float /*volume*/, float /*seconds*/) { }
    virtual AudioChannel* GetChannel(int /*channel*/) const { return nullptr; }
    virtual AudioSource* GetAudioSourceForChannel(int /*channel*/) const { return nullptr; }
    virtual float GetPlaybackTime(int /*channel*/) const { return 0; } // seconds
    virtual float GetTrackLength(const AudioClipReference& /*sound*/) const { return 0; }

    // By the player and by the publisher.
    virtual bool SFXEnabled() const { return false; }
    virtual void SetSFXEnabled(bool) { }
    virtual bool MusicEnabled() const { return false; }
    virtual void SetMusicEnabled(bool) { }
};
