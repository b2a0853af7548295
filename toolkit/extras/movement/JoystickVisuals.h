#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Rect.h"

// The ring and the knob that show a stick under the finger. They stand below the middle of the canvas.
struct JoystickVisuals {
    Ref<SceneObject> ring, knob;
    Ref<Canvas> canvas;

    // Points of the screen.
    void Place(const glm::vec2& middle, const glm::vec2& handle) const
    {
        const auto place = [this](const Ref<SceneObject>& object, const glm::vec2& point) {
            if (!object)
                return;
            object->SetActive(true);
            object->SetPosition({Canvas::ToLocal(*Rect::Of(canvas->Owner()), point), 0});
        };
        if (ring && canvas) {
            place(ring, middle);
            place(knob, handle);
        }
    }

    void Hide() const
    {
        for (const Ref<SceneObject>& object : {ring, knob})
            if (ring && object)
                object->SetActive(false);
    }
};
