#pragma once

#include "engine/scene/Routine.h"

// Three small measurements that tell analytics how capable the device is: how fast it downloads, how many frames a
// second a stage of the game has, and what room is left. They are made only while the publisher's settings ask for
// them, and a value that was never measured is 0.
class LowEndDeviceTests {
public:
    LowEndDeviceTests();
    ~LowEndDeviceTests();
    LowEndDeviceTests(const LowEndDeviceTests&) = delete;
    LowEndDeviceTests& operator=(const LowEndDeviceTests&) = delete;

    // The moment to download and to look at the memory is when the player leaves.
    void DoOnApplicationPause(bool paused);

    float GetDownloadSpeed() const; // bytes a second
    float GetAverageFPSPerStage() const { return m_averageFPS; } // of the last stage
    int GetAvailableDiskSpaceInMB() const { return m_availableDiskSpaceInMB; }
    int GetAvailableRAMSpaceInMB() const { return m_availableRAMSpaceInMB; }

private:
    struct BandwidthTest;

    void ForEachEvent(auto&& change);
    void TakeSettings();
    void PerformMemoryInfoTests();
    void StartStage(int stage, bool hasStages);
    void EndStage(int stage, bool hasStages);
    Routine CountFrames();

    bool m_isLowEndDeviceSupportTestEnabled = false;
    Keep<BandwidthTest> m_bandwidthTest;
    RoutineHandle m_frameCounter;
    int m_frameCount = 0;
    double m_fpsSum = 0;
    float m_averageFPS = 0;
    int m_availableDiskSpaceInMB = 0;
    int m_availableRAMSpaceInMB = 0;
};
