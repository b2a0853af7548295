/*
 * Starts, resumes and ends the routines of components. A step resumes the innermost coroutine,
 * which runs until a Wait stores itself in the RoutineRun; StepFrame and StepEndOfFrame later
 * check that wait and step again. Ended runs stay in m_running until the end of StepFrame, so
 * stopping one never shifts the list under a loop that steps it.
 */
#include "engine/scene/Routines.h"

#include "engine/scene/Guard.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

std::coroutine_handle<> Routine::Finish::await_suspend(Handle finished) noexcept
{
    const auto& promise = finished.promise();
    // Without a caller this is the outermost coroutine: control goes back to Step, and the frame
    // stays suspended, so done() and the stored error can still be read. With one, the caller goes
    // on in the same step.
    if (!promise.caller)
        return std::noop_coroutine();
    promise.run->current = promise.caller;
    return promise.caller;
}

void Wait::await_suspend(Routine::Handle waiting)
{
    RoutineRun& run = *waiting.promise().run;
    run.current = waiting;
    run.waitingSince = Time::Frame();
    // Seconds(0.5) at 10.0 on the scaled clock gives 10.5. For waits without a time the value is
    // not looked at.
    run.wakeAt = seconds + (kind == Kind::Real ? Time::RealSinceStart() : Time::SinceStart());
    run.wait = std::move(*this);
}

bool RoutineHandle::IsRunning() const
{
    return m_run && !static_cast<const RoutineRun&>(*m_run).ended;
}

void RoutineHandle::Stop()
{
    if (m_run)
        Routines::Stop(static_cast<RoutineRun&>(*m_run));
}

RoutineHandle Routines::Start(Component& owner, Routine routine)
{
    const Keep<RoutineRun> run = new RoutineRun;
    run->owner = &owner;
    run->routine = std::move(routine);
    run->current = run->routine.m_handle;
    if (!run->current)
        return {};
    // Must come before the first step, since a Wait reaches its run through the promise.
    run->current.promise().run = run.get();
    m_running.push_back(run);
    Step(*run);
    RoutineHandle handle;
    handle.m_run = run;
    return handle;
}

void Routines::Stop(RoutineRun& run)
{
    run.ended = true;
    // A coroutine can't be destroyed while it executes. During a step only the flag is set, and
    // Step calls Stop again afterwards.
    if (!run.stepping) {
        // What the routine's own variables do when they go may reach this run again.
        const Keep<RoutineRun> keep = &run;
        // Taken out of the run first, so a second Stop from a destructor finds nothing left to
        // destroy. Nested routines go too, as they live in the frames of their callers.
        const Routine ending = std::move(run.routine);
        run.wait = {};
        run.owner = nullptr;
    }
}

void Routines::StopAllOf(const Component& owner)
{
    // Goes by index and holds each run, because stopping one can start others and make the vector
    // move.
    for (std::size_t i = 0; i < m_running.size(); ++i)
        if (const Keep<RoutineRun> run = m_running[i]; run->owner == &owner)
            Stop(*run);
}

void Routines::StopInactive()
{
    for (std::size_t i = 0; i < m_running.size(); ++i)
        if (const Keep<RoutineRun> run = m_running[i]; run->owner && !run->owner->Owner()->IsActive())
            Stop(*run);
}

void Routines::Step(RoutineRun& run)
{
    run.stepping = true;
    run.current.resume();
    run.stepping = false;
    if (run.routine.m_handle.done()) {
        run.ended = true;
        // The error is copied out of the promise, because OnFailed may stop this run and destroy
        // the frame.
        if (const auto error = run.routine.m_handle.promise().error)
            Guard(*run.owner, [&] { std::rethrow_exception(error); });
    }
    if (run.ended)
        Stop(run);
}

void Routines::StepFrame()
{
    const std::size_t count = m_running.size(); // one that starts now had its first step
    for (std::size_t i = 0; i < count; ++i) {
        const Keep<RoutineRun> keep = m_running[i];
        RoutineRun& run = *keep;
        if (run.ended || run.waitingSince == Time::Frame())
            continue;
        bool due = false;
        switch (run.wait.kind) {
        case Wait::Kind::Frame: due = true; break;
        case Wait::Kind::Scaled: due = Time::SinceStart() + Time::Hair >= run.wakeAt; break;
        case Wait::Kind::Real: due = Time::RealSinceStart() + Time::Hair >= run.wakeAt; break;
        case Wait::Kind::EndOfFrame: break;
        case Wait::Kind::Condition:
            // A condition that throws ends its routine, and the component hears of it through
            // Guard.
            if (!Guard(*run.owner, [&] { due = run.wait.condition(); }))
                Stop(run);
            break;
        }
        if (due)
            Step(run);
    }
    std::erase_if(m_running, [](const Keep<RoutineRun>& run) { return run->ended; });
}

void Routines::StepEndOfFrame()
{
    const std::size_t count = m_running.size();
    for (std::size_t i = 0; i < count; ++i) {
        const Keep<RoutineRun> keep = m_running[i];
        RoutineRun& run = *keep;
        // There is no check of waitingSince here: a wait begun in this frame also ends in this
        // frame.
        if (!run.ended && run.wait.kind == Wait::Kind::EndOfFrame)
            Step(run);
    }
}

void Routines::Clear()
{
    while (!m_running.empty()) {
        Stop(*m_running.back());
        m_running.pop_back();
    }
}
