/*
 * Turns the touches of a step into hooks on objects. Step keeps one record for each finger from
 * press to release and hands it to Begin, Move and End, which tell the objects concerned. These
 * are chosen at the press and stay the same wherever the finger goes, except that a drag may take
 * the press away from its object. The selection, and the flag that lets one control be clicked in
 * a step, are shared by all fingers.
 */
#include "engine/ui/Pointers.h"

#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Guard.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Selectable.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <utility>
#include <vector>

namespace {

using Hook = ComponentType::Hook;
using Method = void (Component::*)(PointerEvent&);

constexpr float Tremble = 10; // a finger that moved no further, in units of the reference screen, is not dragging

struct Press {
    PointerEvent event;
    Ref<SceneObject> pressed, clicked, dragged; // who takes these events
    bool isOnControl = false;
};

std::vector<Press> s_presses;
Ref<SceneObject> s_selected;
bool s_isControlPressed = false; // in this step

bool Wants(const Component& component, int hooks)
{
    return component.IsActive() && component.Type().hooks & hooks;
}

// Climbs from the object itself through its parents to the first with an active component that has
// one of the hooks; null gives null.
SceneObject* TakerOf(SceneObject* object, int hooks)
{
    for (; object; object = object->Parent())
        for (const auto& component : object->Components())
            if (Wants(*component, hooks))
                return object;
    return nullptr;
}

// What is told may destroy or switch off anything, itself included.
void Tell(const Ref<SceneObject>& taker, Hook hook, Method method, PointerEvent& event)
{
    const Keep<SceneObject> object = taker.Get();
    // List and size are read anew in each round, as a hook may add or remove components and
    // iterators would not survive that.
    for (std::size_t i = 0; object && i < object->Components().size(); ++i) {
        const Keep<Component> component = object->Components()[i];
        if (Wants(*component, hook))
            Guard(*component, [&] { (component.get()->*method)(event); });
    }
}

void Begin(Press& press)
{
    SceneObject* const hit = press.event.target.Get();
    // These may be different objects: for a button within a scrolling list, the button can take
    // the click and the list the drag.
    press.pressed = TakerOf(hit, Hook::PointerDown | Hook::PointerUp);
    press.clicked = TakerOf(hit, Hook::PointerClick);
    press.dragged = TakerOf(hit, Hook::BeginDrag | Hook::Drag | Hook::EndDrag);
    const auto* const control = hit ? hit->GetInParents<Selectable>() : nullptr;
    press.isOnControl = control;
    // A press beside any control, or on one that is not interactable, clears the selection.
    s_selected = control && control->IsInteractable() ? control->Owner() : nullptr;
    if (s_selected)
        Guard("a press", [] { Pointers::OnSelected.Raise(*s_selected); });
    Tell(press.pressed, Hook::PointerDown, &Component::OnPointerDown, press.event);
}

void Move(Press& press)
{
    PointerEvent& event = press.event;
    if (!press.dragged)
        return;
    if (!event.isDragging) {
        // At a screen scale of 1.5 this takes 15 pixels, straight from the press. Once begun, a
        // drag goes on even if the finger comes back.
        if (glm::distance(event.position, event.pressPosition) < Tremble * Canvas::ScreenScale())
            return;
        event.isDragging = true;
        if (press.clicked != press.dragged)
            event.isEligibleForClick = false;
        // Told of the release now and then forgotten, so that End does not tell it again.
        if (press.pressed != press.dragged) {
            Tell(press.pressed, Hook::PointerUp, &Component::OnPointerUp, event);
            press.pressed = nullptr;
        }
        Tell(press.dragged, Hook::BeginDrag, &Component::OnBeginDrag, event);
    }
    Tell(press.dragged, Hook::Drag, &Component::OnDrag, event);
}

void End(Press& press)
{
    PointerEvent& event = press.event;
    // Comes before the click is decided, so OnPointerUp can still prevent it.
    Tell(press.pressed, Hook::PointerUp, &Component::OnPointerUp, event);
    // Of two buttons that two fingers press together the first counts: its answer may be about to take the other away.
    const bool isClick =
        event.isEligibleForClick && press.clicked && press.clicked == TakerOf(event.target.Get(), Hook::PointerClick);
    const auto* const control = isClick ? press.clicked->Get<Selectable>() : nullptr;
    const bool isPress = control && control->IsInteractable();
    // Only an interactable control reads and sets the flag; clicks on other things pass without
    // it.
    if (isClick && !(isPress && std::exchange(s_isControlPressed, true)))
        Tell(press.clicked, Hook::PointerClick, &Component::OnPointerClick, event);
    if (event.isDragging)
        Tell(press.dragged, Hook::EndDrag, &Component::OnEndDrag, event);
}

} // namespace

SceneObject* Pointers::ObjectAt(glm::vec2 screenPoint)
{
    if (SceneObject* const control = Canvas::ObjectAt(screenPoint))
        return control;
    const Camera* const camera = Camera::Main();
    if (!camera)
        return nullptr;
    const auto hit = Physics::Cast(camera->ScreenToRay(screenPoint), std::numeric_limits<float>::infinity(),
                                   ~(Layers::Mask(Physics::IgnoredLayer) | Layers::Mask(Physics::SceneryLayer)));
    return hit ? hit->collider->Owner() : nullptr;
}

// Hooks must not call this, since Begin, Move and End hold references into s_presses, which grows
// and shrinks here.
void Pointers::Step()
{
    s_isControlPressed = false;
    for (const Touch& touch : Input::Touches()) {
        if (touch.phase == TouchPhase::Stationary)
            continue;
        const auto press = std::ranges::find(s_presses, touch.finger, [](const Press& p) { return p.event.finger; });
        if (touch.phase == TouchPhase::Began) {
            Press& begun = press == s_presses.end() ? s_presses.emplace_back() : *press;
            begun = {};
            begun.event.finger = touch.finger;
            begun.event.position = begun.event.pressPosition = touch.position;
            begun.event.path = touch.path;
            begun.event.target = ObjectAt(touch.position);
            Begin(begun);
            continue;
        }
        if (press == s_presses.end())
            continue;
        PointerEvent& event = press->event;
        event.delta = touch.position - event.position;
        event.position = touch.position;
        event.path.insert(event.path.end(), touch.path.begin(), touch.path.end());
        event.target = ObjectAt(touch.position);
        // A release that also moved is first told as a move, so a drag gets the finger's last
        // place before it ends.
        if (event.delta != glm::vec2(0))
            Move(*press);
        if (touch.IsDown())
            continue;
        // The release and the end of a drag are still told, but no click.
        if (touch.phase == TouchPhase::Cancelled)
            event.isEligibleForClick = false;
        End(*press);
        s_presses.erase(press);
    }
}

SceneObject* Pointers::Selected()
{
    return s_selected.Get();
}

// Also true for a control that is not interactable, and false again once the press has ended.
bool Pointers::BeganOnControl(int finger)
{
    const auto press = std::ranges::find(s_presses, finger, [](const Press& p) { return p.event.finger; });
    return press != s_presses.end() && press->isOnControl;
}

// Asks only the interface, not the colliders that ObjectAt falls back on.
SceneObject* Pointers::Under(int finger)
{
    const Touch* const touch = Input::Find(finger);
    return Canvas::ObjectAt(touch ? touch->position : Input::PointerPosition());
}
