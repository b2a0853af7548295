#pragma once

#include "toolkit/touch/PressArea.h"

// For whoever wants to hear of the player's taps:
//
//     TouchArea::Input += {this, &Hint::Hide};
class TouchArea : public PressArea<TouchArea> {
public:
    void OnPointerClick(PointerEvent&) override { SendInputEvent(PressType::CLICKED); }
    void OnDrag(PointerEvent& press) override;

private:
    float m_clickThreshold = 0.1f; // a press that is dragged by this share of the screen's width is no click

    BOOST_DESCRIBE_CLASS(TouchArea, (PressArea), (), (), (m_clickThreshold))
};
