#pragma once

#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "engine/scene/Component.h"
#include "engine/scene/Time.h"

// Lets a ticking control be felt, but no faster than a finger can tell apart.
class HapticsTickerComponent : public Component {
public:
    void PlayTickerHaptics()
    {
        if (Time::SinceStart() - m_lastHapticTime < m_minHapticGap)
            return;
        m_lastHapticTime = Time::SinceStart();
        Riredara::Haptics->Trigger(m_hapticType);
    }

private:
    float m_minHapticGap = 0.1f; // seconds
    HapticType m_hapticType = HapticType::MEDIUM;
    double m_lastHapticTime = 0;

    BOOST_DESCRIBE_CLASS(HapticsTickerComponent, (Component), (PlayTickerHaptics), (), (m_minHapticGap, m_hapticType))
};
