/*
 * Remembers where and when the pointer went down, and when it comes up raises the event of one
 * direction at most, if the stroke was long and fast enough.
 */
#include "toolkit/extras/movement/SwipeDetector.h"

#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "toolkit/MathHelper.h"
#include "toolkit/touch/QXInput.h"

void SwipeDetector::OnFrame()
{
    if (QXInput::GetMouseButtonDown(0)) {
        m_startPos = Input::PointerPosition();
        m_mouseDownTime = Time::SinceStart();
    }
    if (!QXInput::GetMouseButtonUp(0))
        return;
    const float distance = glm::distance(Input::PointerPosition(), m_startPos);
    const auto seconds = static_cast<float>(Time::SinceStart() - m_mouseDownTime);
    // A product needs no division by a time of 0. At 1500 pixels a second, a stroke of 0.1 seconds
    // must be longer than 150 pixels.
    if (distance <= m_minDist || distance <= m_minSpeed * seconds)
        return;
    const float angle = MathHelper::AngleBetween(m_startPos, Input::PointerPosition());
    const std::pair<float, const Event<>&> directions[] = {
        {0, m_onSwipeRight}, {180, m_onSwipeLeft}, {90, m_onSwipeUp}, {-90, m_onSwipeDown}};
    // The remainder lies between -180 and 180, so an angle of -170 is 10 away from left, not 350.
    for (const auto& [direction, event] : directions)
        if (glm::abs(std::remainder(angle - direction, 360.0f)) < m_maxAngleDiff)
            return event.Raise();
}
