#pragma once

#include "engine/animation/Animator.h"

#include <vector>

// Lets what stands on a panel of a shop come in one after the other, from the last to the first, each time the panel is
// shown. Children with an animator come by themselves, those of a layout group side by side; their clips are "Hidden"
// and "In".
class StoreContentAnimator : public Component {
public:
    void OnStarted() override;
    void OnEnabled() override;

private:
    static constexpr const char* ANIM_IN = "In";
    static constexpr const char* ANIM_HIDDEN = "Hidden";
    static constexpr float IN_DELAY = 0.05f; // seconds

    Routine Enter();

    bool m_hasStarted = false;

    BOOST_DESCRIBE_CLASS(StoreContentAnimator, (Component), (), (), ())
};
