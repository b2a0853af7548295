#pragma once

#include "engine/ui/Rect.h"

// What is below the object is seen, and touched, only inside its rectangle.
class Mask : public Component {
public:
    void OnEnabled() override { Rect::Need(*Owner()).m_mask = this; }
    void OnDisabled() override { Rect::Need(*Owner()).m_mask = nullptr; }

    BOOST_DESCRIBE_CLASS(Mask, (Component), (), (), ())
};
