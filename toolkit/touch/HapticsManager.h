#pragma once

#include "boot/HapticsAccess.h"
#include "engine/scene/Routine.h"
#include "platform/HapticsBase.h"

#include <memory>

class SceneObject;

// Lets the phone tremble: once, for a time, or in bursts, and whenever the player presses a control that isn't tagged
// "DontTriggerHaptic". Where nothing can tremble, or the player wants none, all takes its time and ends just the same.
class HapticsManager : public HapticsAccess {
public:
    static constexpr float HAPTICS_INTERVAL = 0.06f; // seconds of one pulse of a continuous haptic

    explicit HapticsManager(std::unique_ptr<HapticsBase> haptics);
    ~HapticsManager() override;
    HapticsManager(const HapticsManager&) = delete;
    HapticsManager& operator=(const HapticsManager&) = delete;

    void Trigger(HapticType type) override;
    // There is one at a time; a second is refused, and its callback doesn't come.
    void TriggerForDuration(const ContinuousHaptic& haptic) override;
    // Bursts may overlap; only the latest can be stopped.
    void TriggerBurst(const HapticBurst& burst) override;
    void StopContinuousHaptics() override;
    void StopBurstHaptics() override;

    bool GetSupported() const override { return m_supported; }
    bool GetEnabled() const override;
    void SetEnabled(bool enabled) override;
    void SetAutoTriggerOnUIClick(bool enabled) override { m_autoTriggerOnUIClicks = enabled; }
    bool AutoTriggerOnUIClicks() const override { return m_autoTriggerOnUIClicks; }

private:
    Routine Continue(ContinuousHaptic haptic);
    Routine StopAfter(float seconds, Callback<> callback);
    Routine Burst(HapticBurst burst);
    void OnSelected(SceneObject& control);

    std::unique_ptr<HapticsBase> m_haptics;
    bool m_supported;
    bool m_autoTriggerOnUIClicks = true;
    RoutineHandle m_continuous, m_burst;
};
