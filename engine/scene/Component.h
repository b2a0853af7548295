#pragma once

#include "engine/core/Object.h"
#include "engine/core/Ref.h"
#include "engine/scene/Routine.h"

#include <boost/describe/class.hpp>

#include <cstdint>

class SceneObject;
struct ComponentType;
struct PointerEvent;

// A piece of behaviour on a scene object. Derive from it, describe the fields that content may set, and name the class
// in its room's list of component types. CONTRIBUTING.md shows one.
//
// The hooks, in the order of a life:
//   OnCreated    once, when the object is first active, inside the call that made or activated it
//   OnEnabled    each time the component becomes active and enabled
//   OnStarted    once, before its first frame, unless somebody has destroyed it since; by then it has been configured
//   OnFixedStep  in even steps of Time::FixedDelta, before the frame
//   OnFrame      every frame
//   OnLateFrame  every frame, after all OnFrame, routines and animators
//   OnDisabled   each time it stops being active and enabled
//   OnDestroyed  once, if it was ever created
// OnFocus and OnQuit tell what the player's device does; losing the focus means pause. The pointer and drag hooks tell
// of a finger on the object: see PointerEvent.
//
// Only hooks that a class overrides cost anything. An error that leaves one is logged and ends only that hook; OnFailed
// tells so, for who can't do without it.
class Component : public Object {
public:
    // The object this component is on; never null, though it may be dead when the component is.
    SceneObject* Owner() const { return m_owner.get(); }

    bool IsEnabled() const { return m_enabled; }
    void SetEnabled(bool enabled);
    // Enabled, and its object active with all above it.
    bool IsActive() const { return m_running; }

    // Takes this one away, not its neighbours: the hooks run at once, and the memory outlives the frame.
    void DestroyNow();

    // Runs the first step at once. The routine ends with this component, and for good when its object is deactivated;
    // switching off only the component does not stop it. On an inactive object nothing starts, and an error is logged.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutines();

    // A component of this type on the same object, or null.
    template <class T> T* Get() const;

    const ComponentType& Type() const { return *m_type; }

    virtual void OnCreated() { }
    virtual void OnEnabled() { }
    virtual void OnStarted() { }
    virtual void OnFixedStep() { }
    virtual void OnFrame() { }
    virtual void OnLateFrame() { }
    virtual void OnDisabled() { }
    virtual void OnDestroyed() { }
    virtual void OnFocus(bool /*focused*/) { }
    virtual void OnQuit() { }

    virtual void OnPointerDown(PointerEvent&) { }
    virtual void OnPointerUp(PointerEvent&) { }
    virtual void OnPointerClick(PointerEvent&) { }
    virtual void OnBeginDrag(PointerEvent&) { }
    virtual void OnDrag(PointerEvent&) { }
    virtual void OnEndDrag(PointerEvent&) { }

    // Described fields were written from outside: by a template or by an animator.
    virtual void OnFieldsChanged() { }

    // An error has ended one of its hooks or routines, and stands in the log.
    virtual void OnFailed() { }

private:
    friend class SceneObject;
    friend class World;

    Keep<SceneObject> m_owner;
    const ComponentType* m_type = nullptr;
    bool m_enabled = true;
    bool m_created = false;
    bool m_running = false; // between OnEnabled and OnDisabled
    bool m_started = false;
    std::uint8_t m_listed = 0; // the world's hook lists that hold it

    BOOST_DESCRIBE_CLASS(Component, (), (), (), (m_enabled))
};

// For Guard: the log says which component failed, where it is, and which field of its gave nothing.
void TellOfError(Component& where);
