/*
 * Animates a control that gives way under a finger and turns pale when it can't be pressed.
 * OnPointerDown sets m_finger and m_goesDown, OnFrame turns them into m_depth and m_paleness, and
 * Show hands these to the rectangle and the panel. Press comes from OnPointerClick and does not
 * wait for the animation.
 */
#include "engine/ui/Selectable.h"

#include "engine/scene/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Panel.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Pointers.h"

#include <glm/common.hpp>

#include <algorithm>
#include <cmath>

namespace {

// The depth of something soft that was let go, from 1 to 0: it comes out by a third too much, and settles.
float Swing(float share)
{
    const float left = 1 - share;
    // At share 0.4 this is 0.36 * cos(2.8), about -0.34, the third too much; at 1 it is exactly 0.
    return left * left * std::cos(7 * share);
}

} // namespace

bool Selectable::IsInteractable() const
{
    bool interactable = m_interactable;
    // Goes up through the parents and stops at the first group that says no.
    for (const SceneObject* object = Owner(); interactable && object; object = object->Parent())
        if (const Rect* const rect = Rect::Of(object); rect && rect->Group())
            interactable = rect->Group()->IsInteractable();
    return interactable;
}

void Selectable::OnEnabled()
{
    m_finger = -1;
    m_goesDown = false;
    m_depth = 0;
    m_back = 1;
    m_paleness = IsInteractable() ? 0 : 1;
    Show();
}

void Selectable::OnFrame()
{
    const float seconds = Time::MotionDelta(); // pop-ups work while the game's clock stands
    const float pale = IsInteractable() ? 0 : 1;
    // At rest with the right paleness there is nothing to show anew.
    if (m_finger < 0 && !m_goesDown && m_back == 1 && m_paleness == pale)
        return;
    if (m_goesDown) {
        m_depth = std::min(m_depth + seconds / m_secondsDown, 1.0f);
        m_back = 0;
        // After a quick tap the finger is gone already, but the way down goes on until the depth
        // is 1.
        m_goesDown = m_depth < 1 || IsHeld();
    } else {
        m_back = std::min(m_back + seconds / m_secondsUp, 1.0f);
        m_depth = Swing(m_back);
        // A finger that slid off and comes back while still down pushes it in again, from the
        // depth the swing has reached.
        m_goesDown = IsHeld();
    }
    const float step = seconds / m_secondsPale;
    // Goes towards pale by one step at the most and never past it: from 0 to 1 with a step of 0.1
    // gives 0.1.
    m_paleness = std::clamp(pale, m_paleness - step, m_paleness + step);
    Show();
}

void Selectable::Show()
{
    Rect::Need(*Owner()).SetSquash(glm::mix(glm::vec2(1), m_squashed, m_depth));
    if (auto* const panel = Get<Panel>())
        panel->SetState(m_depth, m_paleness);
}

void Selectable::OnPointerDown(PointerEvent& press)
{
    if (!IsInteractable())
        return;
    m_finger = press.finger;
    m_goesDown = true;
    OnTouched.Raise();
}

void Selectable::OnPointerUp(PointerEvent& press)
{
    if (press.finger == m_finger)
        m_finger = -1;
}

void Selectable::OnPointerClick(PointerEvent&)
{
    if (IsInteractable())
        Press();
}

bool Selectable::IsHeld() const
{
    const SceneObject* const under = m_finger < 0 ? nullptr : Pointers::Under(m_finger);
    // A label or an icon inside the control counts as the control.
    return under && (under == Owner() || under->IsBelow(*Owner()));
}
