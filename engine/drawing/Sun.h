#pragma once

#include "engine/core/Colour.h"
#include "engine/scene/Component.h"

#include <glm/exponential.hpp>
#include <glm/vec3.hpp>

#include <vector>

// A colour as light adds up; opacity stays.
inline glm::vec4 Linear(const Colour& colour)
{
    return {glm::pow(glm::vec3(colour.Vector()), glm::vec3(2.2f)), colour.a};
}

// What light a room has. It is linear: 1 shows a colour about as it is written.
struct RoomLight {
    glm::vec3 sun{1.32f, 1.18f, 0.98f};
    glm::vec3 above{0.62f, 0.70f, 0.88f}; // from the sky, and from the floor
    glm::vec3 below{0.62f, 0.46f, 0.44f};
    float reach = 4.2f; // how far from the middle of the room things throw shadows
    // How much brighter it is where the sun falls through the panes of windows, and the x of their wall in the world.
    float panes = 0;
    float windowWall = 3;
};
BOOST_DESCRIBE_STRUCT(RoomLight, (), (sun, above, below, reach, panes, windowWall))

// The light of a room: it shines along the +Z of its object, which stands in the middle of what throws shadows. The
// last active one counts.
class Sun : public Component {
public:
    static const Sun* Active() { return s_active.empty() ? nullptr : s_active.back(); }

    const RoomLight& Light() const { return m_light; }

    void OnEnabled() override { s_active.push_back(this); }
    void OnDisabled() override { std::erase(s_active, this); }

private:
    static inline std::vector<const Sun*> s_active;

    RoomLight m_light;

    BOOST_DESCRIBE_CLASS(Sun, (Component), (), (), (m_light))
};
