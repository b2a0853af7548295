#include "engine/audio/AudioDevice.h"

#include "engine/audio/AudioHandle.h"
#include "engine/core/Log.h"
#include "engine/window/Focus.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/alc.h>
#include <AL/alext.h>

#include <chrono>
#include <future>
#include <thread>
#include <utility>

namespace {

// Null if there is none. A sound server that hangs says so after half a minute; nobody waits that long for a game.
ALCdevice* OpenInTime()
{
    std::packaged_task<ALCdevice*()> task([] { return alcOpenDevice(nullptr); });
    std::future<ALCdevice*> device = task.get_future();
    std::thread(std::move(task)).detach();
    return device.wait_for(std::chrono::seconds(3)) == std::future_status::ready ? device.get() : nullptr;
}

void Use(ALCdevice* device)
{
    ALCcontext* const context = device ? alcCreateContext(device, nullptr) : nullptr;
    if (!alcMakeContextCurrent(context) || !context)
        Log::Warning("no loudspeakers were found; the game plays without sound");
}

void Close()
{
    if (ALCcontext* const context = alcGetCurrentContext()) {
        ALCdevice* const device = alcGetContextsDevice(context);
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(context);
        alcCloseDevice(device);
    }
}

} // namespace

AudioDevice::AudioDevice()
{
    Use(OpenInTime());
    Focus::OnChanged += {this, &AudioDevice::OnFocus};
}

AudioDevice::~AudioDevice()
{
    Focus::OnChanged -= {this, &AudioDevice::OnFocus};
    Close();
}

void AudioDevice::OnFocus(bool here)
{
    ALCcontext* const context = alcGetCurrentContext();
    if (!context)
        return;
    ALCdevice* const device = alcGetContextsDevice(context);
    (here ? alcDeviceResumeSOFT : alcDevicePauseSOFT)(device);
    ALCint isConnected = ALC_TRUE;
    alcGetIntegerv(device, ALC_CONNECTED, 1, &isConnected);
    if (!here || isConnected)
        return;
    if (ALCdevice* const anew = OpenInTime()) { // the sound service was started again
        Close();
        AudioHandle::ForgetAll();
        Use(anew);
    }
}
