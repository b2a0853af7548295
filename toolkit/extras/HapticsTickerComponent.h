/*
 * Hands each tick of a control to its own HapticTick, with the strength and the least gap in
 * seconds that are set here.
 */
#pragma once

#include "engine/scene/Component.h"
#include "toolkit/touch/HapticTick.h"

// Lets a ticking control be felt.
class HapticsTickerComponent : public Component {
public:
    void PlayTickerHaptics() { m_tick.Tick(m_hapticType, m_minHapticGap); }

private:
    float m_minHapticGap = 0.1f; // seconds
    HapticType m_hapticType = HapticType::MEDIUM;
    HapticTick m_tick;

    BOOST_DESCRIBE_CLASS(HapticsTickerComponent, (Component), (PlayTickerHaptics), (), (m_minHapticGap, m_hapticType))
};
