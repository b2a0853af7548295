/*
 * Passes calls without parameters on to the haptics service, one for each strength, and describes
 * them by name so that an animation can call them.
 */
#pragma once

#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "engine/scene/Component.h"

// Lets moments of an animation be felt.
class HapticsAnimationComponent : public Component {
public:
    void HeavyHaptic() { Riredara::Haptics->Trigger(HapticType::HEAVY); }
    void MediumHaptic() { Riredara::Haptics->Trigger(HapticType::MEDIUM); }
    void LightHaptic() { Riredara::Haptics->Trigger(HapticType::LIGHT); }

private:
    BOOST_DESCRIBE_CLASS(HapticsAnimationComponent, (Component), (HeavyHaptic, MediumHaptic, LightHaptic), (), ())
};
