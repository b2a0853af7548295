/*
 * Turns the touches of each frame into pressed, held and released flags per slot, and answers the
 * game's questions from them. OnFrame hands a slot from the pool to a finger and takes it back;
 * the button queries go through AllowInput, which also looks at the ad flag and the list of
 * pop-ups that the event handlers keep. Initialise has to come first: until then there are no
 * slots, and no touch can be taken up.
 */
#include "toolkit/touch/QXInputController.h"

#include "ads/vocabulary/AdEvents.h"
#include "boot/CoreEvents.h"
#include "boot/Debugger.h"
#include "boot/QXConfig.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "toolkit/popups/PopUpBase.h"

#include <algorithm>

void QXInputController::Initialise()
{
    // At least one slot, even if the configuration says 0 or less; a negative count would turn
    // into a huge size.
    m_slots.resize(static_cast<std::size_t>(std::max(QXConfig::Input().m_maxFingerCount, 1)));
    for (std::size_t i = 0; i < m_slots.size(); ++i)
        m_indexPool.push_back(static_cast<int>(i));
    ForEachEvent([this](auto& event, auto method) { event += {this, method}; });
}

void QXInputController::OnDestroyed()
{
    ForEachEvent([this](auto& event, auto method) { event -= {this, method}; });
}

// One list for both directions, so that what Initialise adds is what OnDestroyed takes away again.
void QXInputController::ForEachEvent(auto&& change)
{
    change(AdEvents::OnFullscreenAdStartedEvent, &QXInputController::HandleAdCalled);
    change(AdEvents::AdStartedShow, &QXInputController::HandleAdStarted);
    change(AdEvents::AdShown, &QXInputController::HandleAdShown);
    change(AdEvents::AdFailedShow, &QXInputController::HandleAdFailed);
    change(CoreEvents::PopupShown, &QXInputController::HandlePopUpShown);
    change(CoreEvents::PopupClosed, &QXInputController::HandlePopUpClosed);
}

// Doesn't look at ads or pop-ups, so a finger that is still down when a pop-up closes counts as
// held again, without a new press.
void QXInputController::OnFrame()
{
    for (Slot& slot : m_slots)
        slot.isPressed = slot.isHeld = slot.isReleased = false;
    for (const Touch& touch : Input::Touches()) {
        Slot* const slot = FindSlot(touch.finger);
        if (touch.phase == TouchPhase::Began) {
            // With one slot, a second finger gets none and stays unheard until it lifts, as only
            // its Began could give it one.
            if (slot || m_indexPool.empty())
                continue;
            m_slots[m_indexPool.front()] = {.finger = touch.finger, .isPressed = true, .isHeld = true};
            m_indexPool.pop_front();
        } else if (slot && touch.IsDown()) {
            slot->isHeld = true;
        } else if (slot) {
            *slot = {.isReleased = true};
            // With two slots, lifting the finger of slot 0 while slot 1 is free makes the pool 1,
            // 0, so the next touch gets slot 1.
            m_indexPool.push_back(static_cast<int>(slot - m_slots.data()));
        }
    }
}

QXInputController::Slot* QXInputController::FindSlot(int finger)
{
    const auto slot = std::ranges::find(m_slots, finger, &Slot::finger);
    return slot == m_slots.end() ? nullptr : &*slot;
}

bool QXInputController::AllowInput(bool Slot::*flag, int fingerIndex) const
{
    if (fingerIndex < 0 || static_cast<std::size_t>(fingerIndex) >= m_slots.size()) {
        Debugger::Error("Finger Index is not valid: " + std::to_string(fingerIndex));
        return false;
    }
    return m_slots[fingerIndex].*flag && !m_interstitialShowing && m_showingPopUps.empty();
}

int QXInputController::FindAny(bool Slot::*flag) const
{
    for (int i = 0; i < static_cast<int>(m_slots.size()); ++i)
        if (AllowInput(flag, i))
            return i;
    return -1;
}

glm::vec2 QXInputController::GetMousePosition(int fingerIndex) const
{
    const bool isValid = fingerIndex >= 0 && static_cast<std::size_t>(fingerIndex) < m_slots.size();
    // A finger that lifts in this frame has given its slot back, but is still there to be asked.
    const int finger = isValid ? std::max(m_slots[fingerIndex].finger, 0) : 0;
    const Touch* const touch = Input::Find(finger);
    return touch ? touch->position : glm::vec2(0);
}

void QXInputController::HandleAdStarted()
{
    m_interstitialShowing = QXConfig::Input().m_stopInputDuringAds;
}
void QXInputController::HandleAdShown(const std::string&)
{
    Input::Reset();
    m_interstitialShowing = false;
}
void QXInputController::HandleAdFailed()
{
    m_interstitialShowing = false;
}

void QXInputController::HandlePopUpShown(PopUpBase* popUp)
{
    const auto& kinds = QXConfig::Input().m_popUpsToStopInput;
    if (std::ranges::find(kinds, popUp->Type().name) != kinds.end())
        m_showingPopUps.push_back(popUp);
}
void QXInputController::HandlePopUpClosed(PopUpBase* popUp)
{
    // Takes out every entry of this pop-up, and does nothing for one that was never listed.
    std::erase(m_showingPopUps, popUp);
}
