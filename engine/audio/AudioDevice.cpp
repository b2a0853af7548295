#include "engine/audio/AudioDevice.h"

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

} // namespace

AudioDevice::AudioDevice()
{
    ALCdevice* const device = OpenInTime();
    ALCcontext* const context = device ? alcCreateContext(device, nullptr) : nullptr;
    if (!alcMakeContextCurrent(context) || !context)
        Log::Warning("no loudspeakers were found; the game plays without sound");
    Focus::OnChanged += {this, &AudioDevice::OnFocus};
}

AudioDevice::~AudioDevice()
{
    Focus::OnChanged -= {this, &AudioDevice::OnFocus};
    if (ALCcontext* const context = alcGetCurrentContext()) {
        ALCdevice* const device = alcGetContextsDevice(context);
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(context);
        alcCloseDevice(device);
    }
}

void AudioDevice::OnFocus(bool here)
{
    if (ALCcontext* const context = alcGetCurrentContext())
        (here ? alcDeviceResumeSOFT : alcDevicePauseSOFT)(alcGetContextsDevice(context));
}
