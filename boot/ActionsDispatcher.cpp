/*
 * Carries actions between threads. Those for the main thread wait in a backlog under a mutex until
 * the dispatcher's OnFrame runs them, and those for elsewhere go to a pool of four threads.
 * Initialize has to come first, since it notes which thread is the main one.
 */
#include "boot/ActionsDispatcher.h"

#include "engine/scene/Guard.h"
#include "engine/scene/SceneObject.h"

#include <boost/asio/post.hpp>
#include <boost/asio/thread_pool.hpp>

#include <atomic>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

namespace {

// Never freed: a thread may still add to it while the program ends.
struct Backlog {
    std::mutex mutex;
    std::vector<ActionsDispatcher::Action> actions;
    // Lets OnFrame pass without taking the lock when nothing waits, as in most frames.
    std::atomic<bool> isQueued = false;
};
Backlog& s_backlog = *new Backlog;

std::vector<ActionsDispatcher::Action> s_running; // swapped with the backlog, so that neither grows anew each frame
std::thread::id s_mainThread;
Ref<ActionsDispatcher> s_instance;

} // namespace

void ActionsDispatcher::Initialize()
{
    if (s_instance)
        return;
    s_mainThread = std::this_thread::get_id();
    SceneObject* const object = SceneObject::Create("ActionsDispatcher");
    object->SurviveSceneLoads();
    s_instance = object->Add<ActionsDispatcher>();
}

ActionsDispatcher* ActionsDispatcher::Instance()
{
    return s_instance.Get();
}

void ActionsDispatcher::RunOnMainThread(Action action)
{
    // Runs before anything still in the backlog, and unlike there without a Guard: an exception
    // reaches the caller.
    if (std::this_thread::get_id() == s_mainThread) {
        action();
        return;
    }
    const std::lock_guard lock(s_backlog.mutex);
    s_backlog.actions.push_back(std::move(action));
    s_backlog.isQueued = true;
}

void ActionsDispatcher::RunAsync(Action action)
{
    static auto& s_pool = *new boost::asio::thread_pool(4); // never freed, like the backlog
    boost::asio::post(s_pool, [action = std::move(action)] { Guard("an action beside the game", action); });
}

void ActionsDispatcher::OnFrame()
{
    if (!s_backlog.isQueued)
        return;
    {
        // The lock is held for the swap alone. Actions may therefore call RunOnMainThread, and
        // what other threads add meanwhile waits for the next frame.
        const std::lock_guard lock(s_backlog.mutex);
        s_running.swap(s_backlog.actions);
        s_backlog.isQueued = false;
    }
    for (const Action& action : s_running)
        Guard("an action for the main thread", action);
    s_running.clear();
}
