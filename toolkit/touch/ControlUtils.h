#pragma once

#include "engine/input/Input.h"
#include "engine/window/Display.h"

// Where the finger is, told so that a movement means the same on every screen.
struct ControlUtils {
    // Of a screen as wide as the device has pixels an inch.
    static glm::vec2 GetScaledMousePos()
    {
        constexpr float DefaultDpi = 217;
        const float dpi = Display::Get().dpi;
        return UnscaledMousePosition() * (dpi > 0 ? dpi : DefaultDpi);
    }
    // Both as shares of the screen's width.
    static glm::vec2 UnscaledMousePosition()
    {
        return Input::PointerPosition() / static_cast<float>(Display::Get().size.x);
    }
};
