#pragma once

#include "boot/GenericConfig.h"
#include "engine/animation/Easing.h"

// How tabs are changed; GenericConfig reads it.
struct TabToolbarConfig {
    float highlightAnimDuration = 0.2f; // seconds
    Easing highlightEase = Easing::OutQuad;
    float swipeIgnoreThreshold = 50; // pixels
    float fastSwipeTime = 0.5f; // seconds; a slower one must cross half of the screen

    static const TabToolbarConfig& Instance()
    {
        static const TabToolbarConfig s_usual;
        const TabToolbarConfig* const config = GenericConfig<TabToolbarConfig>::Instance();
        return config ? *config : s_usual;
    }
};
BOOST_DESCRIBE_STRUCT(TabToolbarConfig, (), (highlightAnimDuration, highlightEase, swipeIgnoreThreshold, fastSwipeTime))
