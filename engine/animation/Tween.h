#pragma once

#include "engine/animation/Easing.h"
#include "engine/core/Callback.h"
#include "engine/core/Colour.h"
#include "engine/core/Curve.h"
#include "engine/core/Ref.h"
#include "engine/scene/SceneObject.h"

#include <functional>

class CanvasGroup;
class Graphic;

// One change from here to there over some seconds, started by code; what a designer would change is a clip instead.
//
//     Tween::Scale(coin, glm::vec3(1.2f), 0.1f).Ease(Easing::OutBack).Then({this, &Purse::Settle});
//
// It begins at the next step of the tweens, after routines and before animators, from the value of that moment. It ends
// with its target, without a word. Killing one leaves the value where it is and calls nobody.
class Tween {
public:
    using Apply = std::function<void(float share)>;

    static Tween Position(SceneObject* target, const glm::vec3& to, float seconds);
    static Tween WorldPosition(SceneObject* target, const glm::vec3& to, float seconds);
    static Tween Rotation(SceneObject* target, const glm::quat& to, float seconds); // the short way
    static Tween WorldRotation(SceneObject* target, const glm::quat& to, float seconds);
    static Tween Scale(SceneObject* target, const glm::vec3& to, float seconds);
    static Tween Alpha(CanvasGroup* target, float to, float seconds);
    static Tween Tint(Graphic* target, const Colour& to, float seconds);
    // Calls with the share of the way, at the end with 1; ends with the target's life.
    static Tween Custom(Object* target, float seconds, Apply apply);
    // Nothing but a wait.
    static Tween Delay(Object* target, float seconds)
    {
        return Custom(target, seconds, [](float) {});
    }
    // Any float, through a way to set it.
    static Tween Value(Object* target, float from, float to, float seconds, std::function<void(float)> set);

    Tween() = default;

    Tween& Ease(Easing easing); // else it goes at an even pace
    Tween& Ease(Curve curve); // as a designer has drawn it, in points of time and way
    Tween& After(float seconds); // waits first
    Tween& Unscaled(bool unscaled = true); // goes on while the game's clock stands still
    Tween& Repeat(int times, bool thereAndBack = false); // -1 for ever
    Tween& OnStart(Callback<> started);
    Tween& Then(Callback<> finished);
    // The next one begins when this one has finished, and is killed with it.
    Tween& Then(const Tween& next);

    bool IsRunning() const;
    void Kill();
    void SetPaused(bool paused);

    static void KillAllOf(const Object* target);

    // The engine's turn in a frame.
    static void StepAll();
    static void Clear();

private:
    struct Run;

    explicit Tween(Keep<Run> run);
    template <class Target, class T, class Read, class Write>
    static Tween Between(Target* target, const T& to, float seconds, Read read, Write write);

    Keep<Counted> m_run;
    Run& Get() const;
};
