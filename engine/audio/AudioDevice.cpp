#include "engine/audio/AudioDevice.h"

#include "engine/audio/AudioHandle.h"
#include "engine/core/Log.h"
#include "engine/scene/Time.h"
#include "engine/window/Focus.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <chrono>
#include <thread>
#include <utility>

namespace {

// On a thread that nobody has to wait for: a sound service that hangs takes half a minute to say so.
std::future<ALCdevice*> Open()
{
    std::packaged_task<ALCdevice*()> task([] { return alcOpenDevice(nullptr); });
    std::future<ALCdevice*> device = task.get_future();
    std::thread(std::move(task)).detach();
    return device;
}

bool IsMissing()
{
    ALCint isConnected = ALC_FALSE;
    if (ALCcontext* const context = alcGetCurrentContext())
        alcGetIntegerv(alcGetContextsDevice(context), ALC_CONNECTED, 1, &isConnected);
    return !isConnected;
}

void Close()
{
    if (ALCcontext* const context = alcGetCurrentContext()) {
        ALCdevice* const device = alcGetContextsDevice(context);
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(context);
        alcCloseDevice(device);
        AudioHandle::ForgetAll();
    }
}

void Use(ALCdevice* device)
{
    ALCcontext* const context = device ? alcCreateContext(device, nullptr) : nullptr;
    if (context) {
        Close();
        alcMakeContextCurrent(context);
        return;
    }
    alcCloseDevice(device); // it may have gone again meanwhile
}

} // namespace

AudioDevice::AudioDevice()
    : m_opening(Open())
{
    Focus::OnChanged += {this, &AudioDevice::OnFocus};
}

AudioDevice::~AudioDevice()
{
    Focus::OnChanged -= {this, &AudioDevice::OnFocus};
    // What is still opening must not do so while the program ends around it. What hangs does nothing any more.
    if (m_opening.valid() && m_opening.wait_for(std::chrono::seconds(1)) == std::future_status::ready)
        alcCloseDevice(m_opening.get());
    Close();
}

void AudioDevice::Step()
{
    if (m_opening.valid() && m_opening.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
        Use(m_opening.get());
        if (!alcGetCurrentContext() && m_pause == 1) // the first time
            Log::Warning("no loudspeakers were found; the game plays without sound until there are some");
    }
    if (m_opening.valid() || Time::RealSinceStart() < m_nextLook)
        return;
    const bool isMissing = IsMissing();
    // A sound service that was restarted is back in a moment. One that stays away is asked less and less often, for the
    // sound library fills the terminal each time.
    m_pause = isMissing ? std::min(m_pause * 2, 64.0) : 1;
    m_nextLook = Time::RealSinceStart() + m_pause;
    if (isMissing)
        m_opening = Open();
}

void AudioDevice::OnFocus(bool here)
{
    if (ALCcontext* const context = alcGetCurrentContext())
        (here ? alcDeviceResumeSOFT : alcDevicePauseSOFT)(alcGetContextsDevice(context));
}
