#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

#include <glm/vec2.hpp>

// Hears a quick stroke over the screen, wherever it begins.
class SwipeDetector : public Component {
public:
    void OnFrame() override;

private:
    float m_maxAngleDiff = 45; // degrees between the stroke and the direction that it is taken for
    float m_minDist = 60; // pixels
    float m_minSpeed = 1500; // pixels a second
    Event<> m_onSwipeUp, m_onSwipeDown, m_onSwipeLeft, m_onSwipeRight;

    glm::vec2 m_startPos{0};
    double m_mouseDownTime = 0;

    BOOST_DESCRIBE_CLASS(SwipeDetector, (Component), (), (),
                         (m_maxAngleDiff, m_minDist, m_minSpeed, m_onSwipeUp, m_onSwipeDown, m_onSwipeLeft,
                          m_onSwipeRight))
};
