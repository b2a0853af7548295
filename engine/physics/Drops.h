#pragma once

#include "engine/core/Event.h"
#include "engine/drawing/SoftMass.h"
#include "engine/physics/Collider.h"

#include <glm/vec2.hpp>

// Soft drops that fall and stick where they land: slime, cream, chalk dust. From then on they go along with what they
// hit, and away with it; they run down it, and where it ends hang from it in threads until they fall again. To the eye
// all of them are one soft mass.
//
//     slime->SetPouring(true);                     // m_perSecond of them, from where the object is
//     cream->Burst(30, hit.point, hit.normal);     // a splash, away from the wall and as fast as m_push
//     chalk->Stick(*hit.collider, hit.point);      // one that has landed already
//
//     slime->OnTouched += {this, &Bucket::Count};  // how many drops touch a limb
//
// Chance makes no two alike, and a run with the same seed shows the same ones.
class Drops : public SoftMass {
public:
    // After a fixed step, for each collider that drops lie on or run down: how many. A child that is poured on for some
    // seconds collects thousands.
    Event<Collider&, int> OnTouched;

    void SetPouring(bool pouring) { m_isPouring = pouring; }
    void Burst(int count, const glm::vec3& from, const glm::vec3& direction);
    void Stick(Collider& to, const glm::vec3& point);
    void Clear() { m_drops.clear(); }
    int Count() const { return static_cast<int>(m_drops.size()); }

    void CopyBalls(std::vector<SoftBall>& to) const override;

    void OnFixedStep() override;
    void OnDisabled() override;

private:
    enum class State { Poured, Falls, Lies, Hangs };
    struct Drop {
        int number = 0; // since the first
        State state = State::Poured;
        Ref<Collider> on; // that it lies on or hangs from
        glm::vec3 place{0}, tail{0}; // in the world, or in the space of what it is on
        glm::vec3 speed{0};
        float size = 0; // its radius when it falls
        float age = 0; // seconds in this state
        float life = 0; // seconds on what it hit
        float haste = 1; // how much faster than others it floats and runs
        float thread = 0; // how long the thread is on which it hangs

        bool Flies() const { return state == State::Poured || state == State::Falls; }
    };

    struct Obstacle {
        Collider* collider;
        Bounds bounds;
    };

    void Add(const glm::vec3& from, const glm::vec3& speed);
    void Fall(Drop& drop, const std::vector<Obstacle>& near);
    void Run(Drop& drop, const std::vector<Obstacle>& near);
    void BeginToHang(Drop& drop, const std::vector<Obstacle>& near);
    void Hang(Drop& drop);
    void Land(Drop& drop, Collider& on, const SurfacePoint& at);
    float RadiusOf(const Drop& drop) const;

    // Where a range stands, each has its own value from the first to the second number.
    bool m_isPouring = false;
    float m_perSecond = 60; // while it pours
    int m_strands = 0; // into which it flows together as it falls; without any, each drop is alone
    glm::vec3 m_mouth{0.05f, 0, 0.05f}; // size of the place they pour from
    glm::vec3 m_push{0}; // how fast they start, along the axes of the object
    float m_spread = 0.3f; // and how much faster, in any direction
    float m_gravity = 9.8f;
    float m_drag = 0; // of the air: the larger, the sooner they only float
    glm::vec2 m_size{0.015f, 0.028f}; // radius
    float m_flat = 1.3f; // how much wider they are once they lie
    float m_flow = 0; // metres a second, down an upright wall; 0 stays where it hit
    float m_dries = 3; // seconds after which it runs half as fast
    float m_thread = 0.1f; // metres, at the most
    glm::vec2 m_stays{8, 12}; // seconds
    int m_most = 700; // drops; the oldest go first

    std::vector<Drop> m_drops; // the oldest first
    float m_due = 0; // part of the next one
    int m_count = 0; // so far

    BOOST_DESCRIBE_CLASS(Drops, (SoftMass), (OnTouched, SetPouring), (),
                         (m_isPouring, m_perSecond, m_strands, m_mouth, m_push, m_spread, m_gravity, m_drag, m_size,
                          m_flat, m_flow, m_dries, m_thread, m_stays, m_most))
};
