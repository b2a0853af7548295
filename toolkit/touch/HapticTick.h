#pragma once

#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"

// Lets what goes on be felt, but no faster than a finger can tell apart. Call it in every frame in which it goes on.
class HapticTick {
public:
    void Tick(HapticType type = HapticType::LIGHT, float minGap = 0.1f) // seconds
    {
        if (Time::SinceStart() - m_last < minGap)
            return;
        m_last = Time::SinceStart();
        Riredara::Haptics->Trigger(type);
    }

private:
    double m_last = 0;
};
