#pragma once

#include "engine/core/Callback.h"

#include <cstdint>
#include <string_view>

// Plays the sounds and the music of the game, by the names of its sound list, on channels that are numbered like the
// groups of the mixer.
//
// This class is what a program without sound has. The audio manager derives from it.
class AudioAccess {
public:
    virtual ~AudioAccess() = default;

    struct How {
        std::uint64_t delay = 0; // samples
        bool force = false; // even if the channel plays something
        bool looping = false;
        Callback<> callback = {}; // at the end
        int channel = 0;
        float pitch = 1;
    };
    virtual void PlaySFX(std::string_view /*sound*/, const How&) { }
    virtual void PlayMusic(std::string_view /*sound*/, const How&) { }
    virtual void PlayOneShotSFX(std::string_view /*sound*/, float /*volume*/ = 1, int /*channel*/ = 0,
                                float /*pitch*/ = 1)
    {
    }
    virtual void Stop(int /*channel*/) { }
    virtual void SetChannelVolumeInTime(int /*channel*/, float /*volume*/, float /*seconds*/) { }

    virtual bool SFXEnabled() const { return false; }
    virtual void SetSFXEnabled(bool) { }
    virtual bool MusicEnabled() const { return false; }
    virtual void SetMusicEnabled(bool) { }
};
