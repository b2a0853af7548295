#pragma once

#include "engine/ui/Label.h"

#include <deque>

// Shows how many frames a second the player has seen over the last thirty.
class FrameCounterWidget : public Component {
public:
    void OnFrame() override;

private:
    Ref<Label> m_text;
    std::deque<float> m_fps;

    BOOST_DESCRIBE_CLASS(FrameCounterWidget, (Component), (), (), (m_text))
};
