#pragma once

#include "engine/drawing/Camera.h"
#include "engine/physics/RigidBody.h"

#include <boost/describe/enum.hpp>

// Pushes a body over the ground wherever a finger is dragged, for as long as it is down.
class InfinityControls : public Component {
public:
    const glm::vec3& GetMoveDirecrtion() const { return m_directionVec; }
    float GetSpeed() const { return m_speed; }

    void OnCreated() override;
    void OnFrame() override;
    void OnFixedStep() override;

private:
    enum class Direction { NON_INVERT = 1, INVERT = -1 };

    float m_speed = 10;
    float m_rotationLerp = 0.5f; // share of a turn in each fixed step
    Direction m_direction = Direction::NON_INVERT;
    bool m_setLookAt = false; // the body looks where it goes

    Ref<RigidBody> m_body;
    Ref<Camera> m_camera;
    glm::vec2 m_initialMousePress{0}; // a share of the picture
    glm::vec3 m_directionVec{0};

    BOOST_DESCRIBE_NESTED_ENUM(Direction, NON_INVERT, INVERT)
    BOOST_DESCRIBE_CLASS(InfinityControls, (Component), (), (), (m_speed, m_rotationLerp, m_direction, m_setLookAt))
};
