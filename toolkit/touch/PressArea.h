#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/PointerEvent.h"

// A part of the interface that tells everybody when a finger presses it, wherever the listener stands. Each kind has
// listeners of its own, and knows only of its own presses.
template <class Kind> class PressArea : public Component {
public:
    enum class PressType { DOWN, UP, CLICKED };

    static inline Event<PressType> Input;
    static bool IsInputDown() { return s_pressed; } // any of them
    static void SendInputEvent(PressType press) { Input.Raise(press); }

    void OnPointerDown(PointerEvent& press) override
    {
        if (!m_supportMultiTouch && s_pressed)
            return;
        m_lastTouchID = press.finger;
        s_pressed = true;
        SendInputEvent(PressType::DOWN);
    }
    void OnPointerUp(PointerEvent& press) override
    {
        if (m_supportMultiTouch || press.finger == m_lastTouchID)
            Release();
    }
    void OnDisabled() override
    {
        if (s_pressed)
            Release();
    }

private:
    void Release()
    {
        s_pressed = false;
        SendInputEvent(PressType::UP);
    }

    static inline bool s_pressed = false;

    bool m_supportMultiTouch = true; // else only the first finger counts until it has lifted
    int m_lastTouchID = 0;

    BOOST_DESCRIBE_CLASS(PressArea, (Component), (), (), (m_supportMultiTouch))
};
