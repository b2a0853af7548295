#pragma once

#include <AL/alc.h>

#include <future>

// The loudspeakers, for as long as this lives; they are silent while the player is away.
//
// They are opened beside the game, which never waits for a sound service, and anew when that was restarted or begins
// later. Without them clips are played in silence and last exactly as long as they would be heard: nothing in the game
// needs to know.
class AudioDevice {
public:
    AudioDevice();
    ~AudioDevice();
    AudioDevice(const AudioDevice&) = delete;
    AudioDevice& operator=(const AudioDevice&) = delete;

    void Step(); // before each frame

private:
    void OnFocus(bool here);

    std::future<ALCdevice*> m_opening;
    double m_nextLook = 0; // whether they are still there
    double m_pause = 1; // seconds between two looks
};
