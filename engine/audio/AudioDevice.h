#pragma once

// The loudspeakers, for as long as this lives; they are silent while the player is away. If the sound service was
// restarted, they are opened anew when the player comes back.
//
// Without it, or without sound hardware, clips are played in silence and last exactly as long as they would be heard:
// nothing in the game needs to know.
class AudioDevice {
public:
    AudioDevice();
    ~AudioDevice();
    AudioDevice(const AudioDevice&) = delete;
    AudioDevice& operator=(const AudioDevice&) = delete;

private:
    void OnFocus(bool here);
};
