#pragma once

#include "engine/scene/Component.h"

#include <boost/describe/enum.hpp>
#include <glm/vec2.hpp>

// Looks for a finger that wipes from one tab to the next. What began upwards or downwards never becomes that.
class TabToolbarSwipeDetector : public Component {
public:
    enum class SwipeState { None, Horizontal, Vertical };

    void OnCreated() override;
    void OnFrame() override;

private:
    void SetAllowed(bool allowed);
    void Follow();
    void Finish();

    glm::vec2 m_startPos{0};
    float m_swipeTime = 0; // seconds
    float m_normalizedSwipeLength = 0; // of the screen's width, to the right
    bool m_isSwiping = false;
    bool m_isEnabled = true;
    SwipeState m_swipeState = SwipeState::None;

    BOOST_DESCRIBE_CLASS(TabToolbarSwipeDetector, (Component), (), (), ())
};
