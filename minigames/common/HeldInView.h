#pragma once

#include "engine/scene/SceneObject.h"

// Stays before the player's eyes, wherever he looks: over the teacher's shoulder nobody sees what is in her hands.
class HeldInView : public Component {
public:
    void OnEnabled() override { OnLateFrame(); }
    void OnLateFrame() override;

private:
    BOOST_DESCRIBE_CLASS(HeldInView, (Component), (), (), ())
};
