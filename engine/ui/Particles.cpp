/*
 * Throws particles out of its rectangle and moves them until their life is over. Switching on adds
 * the first burst; each frame then adds those that have come due, advances all of them and drops
 * the expired. Painting changes no particle and derives the size from its age. Switching off
 * empties the list, so the next time starts with a fresh burst.
 */
#include "engine/ui/Particles.h"

#include "engine/core/Random.h"
#include "engine/drawing/FlatPainter.h"
#include "engine/scene/Time.h"

#include <glm/gtc/constants.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>

namespace {

float Within(glm::vec2 range)
{
    return Random::Between(range.x, range.y);
}

} // namespace

void Particles::Add(int count)
{
    const Rect& rect = *Rect::Of(Owner());
    for (; count > 0; --count) {
        // Without the root, half of them would fall within half the radius, which is only a
        // quarter of the area; with it a quarter do.
        const float angle = Random::Between(0.0f, glm::two_pi<float>());
        const glm::vec2 way(std::cos(angle), std::sin(angle));
        m_particles.push_back({
            .position = {Within({rect.Min().x, rect.Max().x}), Within({rect.Min().y, rect.Max().y})},
            .speed =
                m_push + way * m_spread * std::sqrt(Random::Between(0.0f, 1.0f)), // as dense in the middle as outside
            .turn = Random::Between(0.0f, glm::two_pi<float>()),
            .spin = glm::radians(Within({-m_spin, m_spin})),
            .size = Within(m_size),
            .age = 0,
            .life = Within(m_life),
            .colour = Random::Of(m_colours),
            .picture = Random::Of(m_pictures),
        });
    }
}

void Particles::OnEnabled()
{
    Graphic::OnEnabled();
    Add(m_count);
}

void Particles::OnDisabled()
{
    Graphic::OnDisabled();
    m_particles.clear();
}

void Particles::OnFrame()
{
    const float seconds = Time::MotionDelta();
    // At 20 a second and frames of 0.02 seconds, 0.4 comes due each time: the third frame reaches
    // 1.2, adds one and keeps 0.2.
    m_due += m_perSecond * seconds;
    Add(static_cast<int>(m_due));
    m_due -= std::floor(m_due);
    for (Particle& particle : m_particles) {
        particle.age += seconds;
        particle.turn += particle.spin * seconds;
        // Falling settles where drag balances gravity, with the defaults at 600 / 1.5 = 400 units
        // a second.
        particle.speed += (glm::vec2(0, -m_gravity) - particle.speed * m_drag) * seconds;
        particle.position += particle.speed * seconds;
    }
    std::erase_if(m_particles, [](const Particle& each) { return each.age > each.life; });
}

void Particles::Paint(FlatPainter& painter, const Rect&)
{
    constexpr float Appears = 0.08f, Goes = 0.25f; // seconds
    for (const Particle& particle : m_particles) {
        const float left = particle.life - particle.age;
        // At an age of 0.04 seconds, or with 0.125 left, it has half its size.
        const float size = particle.size * std::clamp(std::min(particle.age / Appears, left / Goes), 0.0f, 1.0f);
        const Colour colour = particle.colour.Tinted(Tint());
        const FlatPainter::Scope scope(painter);
        painter.Move(particle.position);
        painter.Turn(particle.turn);
        if (const Artwork* const picture = particle.picture.Get())
            picture->Draw(painter, {}, glm::vec2(size), colour);
        else // a snippet of paper that also turns over
            painter.Box({}, size * glm::vec2(1, 0.1f + 0.5f * std::abs(std::cos(particle.turn * 1.7f))), size * 0.1f,
                        {colour.Mixed(Colour(), 0.25f), colour});
    }
}
