#pragma once

#include "engine/content/Resource.h"
#include "engine/drawing/Artwork.h"
#include "engine/ui/Graphic.h"

#include <vector>

// Small things that fly about: confetti, sparkles, shavings.
//
//     { "type": "Particles", "m_count": 60, "m_push": [0, 700], "m_colours": ["#F2555A", "#FFC531", "#3FA9F5"] }
//
// Whenever it is switched on, some burst out of its rectangle at once, and more follow one by one. On a canvas in the
// room they fly there. Chance makes no two alike, and a run with the same seed shows the same ones.
class Particles : public Graphic {
public:
    Particles()
        : Graphic({}, false)
    {
    }

    void Paint(FlatPainter& painter, const Rect& rect) override;

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Add(int count);

    struct Particle {
        glm::vec2 position, speed;
        float turn, spin; // radians
        float size;
        float age, life; // seconds
        Colour colour;
        Resource<Artwork> picture;
    };

    // Where a range stands, each has its own value from the first to the second number.
    int m_count = 40; // at once
    float m_perSecond = 0; // later
    glm::vec2 m_life{1.2f, 2}; // seconds
    glm::vec2 m_push{0, 300}; // how fast they start, in units a second
    float m_spread = 300; // and how much faster, in any direction
    float m_gravity = 600;
    float m_drag = 1.5f; // of the air: the larger, the sooner they only float
    float m_spin = 400; // degrees a second at the most, either way
    glm::vec2 m_size{10, 18};
    std::vector<Colour> m_colours{{}};
    std::vector<Resource<Artwork>> m_pictures; // little boxes without any; white parts take the colour

    std::vector<Particle> m_particles;
    float m_due = 0; // part of the next one

    BOOST_DESCRIBE_CLASS(Particles, (Graphic), (), (),
                         (m_count, m_perSecond, m_life, m_push, m_spread, m_gravity, m_drag, m_spin, m_size, m_colours,
                          m_pictures))
};
