#pragma once

#include "engine/scene/Routines.h"
#include "engine/scene/SceneObject.h"

#include <array>
#include <span>
#include <string_view>
#include <utility>
#include <vector>

// All scene objects that live, and the part of a frame that is theirs. There is one at a time; a test makes its own.
class World {
public:
    World();
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    static World& Get();

    // The steps of a frame, in the order of the calls. Input and interface events come before them, animators between
    // the routines and the late frames, drawing before the end.
    void RunStarted();
    int TakeFixedSteps(); // how many are due
    void RunFixedStep();
    void RunFrames();
    void RunRoutines() { m_routines.StepFrame(); }
    void RunLateFrames();
    void RunEndOfFrame(); // end-of-frame waits, then destructions

    void SendFocus(bool focused);
    void SendQuit();
    bool IsQuitting() const { return m_quitting; }

    std::span<SceneObject* const> Roots() const { return m_roots; }
    // The first component of a type, in tree order.
    template <class T> T* FindFirst(bool inactiveToo = false) const;
    // An object anywhere by its name, or by a path that may begin at any object: "Panel/Title".
    SceneObject* Find(std::string_view path, bool inactiveToo = false) const;

    // Destroys, between two frames, what does not survive scene loads.
    void DestroyScene();

private:
    friend class Component;
    friend class SceneObject;

    template <class... Params, class... Args>
    void Run(ComponentType::Hook hook, void (Component::*method)(Params...), Args... args);
    std::vector<Component*>& Listeners(ComponentType::Hook hook);

    void UpdateActive(SceneObject& top);
    void UpdateEnabled(Component& component);
    void DestroyTree(SceneObject& top);
    void Bury();

    std::vector<SceneObject*> m_roots;
    std::vector<Keep<SceneObject>> m_doomed; // to destroy at the end of the frame
    std::vector<std::pair<double, Ref<SceneObject>>> m_doomedLater;
    std::vector<Keep<SceneObject>> m_dead; // their memory outlives the frame
    std::vector<Keep<Component>> m_deadComponents; // whose object lives
    std::vector<Keep<Component>> m_toStart;
    std::array<std::vector<Component*>, 5> m_listeners; // by hook; who no longer listens goes at the end of the frame
    Routines m_routines;
    double m_fixedTimeLeft = 0;
    bool m_quitting = false;
};

template <class T> T* World::FindFirst(bool inactiveToo) const
{
    for (const SceneObject* root : m_roots)
        if (T* const found = root->GetInChildren<T>(inactiveToo))
            return found;
    return nullptr;
}
