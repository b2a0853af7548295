#pragma once

#include "engine/core/Object.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <type_traits>
#include <utility>

class Component;
struct RoutineRun;

// Work that goes on over many frames, written top to bottom as a coroutine:
//
//     Routine SchoolBell::Ring(int strokes)
//     {
//         for (int i = 0; i < strokes; ++i) {
//             m_animator->Play("Swing");
//             co_await Seconds(m_secondsBetweenStrokes);
//         }
//     }
//     bell->StartRoutine(bell->Ring(3));
//
// Take parameters by value, and never make a capturing closure a coroutine: both would point to what is gone by the
// second step. Waiting for another routine runs it as a part of this one: `co_await Ring(3)`.
class [[nodiscard]] Routine {
public:
    struct promise_type {
        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        auto final_suspend() noexcept { return Finish{}; }
        void return_void() { }
        void unhandled_exception() { error = std::current_exception(); }

        RoutineRun* run = nullptr;
        std::coroutine_handle<promise_type> caller;
        std::exception_ptr error;
    };
    using Handle = std::coroutine_handle<promise_type>;

    Routine() = default;
    Routine(Routine&& other) noexcept
        : m_handle(std::exchange(other.m_handle, {}))
    {
    }
    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(m_handle, other.m_handle);
        return *this;
    }
    ~Routine()
    {
        if (m_handle)
            m_handle.destroy();
    }

    struct Nested;
    Nested operator co_await() &&;

private:
    friend class Routines;

    struct Finish {
        bool await_ready() noexcept { return false; }
        std::coroutine_handle<> await_suspend(Handle finished) noexcept;
        void await_resume() noexcept { }
    };

    explicit Routine(Handle handle)
        : m_handle(handle)
    {
    }

    Handle m_handle;
};

// What a routine can wait for. The first step after a wait comes at the earliest in the next frame (or, for EndOfFrame,
// after this frame was drawn).
struct Wait {
    enum class Kind { Frame, Scaled, Real, EndOfFrame, Condition };

    Kind kind = Kind::Frame;
    double seconds = 0;
    std::function<bool()> condition = {};

    bool await_ready() const noexcept { return false; }
    void await_suspend(Routine::Handle waiting);
    void await_resume() const noexcept { }
};

inline Wait NextFrame()
{
    return {};
}
inline Wait EndOfFrame()
{
    return {Wait::Kind::EndOfFrame};
}
inline Wait Seconds(double seconds)
{
    return {Wait::Kind::Scaled, seconds};
}
inline Wait RealSeconds(double seconds)
{
    return {Wait::Kind::Real, seconds};
}
// The condition may refer to the routine's own variables, which outlive the wait.
template <class Condition> Wait Until(Condition condition)
{
    static_assert(std::is_trivially_destructible_v<Condition>,
                  "capture by reference: GCC 12 destroys twice what a closure within a co_await holds");
    return {Wait::Kind::Condition, 0, std::move(condition)};
}

// Until what was started has ended: a tween, a state of an animator, another routine.
//
//     co_await Finished(Tween::Position(coin, purse, 0.4f));
template <class Started> Wait Finished(const Started& started)
{
    return {Wait::Kind::Condition, 0, [started] { return !started.IsRunning(); }};
}

// A started routine. Stopping it from inside its own step lets the step run on to its next wait.
class RoutineHandle {
public:
    bool IsRunning() const;
    void Stop();

    friend bool operator==(const RoutineHandle&, const RoutineHandle&) = default;

private:
    friend class Routines;

    Keep<Counted> m_run; // a RoutineRun
};

struct Routine::Nested {
    Routine routine;

    bool await_ready() const noexcept { return !routine.m_handle; }
    Handle await_suspend(Handle caller) noexcept
    {
        routine.m_handle.promise().run = caller.promise().run;
        routine.m_handle.promise().caller = caller;
        return routine.m_handle;
    }
    void await_resume() const
    {
        if (routine.m_handle && routine.m_handle.promise().error)
            std::rethrow_exception(routine.m_handle.promise().error);
    }
};

inline Routine::Nested Routine::operator co_await() &&
{
    return {std::move(*this)};
}
