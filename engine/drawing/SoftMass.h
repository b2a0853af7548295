#pragma once

#include "engine/core/Colour.h"
#include "engine/scene/Component.h"

#include <glm/vec4.hpp>

#include <span>
#include <vector>

// What a soft mass is made of. Masses of the same stuff melt into one, whoever they belong to.
struct SoftStuff {
    Colour colour; // what isn't opaque lets a little of what lies under it through
    Colour edgeColour; // where it curves away from the eye: the shade between lumps, the light in a jelly
    float gloss = 0.1f;
    float melt = 0.5f; // 0 leaves balls side by side, 1 makes one smooth surface of them
    float mist = 0; // 1 has no surface, throws no shadow and takes none: a cloud of dust

    friend bool operator==(const SoftStuff&, const SoftStuff&) = default;
};
BOOST_DESCRIBE_STRUCT(SoftStuff, (), (colour, edgeColour, gloss, melt, mist))

// A ball in the world; where its ends are apart, a thread or a streak between them.
struct SoftBall {
    glm::vec4 from, to; // x, y, z, radius
};

// Many small soft balls that are one mass to the eye: foam, slime, dust. They stick to whatever their object hangs on,
// and grow with its scale.
//
//     { "type": "SoftMass", "m_stuff": { "colour": "#FFFFFF" }, "m_balls": [[0, 0, 0, 0.04], [0.03, 0.02, 0, 0.03]] }
//
// A thousand such objects cost little more than one with a thousand balls.
class SoftMass : public Component {
public:
    static std::span<const SoftMass* const> Active() { return s_active; }

    const SoftStuff& Stuff() const { return m_stuff; }
    // As they are in this frame.
    virtual void CopyBalls(std::vector<SoftBall>& to) const;

    void OnEnabled() override { s_active.push_back(this); }
    void OnDisabled() override { std::erase(s_active, this); }

private:
    static inline std::vector<const SoftMass*> s_active;

    SoftStuff m_stuff;
    std::vector<glm::vec4> m_balls; // x, y, z, radius

    BOOST_DESCRIBE_CLASS(SoftMass, (Component), (), (), (m_stuff, m_balls))
};
