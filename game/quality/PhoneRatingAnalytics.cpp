/*
 * Reports the device, its power state and the measured frame rate in one analytics event. Between
 * Start and Stop each change of the power state sends it, and other code may call SendPhoneRating
 * directly. Frame figures are added only if a measurement is running.
 */
#include "game/quality/PhoneRatingAnalytics.h"

#include "boot/QXConfig.h"
#include "engine/fields/Records.h"
#include "engine/window/Device.h"
#include "engine/window/Display.h"
#include "game/quality/FrameRateTracker.h"
#include "game/quality/GraphicsInfo.h"
#include "game/vocabulary/GameEventCatalogue.h"
#include "platform/DevicePower.h"

#include <boost/describe/enum_to_string.hpp>

#include <cmath>

namespace {

// Analytics knows the members by these names. A computer has no number for its graphics device, and sets no limit to
// buffers.
struct DeviceData {
    // The initialisers read the device when a DeviceData is made, so each event carries the values
    // of its own moment.
    std::string device_name = Device::Get().name;
    std::string device_model = Device::Get().model;
    std::string processor_type = Device::Get().processor;
    int processor_frequency = Device::Get().processorMegahertz;
    int processor_count = Device::Get().processorCount;
    int graphics_memory_size = Device::Get().graphicsMegabytes;
    // 3.2 becomes 32. Rounding matters, because a product slightly below the whole number would
    // lose one in a plain cast.
    int graphics_shader_level = static_cast<int>(std::lround(GraphicsInfo::FindVersion() * 10));
    int graphics_device_id = 0;
    std::string graphics_device_name = Device::Get().graphics;
    std::int64_t max_graphics_buffer_size = 0;
    int system_memory_size = Device::Get().memoryMegabytes;
    int screen_dpi = static_cast<int>(Display::Get().dpi);
    int screen_height = Display::Get().size.y;
    int screen_width = Display::Get().size.x;
};
// Reflection sees only the members listed here, so a new one has to be added in both places.
BOOST_DESCRIBE_STRUCT(DeviceData, (),
                      (device_name, device_model, processor_type, processor_frequency, processor_count,
                       graphics_memory_size, graphics_shader_level, graphics_device_id, graphics_device_name,
                       max_graphics_buffer_size, system_memory_size, screen_dpi, screen_height, screen_width))

} // namespace

void PhoneRatingAnalytics::Start()
{
    DevicePower::Get().OnChanged += {this, &PhoneRatingAnalytics::SendPhoneRating};
}

void PhoneRatingAnalytics::Stop()
{
    // Has to name the same object and method as Start, or the subscription would stay and the
    // event would call an object that may be gone.
    DevicePower::Get().OnChanged -= {this, &PhoneRatingAnalytics::SendPhoneRating};
}

void PhoneRatingAnalytics::SendPhoneRating()
{
    if (!QXConfig::Analytics().m_enabled)
        return;
    const DevicePower& power = DevicePower::Get();
    PhoneRatingEvent event{.qualityLevel = qualityLevel,
                           .isSavingPower = power.isSavingPower,
                           .thermalState = boost::describe::enum_to_string(power.thermalState, "")};
    if (FrameRateTracker::IsTracking()) {
        // Reading the figures ends the measurement. Until StartTracking is called again, further
        // ratings leave the frame fields at the event's defaults.
        const FrameRateTracker::FrameRateData frames = FrameRateTracker::StopTracking();
        event.frameRate = frames.averageFrameRate;
        event.deviation = frames.frameRateStd;
        event.percentile95 = frames.percentile95;
        event.frames = frames.numFrames;
    }
    SendGameEvent(event, WriteRecord(DeviceData()));
}
