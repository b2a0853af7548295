/*
 * Offers single pulses, continuous ones and bursts, and pulses by itself when a control is
 * selected. They all end in Trigger, the one place that asks whether the device can do it and the
 * player wants it. Continuous haptics and bursts are routines, each kind with a handle by which it
 * can be stopped. A burst whose pulses have a length starts a continuous haptic for each of them,
 * so it shares that handle.
 */
#include "toolkit/touch/HapticsManager.h"

#include "boot/CoroutineHelper.h"
#include "boot/Debugger.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Pointers.h"
#include "savedata/SdkBuckets.h"

#include <boost/describe/enum_to_string.hpp>

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

void LogHaptics(const std::string& text)
{
    Debugger::Log(text, SharedSystems::HAPTICS);
}

std::string NameOf(HapticType type)
{
    return boost::describe::enum_to_string(type, "");
}

const char* NameOf(bool value)
{
    return value ? "True" : "False";
}

Wait Pause(float seconds, bool useRealTime)
{
    return useRealTime ? RealSeconds(seconds) : Seconds(seconds);
}

// One of a burst, from its first type to the strongest or the weakest.
HapticType TypeAt(const HapticBurst& burst, int index)
{
    // A single pulse has no way to go, and its share below would be divided by zero. Types outside
    // of LIGHT to HEAVY aren't on the scale of strength and stay as they are.
    if (burst.intensityDir == HapticIntensityDir::Flat || burst.amount < 2 || burst.type < HapticType::LIGHT
        || burst.type > HapticType::HEAVY)
        return burst.type;
    const auto start = static_cast<float>(burst.type);
    const auto end =
        static_cast<float>(burst.intensityDir == HapticIntensityDir::Ascending ? HapticType::HEAVY : HapticType::LIGHT);
    // Three pulses get the shares 0, 0.5 and 1, so the first has the burst's own type and the last
    // the strongest or weakest.
    const float share = static_cast<float>(index) / static_cast<float>(burst.amount - 1);
    return static_cast<HapticType>(std::nearbyint(std::lerp(start, end, share)));
}

} // namespace

// The argument is empty once it has been moved, so support is asked of the member, which has to be
// declared before m_supported. The pointer must not be null.
HapticsManager::HapticsManager(std::unique_ptr<HapticsBase> haptics)
    : m_haptics(std::move(haptics))
    , m_supported(m_haptics->IsSupported())
{
    LogHaptics("Initialise()");
    LogHaptics(std::string("Initialise() m_supported: ") + NameOf(m_supported));
    Pointers::OnSelected += {this, &HapticsManager::OnSelected};
}

HapticsManager::~HapticsManager()
{
    Pointers::OnSelected -= {this, &HapticsManager::OnSelected};
}

void HapticsManager::Trigger(HapticType type)
{
    // Logged before the check, so the log also shows pulses that nobody feels.
    LogHaptics("Trigger() type: " + NameOf(type));
    if (m_supported && GetEnabled())
        m_haptics->Trigger(static_cast<int>(type));
}

void HapticsManager::TriggerForDuration(const ContinuousHaptic& haptic)
{
    // A second one is refused, not queued, and its callback is dropped with it.
    if (m_continuous.IsRunning()) {
        Debugger::Error("Haptics already running and cannot start another one");
        return;
    }
    m_continuous = CoroutineHelper::Run(Continue(haptic));
    // With a totalDuration of 0 it goes on until StopContinuousHaptics is called, and the callback
    // isn't used.
    if (haptic.totalDuration > 0)
        CoroutineHelper::Run(StopAfter(haptic.totalDuration, haptic.callback));
    LogHaptics("TriggerWithDuration() and type: " + NameOf(haptic.type) + " started");
}

// The haptic is taken by value, since the routine lives on after the call that started it; a
// reference could dangle after the first wait.
Routine HapticsManager::Continue(ContinuousHaptic haptic)
{
    constexpr float Rounding = 0.001f; // five pulses fit into 0.3 seconds
    for (;;) {
        float passed = 0;
        // The check comes after the pulse, so even a burstDuration of 0 gives one pulse in each
        // round.
        do {
            Trigger(haptic.type);
            co_await Pause(HAPTICS_INTERVAL, haptic.useRealTime);
            passed += HAPTICS_INTERVAL;
        } while (passed < haptic.burstDuration - Rounding);
        co_await Pause(haptic.delay, haptic.useRealTime);
    }
}

Routine HapticsManager::StopAfter(float seconds, Callback<> callback)
{
    co_await Seconds(seconds);
    // Stopped before the callback, so that the callback can start the next one without being
    // refused.
    StopContinuousHaptics();
    callback();
}

void HapticsManager::TriggerBurst(const HapticBurst& burst)
{
    LogHaptics("TriggerBurst() hapticBurstAmount: " + std::to_string(burst.amount)
               + ", timeBetweenHapticsBurst: " + std::to_string(burst.timeBetween));
    m_burst = CoroutineHelper::Run(Burst(burst));
}

Routine HapticsManager::Burst(HapticBurst burst)
{
    for (int i = 0; i < burst.amount; ++i) {
        const HapticType type = TypeAt(burst, i);
        if (burst.length > 0)
            TriggerForDuration({.type = type, .totalDuration = burst.length});
        else
            Trigger(type);
        // The wait covers the pulse as well as the gap: with a length of 0.5 and a timeBetween of
        // 0.2, the next one begins after 0.7 seconds.
        co_await Pause(burst.timeBetween + std::max(burst.length, 0.0f), burst.useRealTime);
        if (burst.length > 0)
            co_await NextFrame(); // it ends later in this one, and would refuse the next
    }
    // The last pulse is followed by its wait too, so this comes after that gap; with an amount of
    // 0 it comes at once.
    burst.onComplete();
}

void HapticsManager::StopContinuousHaptics()
{
    if (m_continuous.IsRunning()) {
        m_continuous.Stop();
        LogHaptics("Stopping Continuous Haptics");
    }
}

void HapticsManager::StopBurstHaptics()
{
    if (m_burst.IsRunning()) {
        m_burst.Stop();
        LogHaptics("Stopping Burst Haptics");
    }
}

bool HapticsManager::GetEnabled() const
{
    return BucketHaptic::GetHapticEnabled(true);
}

void HapticsManager::SetEnabled(bool enabled)
{
    BucketHaptic::SetHapticEnabled(enabled);
    LogHaptics(std::string("Enabled set: ") + NameOf(enabled));
}

void HapticsManager::OnSelected(SceneObject& control)
{
    // Trigger checks the setting again; asking here as well keeps the log free of presses that do
    // nothing.
    if (m_autoTriggerOnUIClicks && GetEnabled() && control.Tag() != "DontTriggerHaptic") {
        LogHaptics("Update() Trigger from gameobject name: " + control.Name());
        Trigger(HapticType::SELECTION);
    }
}
