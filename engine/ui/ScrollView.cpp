/*
 * Moves m_content within the owner's rectangle. A drag pushes it at once and adds up in m_pushed,
 * from which OnLateFrame works out a speed; with no finger dragging, RunOn uses up that speed and
 * draws the content back from beyond an end. These movements go through Push, which holds back an
 * axis that may not scroll. OnScrolled is raised at most once a frame, against m_told.
 */
#include "engine/ui/ScrollView.h"

#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerEvent.h"

#include <glm/common.hpp>
#include <glm/exponential.hpp>
#include <glm/geometric.hpp>

#include <algorithm>

glm::vec2 ScrollView::Hidden() const
{
    return m_content->Size() - Rect::Of(Owner())->Size();
}

glm::vec2 ScrollView::Corner() const
{
    return glm::vec2(m_content->Owner()->Position()) + m_content->Min() - Rect::Of(Owner())->Min();
}

glm::vec2 ScrollView::NormalisedPosition() const
{
    const glm::vec2 hidden = Hidden(), corner = Corner();
    // Content 300 high in a window of 100 hides 200: a corner at -200 shows the top and gives 1, a
    // corner at 0 gives 0. Where nothing is hidden there is no share to divide by.
    return {hidden.x > 0 ? -corner.x / hidden.x : 0, hidden.y > 0 ? -corner.y / hidden.y : 1};
}

void ScrollView::SetNormalisedPosition(glm::vec2 position)
{
    const glm::vec2 hidden = Hidden();
    const glm::vec2 share(hidden.x > 0 ? position.x : 0, hidden.y > 0 ? position.y : 1);
    m_speed = glm::vec2(0);
    Push(-share * hidden - Corner());
}

glm::vec2 ScrollView::Beyond() const
{
    const glm::vec2 hidden = Hidden(), corner = Corner();
    // For content that fits, both limits are the same: 40 lower than the window, hidden.y is -40
    // and the corner belongs at 40, which puts it at the top.
    const glm::vec2 furthest(-std::max(hidden.x, 0.0f), -hidden.y), nearest(0, std::max(-hidden.y, 0.0f));
    return corner - glm::clamp(corner, furthest, nearest);
}

void ScrollView::Push(glm::vec2 way)
{
    if (way != glm::vec2(0))
        m_content->SetPosition(m_content->Position() + way * glm::vec2(m_horizontal, m_vertical));
}

void ScrollView::OnStarted()
{
    m_told = m_content ? NormalisedPosition() : glm::vec2(0);
}

void ScrollView::OnLateFrame()
{
    const float seconds = Time::MotionDelta();
    // While the motion clock stands, the division by seconds below would fail.
    if (!m_content || seconds <= 0)
        return;
    if (m_finger >= 0) {
        // A blend over several frames, a sixth of the way at 60 a second, so that one uneven frame
        // does not decide the throw. A finger that rests brings the speed down to nothing.
        m_speed = glm::mix(m_speed, m_pushed / seconds, std::min(10 * seconds, 1.0f));
        m_pushed = glm::vec2(0);
    } else {
        RunOn(seconds);
    }
    if (const glm::vec2 now = NormalisedPosition(); now != m_told) {
        m_told = now;
        OnScrolled.Raise(now);
    }
}

void ScrollView::RunOn(float seconds)
{
    constexpr float Still = 0.1f; // nobody sees less
    // The power makes the loss independent of the frame rate: 0.135 is left after a second, about
    // 0.37 after half of one.
    m_speed = glm::length(m_speed) > Still ? m_speed * std::pow(m_slowing, seconds) : glm::vec2(0);
    Push(m_speed * seconds);
    const glm::vec2 beyond = Beyond();
    const float back = 1 - std::exp(-seconds / m_springSeconds);
    for (int i = 0; i < 2; ++i)
        if (beyond[i] != 0)
            m_speed[i] *= 1 - back;
    // The spring takes back a share of the rest each frame, about 15% at 60 a second, and would
    // never arrive; the last 0.1 goes in one step.
    Push(-beyond * (glm::length(beyond) > Still ? back : 1));
}

void ScrollView::OnPointerDown(PointerEvent&)
{
    m_speed = glm::vec2(0);
}

void ScrollView::OnBeginDrag(PointerEvent& drag)
{
    if (m_finger < 0)
        m_finger = drag.finger;
}

void ScrollView::OnDrag(PointerEvent& drag)
{
    if (drag.finger != m_finger || !m_content)
        return;
    const Rect& own = *Rect::Of(Owner());
    const glm::vec2 way = Canvas::ToLocal(own, drag.position) - Canvas::ToLocal(own, drag.position - drag.delta);
    const glm::vec2 before = m_content->Position();
    // In a window 500 wide, content that is 100 out follows the finger by half: 100 / 200.
    const glm::vec2 stretched = glm::abs(Beyond()) / (0.4f * own.Size()); // the further out, the harder to pull
    Push(way * glm::clamp(1.0f - stretched, 0.0f, 1.0f));
    // Measures what Push really did, so a locked axis gathers no speed.
    m_pushed += m_content->Position() - before;
}

void ScrollView::OnEndDrag(PointerEvent& drag)
{
    if (drag.finger == m_finger)
        m_finger = -1;
}
