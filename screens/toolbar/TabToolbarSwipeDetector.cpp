/*
 * Follows a held pointer from frame to frame, raises Dragged while it moves sideways, and on
 * release Swiped or SwipeCancelled. Follow settles the direction and measures the length that
 * Finish judges; m_isSwiping and m_swipeState carry the gesture between frames.
 */
#include "screens/toolbar/TabToolbarSwipeDetector.h"

#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/window/Display.h"
#include "screens/toolbar/TabToolbarConfig.h"
#include "screens/toolbar/TabToolbarEvents.h"
#include "toolkit/touch/QXInput.h"

#include <glm/common.hpp>

#include <utility>

void TabToolbarSwipeDetector::OnCreated()
{
    TabToolbarEvents::TabChangingEnabledChanged += {this, &TabToolbarSwipeDetector::SetAllowed};
}

void TabToolbarSwipeDetector::SetAllowed(bool allowed)
{
    m_isEnabled = allowed;
    // Whoever followed Dragged has to hear that it is over. A finger still down counts again only
    // after a new press.
    if (!allowed && std::exchange(m_isSwiping, false) && m_swipeState == SwipeState::Horizontal)
        TabToolbarEvents::SwipeCancelled.Raise();
}

void TabToolbarSwipeDetector::OnFrame()
{
    if (!m_isEnabled)
        return;
    if (QXInput::GetMouseButtonDown(0)) {
        m_startPos = Input::PointerPosition();
        m_swipeTime = 0;
        m_isSwiping = true;
        m_swipeState = SwipeState::None;
    }
    if (m_isSwiping && QXInput::GetMouseButton(0))
        Follow();
    if (m_isSwiping && QXInput::GetMouseButtonUp(0))
        Finish();
}

void TabToolbarSwipeDetector::Follow()
{
    m_swipeTime += Time::UnscaledDelta();
    const glm::vec2 way = Input::PointerPosition() - m_startPos, far = glm::abs(way);
    const float threshold = TabToolbarConfig::Instance().swipeIgnoreThreshold;
    // Each branch shuts out the other's state, so the first direction past the threshold holds: 60
    // across and 20 down is horizontal, and stays so at 60 and 200.
    if (far.x > far.y && far.x > threshold && m_swipeState != SwipeState::Vertical)
        m_swipeState = SwipeState::Horizontal;
    else if (far.x < far.y && far.y > threshold && m_swipeState != SwipeState::Horizontal)
        m_swipeState = SwipeState::Vertical;
    if (m_swipeState != SwipeState::Horizontal)
        return;
    m_normalizedSwipeLength = glm::clamp(way.x / static_cast<float>(Display::Get().size.x), -1.0f, 1.0f);
    // The sign turns because a finger going left asks for the next tab: 270 pixels left of 1080
    // are -0.25, sent as 0.25.
    TabToolbarEvents::Dragged.Raise(-m_normalizedSwipeLength);
}

void TabToolbarSwipeDetector::Finish()
{
    m_isSwiping = false;
    if (std::exchange(m_swipeState, SwipeState::None) != SwipeState::Horizontal)
        return;
    // With the usual 0.5 seconds, a tenth of the screen is enough after 0.4 seconds; after 1
    // second it takes more than half.
    if (m_swipeTime < TabToolbarConfig::Instance().fastSwipeTime || glm::abs(m_normalizedSwipeLength) > 0.5f)
        TabToolbarEvents::Swiped.Raise(m_normalizedSwipeLength < 0 ? 1 : -1);
    else
        TabToolbarEvents::SwipeCancelled.Raise();
}
