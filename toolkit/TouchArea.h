#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

#include <boost/describe/enum.hpp>

// A part of the interface that tells everybody when a finger presses it, wherever the listener stands:
//
//     TouchArea::Input += {this, &Hint::Hide};
class TouchArea : public Component {
public:
    enum class PressType { DOWN, UP, CLICKED };

    static inline Event<PressType> Input;
    static bool IsInputDown() { return s_pressed; } // any of them
    static void SendInputEvent(PressType press) { Input.Raise(press); }

    void OnPointerDown(PointerEvent& press) override;
    void OnPointerUp(PointerEvent& press) override;
    void OnPointerClick(PointerEvent&) override { SendInputEvent(PressType::CLICKED); }
    void OnDrag(PointerEvent& press) override;
    void OnDisabled() override;

private:
    void Release();

    static inline bool s_pressed = false;

    bool m_supportMultiTouch = true; // else only the first finger counts until it has lifted
    float m_clickThreshold = 0.1f; // a press that is dragged by this share of the screen's width is no click
    int m_lastTouchID = 0;

    BOOST_DESCRIBE_CLASS(TouchArea, (Component), (), (), (m_supportMultiTouch, m_clickThreshold))
};
