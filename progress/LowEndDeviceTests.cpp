/*
 * Measures what the device can do, starting tests only while the remote settings enable them. A
 * pause of the application starts a test download and reads the free disk space and memory.
 * Between the start and the end of a stage, a routine samples the frame rate, from which EndStage
 * makes an average. The events subscribed in the constructor bring the settings and the stages,
 * and results stay in members until the next test replaces them.
 */
#include "progress/LowEndDeviceTests.h"

#include "boot/CoroutineHelper.h"
#include "boot/Debugger.h"
#include "boot/MemoryInfoUtils.h"
#include "boot/QXConfig.h"
#include "engine/scene/Time.h"
#include "engine/window/Display.h"
#include "platform/Http.h"
#include "progress/GameCoreEvents.h"
#include "settings/FirebaseCoreSettingsManager.h"
#include "settings/GameSettingsEvents.h"

#include <algorithm>
#include <string>

namespace {

void LogTest(const std::string& text)
{
    Debugger::Log("[LowEndDeviceTests] " + text, SharedSystems::CORE);
}

} // namespace

// The file may arrive when nobody waits any more.
struct LowEndDeviceTests::BandwidthTest : Counted {
    // In bytes: 125 * 1024.
    static constexpr float FILE_SIZE = 128000;

    void Download()
    {
        if (isDownloading)
            return;
        isDownloading = true;
        start = Time::SteadyMilliseconds();
        Http::Send({.address = "https://" + QXConfig::Core()->m_cloudfrontUrl
                        + "/votrix-resources/creative-performance-check/test-file-125KB"},
                   {this, &BandwidthTest::TakeFile});
    }

    void TakeFile(const HttpResponse& file)
    {
        // isDownloading stays set on this path, and that is what makes later calls of Download
        // return at once.
        if (!file.error.empty()) {
            LogTest("Error during file download:  " + file.error); // and is not tried again in this run
            return;
        }
        isDownloading = false;
        // From milliseconds to seconds: 2000 ms give 2, and thus a speed of 64000 bytes per
        // second.
        const float time = static_cast<float>(Time::SteadyMilliseconds() - start) / 1000;
        // With no measurable time the earlier speed stays, instead of a division by zero.
        if (time > 0)
            speed = FILE_SIZE / time;
        LogTest("Download Time : " + std::to_string(time) + ", Download Speed: " + std::to_string(speed)
                + " bytes per second");
    }

    bool isDownloading = false;
    std::int64_t start = 0;
    float speed = 0;
};

LowEndDeviceTests::LowEndDeviceTests()
    : m_bandwidthTest(new BandwidthTest)
{
    ForEachEvent([this](auto& event, auto method) { event += {this, method}; });
}

LowEndDeviceTests::~LowEndDeviceTests()
{
    ForEachEvent([this](auto& event, auto method) { event -= {this, method}; });
    // The counting routine writes to members of this object, so it must not outlive it.
    m_frameCounter.Stop();
}

// The one list of events and their handlers. The constructor passes in += and the destructor -=,
// so an event added here is subscribed and unsubscribed alike.
void LowEndDeviceTests::ForEachEvent(auto&& change)
{
    change(GameSettingsEvents::GameSettingsUpdated, &LowEndDeviceTests::TakeSettings);
    change(GameCoreEvents::GameStageStarted, &LowEndDeviceTests::StartStage);
    change(GameCoreEvents::GameStageCompleted, &LowEndDeviceTests::EndStage);
    change(GameCoreEvents::GameStageFailed, &LowEndDeviceTests::EndStage);
}

float LowEndDeviceTests::GetDownloadSpeed() const
{
    return m_bandwidthTest->speed;
}

void LowEndDeviceTests::TakeSettings()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    // Without settings the tests are off; the null check must come first.
    m_isLowEndDeviceSupportTestEnabled = settings && settings->xPromo.enableLowEndDeviceSupportTest;
}

void LowEndDeviceTests::DoOnApplicationPause(bool paused)
{
    // Going into the pause starts the tests; coming back from it doesn't.
    if (!paused || !m_isLowEndDeviceSupportTestEnabled)
        return;
    m_bandwidthTest->Download();
    PerformMemoryInfoTests();
}

void LowEndDeviceTests::PerformMemoryInfoTests()
{
    m_availableDiskSpaceInMB = MemoryInfoUtils::GetAvailableDiskSpace();
    m_availableRAMSpaceInMB = MemoryInfoUtils::GetAvailableRAMSpace();
    LogTest("Available Disk Space (in MB): " + std::to_string(m_availableDiskSpaceInMB) + " MB");
    LogTest("Available RAM Space (in MB): " + std::to_string(m_availableRAMSpaceInMB) + " MB");
}

void LowEndDeviceTests::StartStage(int, bool)
{
    if (!m_isLowEndDeviceSupportTestEnabled)
        return;
    m_fpsSum = 0;
    m_frameCount = 0;
    // A stage may start before the last one has ended, and two running counters would add each
    // frame twice.
    m_frameCounter.Stop();
    m_frameCounter = CoroutineHelper::Run(CountFrames());
}

Routine LowEndDeviceTests::CountFrames()
{
    while (true) {
        co_await EndOfFrame();
        // A frame without a time step has no rate, and dividing by it would spoil the sum.
        if (Time::UnscaledDelta() > 0) {
            // Sums rates, not times: frames of 0.01 and 0.04 seconds add 100 and 25, which average
            // to 62.5, although two frames in 0.05 seconds are 40 per second.
            m_fpsSum += 1 / Time::UnscaledDelta();
            ++m_frameCount;
        }
    }
}

void LowEndDeviceTests::EndStage(int, bool)
{
    // Nothing is running if the stage began with the tests off or has already ended; the last
    // average then stays.
    if (!m_frameCounter.IsRunning())
        return;
    m_frameCounter.Stop();
    // Without a counted frame the old average stays. The cap is the display's refresh rate: 62.5
    // on a 60 Hz display becomes 60.
    if (m_frameCount > 0)
        m_averageFPS =
            std::min(static_cast<float>(m_fpsSum / m_frameCount), static_cast<float>(Display::Get().refreshRate));
    LogTest("Frame count : " + std::to_string(m_frameCount) + ", FPS Sum : " + std::to_string(m_fpsSum)
            + ", Average FPS : " + std::to_string(m_averageFPS) + " ms");
}
