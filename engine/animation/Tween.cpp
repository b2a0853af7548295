/*
 * Moves values over time from one list of runs, s_running. A factory makes a Run and puts it on
 * the list, and the Tween it returns is a handle to that Run, which the chained setters go on to
 * fill in. StepAll then advances each run that isn't paused or waiting, reads its start value at
 * the first step past the delay, applies the eased share and, at the end, releases the follower
 * and calls back. Killing only sets the ended flag; StepAll sweeps such runs out after its loop.
 */
#include "engine/animation/Tween.h"

#include "engine/scene/Guard.h"
#include "engine/scene/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"

#include <algorithm>
#include <iterator>
#include <memory>
#include <stdexcept>
#include <utility>
#include <vector>

struct Tween::Run : Counted {
    Ref<Object> target;
    Apply apply;
    std::function<void()> begin; // takes the value to start from
    Easing easing = Easing::Linear;
    Curve curve; // in place of the easing, if it has points
    float delay = 0, seconds = 0;
    double time = 0; // also of one that goes on for days
    int passes = 1;
    bool thereAndBack = false, unscaled = false, paused = false, started = false, ended = false;
    bool waits = false; // for the one before
    Callback<> onStart, finished;
    Keep<Run> next;

    // Before its time, and all that were to come after it.
    void BreakOff()
    {
        // Only marks the runs and leaves the list alone, so a callback may kill tweens while
        // StepAll is going through it.
        for (Run* run = this; run; run = run->next.get())
            run->ended = true;
    }

    // Whom it would have called may hold this tween, and neither would ever be freed.
    void ForgetAll()
    {
        apply = nullptr;
        begin = nullptr;
        onStart = finished = {};
    }
};

namespace {

glm::vec3 Mix(const glm::vec3& a, const glm::vec3& b, float share)
{
    return a + (b - a) * share;
}
glm::quat Mix(const glm::quat& a, const glm::quat& b, float share)
{
    return glm::slerp(a, b, share);
}
float Mix(float a, float b, float share)
{
    return a + (b - a) * share;
}
Colour Mix(const Colour& a, const Colour& b, float share)
{
    return a.Mixed(b, share);
}

} // namespace

// Owns each run until it is swept out, so a tween goes on though nobody keeps its handle. The
// element type is Counted because Run is private to Tween and can't be named here.
static std::vector<Keep<Counted>> s_running;

Tween::Tween(Keep<Run> run)
    : m_run(run)
{
    s_running.emplace_back(std::move(run));
}

Tween::Run& Tween::Get() const
{
    // Needs a run. A default Tween has none, which is why IsRunning, Kill and SetPaused test m_run
    // first, while the setters expect a tween from a factory.
    return static_cast<Run&>(*m_run);
}

Tween Tween::Custom(Object* target, float seconds, Apply apply)
{
    const Keep<Run> run = new Run;
    run->target = target;
    run->seconds = seconds;
    run->apply = std::move(apply);
    return Tween(run);
}

Tween Tween::Value(Object* target, float from, float to, float seconds, std::function<void(float)> set)
{
    return Custom(target, seconds, [=, set = std::move(set)](float share) { set(from + (to - from) * share); });
}

template <class Target, class T, class Read, class Write>
Tween Tween::Between(Target* target, const T& to, float seconds, Read read, Write write)
{
    // Custom makes no such check: a run without a target is broken off at its first step and calls
    // nobody.
    if (!target)
        throw std::logic_error("a tween has nothing to move");
    // Shared by both lambdas: begin writes the start value that the other one reads. Until then it
    // merely holds a copy of the goal. Both use the bare target pointer, which relies on StepAll
    // testing run.target before it calls them.
    const auto from = std::make_shared<T>(to);
    Tween tween = Custom(target, seconds, [=](float share) { (target->*write)(Mix(*from, to, share)); });
    tween.Get().begin = [=] { *from = (target->*read)(); };
    return tween;
}

Tween Tween::Position(SceneObject* target, const glm::vec3& to, float seconds)
{
    return Between(target, to, seconds, &SceneObject::Position, &SceneObject::SetPosition);
}
Tween Tween::WorldPosition(SceneObject* target, const glm::vec3& to, float seconds)
{
    return Between(target, to, seconds, &SceneObject::WorldPosition, &SceneObject::SetWorldPosition);
}
Tween Tween::Rotation(SceneObject* target, const glm::quat& to, float seconds)
{
    return Between(target, to, seconds, &SceneObject::Rotation, &SceneObject::SetRotation);
}
Tween Tween::WorldRotation(SceneObject* target, const glm::quat& to, float seconds)
{
    return Between(target, to, seconds, &SceneObject::WorldRotation, &SceneObject::SetWorldRotation);
}
Tween Tween::Scale(SceneObject* target, const glm::vec3& to, float seconds)
{
    void (SceneObject::*const write)(const glm::vec3&) = &SceneObject::SetScale;
    return Between(target, to, seconds, &SceneObject::Scale, write);
}
Tween Tween::Alpha(CanvasGroup* target, float to, float seconds)
{
    return Between(target, to, seconds, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha);
}
Tween Tween::Tint(Graphic* target, const Colour& to, float seconds)
{
    return Between(target, to, seconds, &Graphic::Tint, &Graphic::SetTint);
}

Tween& Tween::Ease(Easing easing)
{
    Get().easing = easing;
    return *this;
}
Tween& Tween::Ease(Curve curve)
{
    Get().curve = std::move(curve);
    return *this;
}
Tween& Tween::After(float seconds)
{
    Get().delay = seconds;
    return *this;
}
Tween& Tween::Unscaled(bool unscaled)
{
    Get().unscaled = unscaled;
    return *this;
}
Tween& Tween::Repeat(int times, bool thereAndBack)
{
    Get().passes = times;
    Get().thereAndBack = thereAndBack;
    return *this;
}
Tween& Tween::OnStart(Callback<> started)
{
    Get().onStart = std::move(started);
    return *this;
}
Tween& Tween::Then(Callback<> finished)
{
    Get().finished = std::move(finished);
    return *this;
}
Tween& Tween::Then(const Tween& next)
{
    // The next one is on the list already, since its factory put it there; this flag holds it
    // still, and its delay doesn't count down meanwhile.
    next.Get().waits = true;
    Get().next = &next.Get();
    return *this;
}

bool Tween::IsRunning() const
{
    return m_run && !Get().ended;
}

void Tween::Kill()
{
    if (m_run)
        Get().BreakOff();
}

void Tween::SetPaused(bool paused)
{
    if (m_run)
        Get().paused = paused;
}

void Tween::KillAllOf(const Object* target)
{
    for (const auto& each : s_running)
        if (Run& run = static_cast<Run&>(*each); run.target == target && !run.ended)
            run.BreakOff();
}

void Tween::StepAll()
{
    const std::size_t count = s_running.size(); // one that is started now begins with the next frame
    for (std::size_t i = 0; i < count; ++i) {
        // A callback may start a tween and make the vector grow, which would leave a reference
        // into it dangling; hence the index and a counted copy.
        const Keep<Counted> keep = s_running[i];
        Run& run = static_cast<Run&>(*keep);
        if (!run.target && !run.ended)
            run.BreakOff();
        if (run.ended || run.paused || run.waits)
            continue;
        run.time += run.unscaled ? Time::MotionDelta() : Time::Delta();
        const double since = run.time - run.delay;
        if (since < 0)
            continue;
        const auto step = [&] {
            if (!run.started) {
                // The start value is read before onStart is called, so a change made during the
                // delay counts, but one made by onStart doesn't.
                run.started = true;
                if (run.begin)
                    run.begin();
                run.onStart();
            }
            // Passes done so far, with a fraction. With 2 seconds and Repeat(3, true), 3 seconds
            // give 1.5: pass 1 is odd, so its share of 0.5 is counted backwards. At 6 seconds it
            // is over, held to pass 2 with share 1, and stops at the goal; Repeat(2, true) would
            // stop on pass 1, back at the start. Without a length, all passes count as done at
            // once.
            const double passed = run.seconds > 0 ? since / run.seconds : run.passes < 0 ? 1 : run.passes;
            const bool over = run.passes >= 0 && passed >= run.passes;
            const int pass = over ? std::max(run.passes - 1, 0) : static_cast<int>(passed);
            float share = over ? 1 : static_cast<float>(passed - pass);
            if (run.thereAndBack && pass % 2 == 1)
                share = 1 - share;
            // The share is mirrored before it is eased, so the way back retraces the same curve.
            // Without the colons the name would find the member Ease.
            run.apply(run.curve.points.empty() ? ::Ease(run.easing, share) : run.curve.At(share));
            if (over && !run.ended) {
                // Set before the callback, which therefore finds IsRunning false. The test above
                // keeps a tween that was killed by its own apply from calling finished.
                run.ended = true;
                // A follower further down the list takes its first step in this same pass, one
                // further up in the next.
                if (run.next)
                    run.next->waits = false;
                run.finished();
            }
        };
        auto* const component = dynamic_cast<Component*>(run.target.Get());
        const bool going = component ? Guard(*component, step) : Guard("a tween", step);
        // A run that had already finished is left alone, as its follower has been released and may
        // go on.
        if (!going && !run.ended)
            run.BreakOff();
    }
    // Keeps the others in the order they were started, and the ended ones whole, so that they can
    // still be moved out.
    const auto over = std::stable_partition(s_running.begin(), s_running.end(),
                                            [](const auto& run) { return !static_cast<Run&>(*run).ended; });
    const std::vector ended(std::make_move_iterator(over), std::make_move_iterator(s_running.end()));
    s_running.erase(over, s_running.end());
    for (const auto& run : ended) // who is freed by it may start or kill others
        static_cast<Run&>(*run).ForgetAll();
}

void Tween::Clear()
{
    // The list is emptied first, so whatever is started while the callbacks are freed lands in a
    // new one. No finished is called.
    for (const auto& run : std::exchange(s_running, {}))
        static_cast<Run&>(*run).ForgetAll();
}
