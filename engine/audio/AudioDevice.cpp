#include "engine/audio/AudioDevice.h"

#include "engine/core/Log.h"
#include "engine/window/Focus.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/alc.h>
#include <AL/alext.h>

AudioDevice::AudioDevice()
{
    ALCdevice* const device = alcOpenDevice(nullptr);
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
