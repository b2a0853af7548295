#pragma once

#include "engine/core/Event.h"

#include <boost/describe/enum.hpp>

BOOST_DEFINE_ENUM_CLASS(ThermalState, Nominal, Fair, Serious, Critical)

// Whether the device gets too hot to go on like this, and whether the player wants to save its battery. A computer
// looks after itself: there it is always well.
struct DevicePower {
    ThermalState thermalState = ThermalState::Nominal;
    bool isSavingPower = false;
    Event<> OnChanged;

    static DevicePower& Get()
    {
        static DevicePower power;
        return power;
    }
};
