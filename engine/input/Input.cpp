/*
 * Turns the changes reported between frames into one list of touches per frame. NextFrame drops
 * the touches that ended, marks the others as resting and hands the waiting changes to Take in
 * their order, which applies a change, drops it or leaves it waiting for the next frame. Reset
 * replaces what waits by a cancellation for each finger that is down.
 */
#include "engine/input/Input.h"

#include <algorithm>
#include <utility>

const Touch* Input::Find(int finger)
{
    const auto found = std::ranges::find(s_touches, finger, &Touch::finger);
    return found == s_touches.end() ? nullptr : &*found;
}

void Input::Reset()
{
    s_waiting.clear();
    s_keys = s_waitingKeys = 0;
    for (const Touch& touch : s_touches)
        if (touch.IsDown())
            s_waiting.push_back({touch.finger, TouchPhase::Cancelled, touch.position});
}

void Input::SetDeaf(bool deaf)
{
    Reset();
    s_isDeaf = deaf;
}

void Input::NextFrame()
{
    s_keys = std::exchange(s_waitingKeys, 0);
    std::erase_if(s_touches, [](const Touch& touch) { return !touch.IsDown(); });
    for (Touch& touch : s_touches) {
        touch.phase = TouchPhase::Stationary;
        touch.path.clear();
    }
    std::erase_if(s_waiting, Take);
}

// False if the change must wait, for its finger has begun or ended in this frame already.
bool Input::Take(const Touch& change)
{
    const auto touch = std::ranges::find(s_touches, change.finger, &Touch::finger);
    const bool isKnown = touch != s_touches.end();
    if (isKnown && (touch->phase == TouchPhase::Began || !touch->IsDown()))
        return false;
    if (change.finger == 0)
        s_pointer = change.position;
    if (!isKnown) {
        if (change.phase == TouchPhase::Began && (s_isMultiTouch || std::ranges::none_of(s_touches, &Touch::IsDown)))
            s_touches.push_back({change.finger, change.phase, change.position, {change.position}});
        return true;
    }
    if (change.position != touch->position) {
        touch->phase = TouchPhase::Moved;
        touch->position = change.position;
        touch->path.push_back(change.position);
    }
    // Comes after the move, so a finger that lifts elsewhere still gets its last place into the
    // path, yet shows as Ended and not as Moved.
    if (change.phase >= TouchPhase::Ended)
        touch->phase = change.phase;
    return true;
}
