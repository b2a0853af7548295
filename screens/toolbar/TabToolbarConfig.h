#pragma once

#include "boot/GenericConfig.h"
#include "engine/animation/Easing.h"

#include <glm/vec2.hpp>

// How tabs are changed; GenericConfig reads it. How a tab itself looks while it is chosen or locked stands in its
// clips: what is said of that here is for toolbars that have none.
struct TabToolbarConfig {
    float highlightAnimDuration = 0.2f; // seconds
    float highlightIconYOffset = 60;
    glm::vec2 highlightGrowAmount{0};
    Easing highlightEase = Easing::OutQuad;
    float backToNormalAnimDuration = 0.2f;
    Easing backtoNormalEase = Easing::OutQuad;
    float lockYOffset = 100;
    float lockDuration = 0.2f;
    float swipeIgnoreThreshold = 50; // pixels
    float fastSwipeTime = 0.5f; // seconds; a slower one must cross half of the screen

    static const TabToolbarConfig& Instance()
    {
        static const TabToolbarConfig s_usual;
        const TabToolbarConfig* const config = GenericConfig<TabToolbarConfig>::Instance();
        return config ? *config : s_usual;
    }
};
BOOST_DESCRIBE_STRUCT(TabToolbarConfig, (),
                      (highlightAnimDuration, highlightIconYOffset, highlightGrowAmount, highlightEase,
                       backToNormalAnimDuration, backtoNormalEase, lockYOffset, lockDuration, swipeIgnoreThreshold,
                       fastSwipeTime))
