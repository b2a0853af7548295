#pragma once

#include "engine/animation/Animator.h"

// A figure that answers a tap as a toy would: with a short state on a layer of its own, over whatever it is doing.
class Ticklish : public Component {
public:
    void OnPointerDown(PointerEvent&) override;

private:
    Routine Laugh();

    std::string m_state;
    std::string m_calm; // what the layer goes back to
    int m_layer = 1;

    BOOST_DESCRIBE_CLASS(Ticklish, (Component), (), (), (m_state, m_calm, m_layer))
};
