#pragma once

#include <glm/common.hpp>
#include <glm/vec2.hpp>

// What the game is shown on. The window keeps it up to date; a run without one plays on the reference phone.
struct Display {
    static constexpr glm::ivec2 ReferenceSize{540, 960};

    glm::ivec2 size = ReferenceSize; // pixels
    int refreshRate = 60;
    int targetFrameRate = 60; // a faster display shows each picture several times, as near to this as that allows

    // The part of the screen that no camera or rounded corner cuts into; the position is that of its bottom left.
    glm::ivec2 safePosition{0}, safeSize = ReferenceSize;

    // Pixels an inch, 0 if unknown. The window stands for a phone in the player's hand, however large it is drawn: what
    // counts is how much of the picture a finger covers, not how fine the monitor is.
    float dpi = 240;

    static Display& Get()
    {
        static Display display;
        return display;
    }

    // A new size, without anything that cuts into it.
    void Resize(glm::ivec2 pixels)
    {
        size = safeSize = pixels;
        safePosition = {0, 0};
        dpi = 240.0f * static_cast<float>(glm::min(pixels.x, pixels.y)) / static_cast<float>(ReferenceSize.x);
    }
};
