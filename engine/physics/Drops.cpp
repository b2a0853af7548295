/*
 * Moves soft drops once per fixed step and turns them into balls for the soft mass. OnFixedStep
 * pours new ones, drops those that are done, asks Physics::Around once for the colliders near them
 * all, and then lets Fall, Run or Hang act by state. In flight, place and tail are world
 * positions; on a collider they are local to its object, so every change of what a drop is on
 * needs ToWorld before it and FromWorld after it. CopyBalls reads the same list.
 */
#include "engine/physics/Drops.h"

#include "engine/core/Random.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"

#include <glm/geometric.hpp>
#include <glm/vector_relational.hpp>

#include <algorithm>
#include <cmath>

namespace {

constexpr float Swells = 0.12f, Goes = 0.6f; // seconds
constexpr float Lowest = -3; // metres under everything

float Within(glm::vec2 range)
{
    return Random::Between(range.x, range.y);
}

// An even height and an even turn spread the directions evenly over the sphere; two even angles
// would crowd them at the poles.
glm::vec3 AnyDirection()
{
    const float height = Random::Between(-1.0f, 1.0f), turn = Random::Between(0.0f, 6.2832f);
    const float across = std::sqrt(1 - height * height);
    return {across * std::cos(turn), height, across * std::sin(turn)};
}

glm::vec3 ToWorld(const Ref<Collider>& on, const glm::vec3& place)
{
    return on ? glm::vec3(on->Owner()->WorldMatrix() * glm::vec4(place, 1)) : place;
}

// Needs a collider, while ToWorld takes none to mean that the place is a world one already.
glm::vec3 FromWorld(const Ref<Collider>& on, const glm::vec3& place)
{
    return glm::vec3(glm::inverse(on->Owner()->WorldMatrix()) * glm::vec4(place, 1));
}

bool IsNear(const Bounds& bounds, const glm::vec3& place, float distance)
{
    return glm::all(glm::lessThan(bounds.min - distance, place))
        && glm::all(glm::lessThan(place, bounds.max + distance));
}

} // namespace

void Drops::Add(const glm::vec3& from, const glm::vec3& speed)
{
    // Numbers grow and new drops go to the end, so m_drops stays sorted by number, which the
    // binary search in CopyBalls relies on.
    m_drops.push_back({.number = m_count++,
                       .place = from,
                       .tail = from,
                       .speed = speed + AnyDirection() * Random::Between(0.0f, m_spread),
                       .size = Within(m_size),
                       .life = Within(m_stays),
                       .haste = Random::Between(0.5f, 1.5f),
                       .thread = Random::Between(0.2f, 1.0f) * m_thread});
}

void Drops::Burst(int count, const glm::vec3& from, const glm::vec3& direction)
{
    for (; count > 0; --count)
        Add(from, direction * glm::length(m_push));
}

void Drops::Stick(Collider& to, const glm::vec3& point)
{
    Add(point, {});
    Land(m_drops.back(), to, to.Nearest(point));
}

void Drops::OnDisabled()
{
    SoftMass::OnDisabled();
    Clear();
    m_due = 0;
}

void Drops::OnFixedStep()
{
    constexpr float Step = Time::FixedDelta;
    if (m_isPouring) {
        // The fraction is carried over: at 90 a second and 60 steps a second, one and two drops
        // come by turns.
        m_due += m_perSecond * Step;
        for (; m_due >= 1; --m_due) {
            const glm::vec3 at = m_mouth
                * glm::vec3(Random::Between(-0.5f, 0.5f), Random::Between(-0.5f, 0.5f), Random::Between(-0.5f, 0.5f));
            // The matrix lets the mouth grow with the object, but the push is only rotated, so
            // scale doesn't change the speed.
            Add(glm::vec3(Owner()->WorldMatrix() * glm::vec4(at, 1)), Owner()->WorldRotation() * m_push);
        }
    }
    if (m_drops.empty())
        return;

    // From here to the end of the step, a drop that doesn't fly has a collider, so the calls below
    // may use drop.on unchecked.
    std::erase_if(m_drops, [](const Drop& drop) {
        if (drop.Flies())
            return drop.place.y < Lowest;
        return drop.age > drop.life || !drop.on || !drop.on->Owner()->IsActive();
    });

    Bounds all;
    for (const Drop& drop : m_drops) {
        const glm::vec3 place = ToWorld(drop.on, drop.place);
        // The margin has to exceed the 0.09 m within which BeginToHang looks for another surface.
        all.Add({place - 0.1f, place + 0.1f});
    }
    std::vector<Obstacle> near;
    for (Collider* const collider : Physics::Around(all))
        near.push_back({collider, collider->WorldBounds()});
    // With 750 drops and a limit of 700, the first 50 get at most 0.6 s more. As age grows, the
    // minimum keeps the end that was set first.
    const auto old = m_drops.size() - std::min(m_drops.size(), static_cast<std::size_t>(m_most));
    for (std::size_t i = 0; i < m_drops.size(); ++i) {
        Drop& drop = m_drops[i];
        drop.age += Step;
        if (i < old)
            drop.life = std::min(drop.life, drop.age + Goes);
        if (drop.Flies())
            Fall(drop, near);
        else if (drop.state == State::Hangs)
            Hang(drop);
        else if (m_flow > 0 && drop.on->IsActive())
            Run(drop, near);
    }

    if (OnTouched.Count() == 0)
        return;
    // Counted in full before anyone is told, so a listener may call Clear or Stick without
    // changing m_drops under a loop. Hanging drops count too.
    std::vector<std::pair<Keep<Collider>, int>> touched;
    for (const Drop& drop : m_drops)
        if (drop.on && drop.on->IsActive()) {
            const auto known =
                std::ranges::find(touched, drop.on.Get(), [](const auto& each) { return each.first.get(); });
            if (known == touched.end())
                touched.emplace_back(drop.on.Get(), 1);
            else
                ++known->second;
        }
    for (const auto& [collider, count] : touched)
        OnTouched.Raise(*collider, count);
}

void Drops::Fall(Drop& drop, const std::vector<Obstacle>& near)
{
    // Drag settles a drop at m_gravity * haste / m_drag: with 9.8 and 4.9, one of haste 1 ends up
    // falling at 2 m/s.
    drop.speed += (glm::vec3(0, -m_gravity, 0) - drop.speed * (m_drag / drop.haste)) * Time::FixedDelta;
    drop.place += drop.speed * Time::FixedDelta;
    drop.tail = drop.place - drop.speed * std::min(drop.age, 0.02f);
    for (const auto& [collider, bounds] : near)
        if (IsNear(bounds, drop.place, drop.size))
            if (const SurfacePoint surface = collider->Nearest(drop.place); surface.distance < drop.size / 2) {
                Land(drop, *collider, surface);
                return;
            }
}

void Drops::Land(Drop& drop, Collider& on, const SurfacePoint& at)
{
    // Taken to the world while drop.on is still the old one; after the change it would be read in
    // the wrong space.
    const glm::vec3 tail = ToWorld(drop.on, drop.tail);
    drop.state = State::Lies;
    drop.on = &on;
    drop.place = FromWorld(drop.on, at.point);
    drop.tail = FromWorld(drop.on, tail);
    drop.speed = {};
    // The stay counts from here, so a drop that lands again out of BeginToHang starts it anew.
    drop.age = 0;
}

// Along the surface, as steep as it is there; from one limb to the next where they meet.
void Drops::Run(Drop& drop, const std::vector<Obstacle>& near)
{
    const glm::vec3 place = ToWorld(drop.on, drop.place), tail = ToWorld(drop.on, drop.tail);
    SurfacePoint surface = drop.on->Nearest(place);
    // The surface faces down by more than about 27 degrees past upright.
    if (surface.normal.y < -0.45f) {
        BeginToHang(drop, near);
        return;
    }
    // Down without its part along the normal: full length on an upright wall, 0.8 where normal.y
    // is 0.6, nothing on a level top.
    const glm::vec3 down = glm::vec3(0, -1, 0) + surface.normal * surface.normal.y;
    const float speed = m_flow * drop.haste * std::exp2(-drop.age / m_dries);
    surface = drop.on->Nearest(place + down * speed * Time::FixedDelta);
    // Being inside another collider hands the drop over. Unlike Land this keeps its age, so it
    // goes on drying and its stay isn't prolonged.
    for (const auto& [other, bounds] : near)
        if (drop.on != other && IsNear(bounds, surface.point, 0))
            if (const SurfacePoint there = other->Nearest(surface.point); there.distance < 0) {
                drop.on = other;
                surface = there;
            }
    drop.place = FromWorld(drop.on, surface.point);
    // The tail closes a twentieth of the gap each step, which draws the drop out into a streak.
    drop.tail = FromWorld(drop.on, glm::mix(tail, surface.point, 0.05f));
}

// Where one hangs already, the next ones make its thread longer.
void Drops::BeginToHang(Drop& drop, const std::vector<Obstacle>& near)
{
    constexpr float Near = 0.045f; // metres
    const glm::vec3 place = ToWorld(drop.on, drop.place);
    for (const auto& [other, bounds] : near)
        if (drop.on != other && IsNear(bounds, place, 2 * Near))
            if (const SurfacePoint there = other->Nearest(place); there.distance < 2 * Near && there.normal.y > 0.3f) {
                Land(drop, *other, there); // no room to hang
                return;
            }
    drop.state = State::Hangs;
    drop.tail = drop.place;
    drop.age = 0;
    // A thread of 0.06 joined by one of 0.08 grows to 0.08, never past m_thread. The newcomer's
    // thread becomes 0, so later drops don't join it.
    for (Drop& other : m_drops)
        if (&other != &drop && other.state == State::Hangs && other.thread > 0
            && glm::distance(ToWorld(other.on, other.tail), place) < Near) {
            other.thread = std::min(other.thread + drop.thread / 4, m_thread);
            drop.thread = 0;
            return;
        }
}

void Drops::Hang(Drop& drop)
{
    // The tail is the fixed upper end. Measuring down from it in the world each step keeps the
    // thread upright while the object turns.
    const glm::vec3 from = ToWorld(drop.on, drop.tail);
    const glm::vec3 end = from - glm::vec3(0, std::min(drop.thread, 0.06f * drop.age * drop.age), 0);
    drop.place = FromWorld(drop.on, end);
    // Haste runs from 0.5 to 1.5, so a drop hangs for 3 to 5 seconds.
    if (drop.age < 2 + 2 * drop.haste)
        return;
    drop.state = State::Falls;
    drop.on = nullptr;
    drop.place = drop.tail = end;
    drop.age = 0;
}

float Drops::RadiusOf(const Drop& drop) const
{
    if (drop.Flies())
        return drop.size;
    // A landed drop spreads to m_flat within 0.12 s; the last factor shrinks it to nothing over
    // its final 0.6 s.
    const float wide = drop.state == State::Hangs ? 1 : 1 + (m_flat - 1) * std::min(1.0f, drop.age / Swells);
    return drop.size * wide * std::clamp((drop.life - drop.age) / Goes, 0.0f, 1.0f);
}

void Drops::CopyBalls(std::vector<SoftBall>& to) const
{
    constexpr float Tears = 0.25f; // metres
    SoftMass::CopyBalls(to);
    for (const Drop& drop : m_drops) {
        if (!drop.Flies() && !drop.on)
            continue; // gone since the last step
        const float radius = RadiusOf(drop);
        const glm::vec3 place = ToWorld(drop.on, drop.place), tail = ToWorld(drop.on, drop.tail);
        if (drop.state == State::Hangs && drop.thread > 0) {
            to.push_back({{tail, radius * 0.6f}, {place, radius * 0.2f}});
            to.push_back({{place, radius * 0.55f}, {place, radius * 0.55f}});
        } else {
            to.push_back({{tail, radius * 0.8f}, {place, radius}});
        }
        if (m_strands > 0 && drop.state == State::Poured) {
            // With 3 strands, drop 10 joins drop 7 and drop 11 joins 8. The search finds at least
            // the drop itself, so it never yields the end; if 7 is gone, it finds a later number
            // and the check below refuses it.
            const auto before = std::ranges::lower_bound(m_drops, drop.number - m_strands, {}, &Drop::number);
            const glm::vec3 from = ToWorld(before->on, before->place);
            if (before->number == drop.number - m_strands && glm::distance(from, place) < Tears)
                to.push_back({{from, before->size * 0.85f}, {place, radius * 0.85f}});
        }
    }
}
