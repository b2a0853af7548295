#pragma once

#include "engine/scene/Component.h"

#include <functional>

// Brings work from other threads to the main thread, and sends work away from it.
class ActionsDispatcher : public Component {
public:
    using Action = std::function<void()>;

    // Before the first scene, on the main thread.
    static void Initialize();
    static ActionsDispatcher* Instance();

    // On the main thread at once; from any other one with the next frame, in the order in which they come.
    static void RunOnMainThread(Action action);
    // On one of a few threads that wait for such work. The action must own all it touches: the game may end before it
    // does.
    static void RunAsync(Action action);

    void OnFrame() override;

private:
    BOOST_DESCRIBE_CLASS(ActionsDispatcher, (Component), (), (), ())
};
