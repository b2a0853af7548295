#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

// Turns about its upright axis.
class RotateObject : public Component {
public:
    void ChangeRotationSpeed(float speed) { m_rotateSpeed = speed; }

    void OnFrame() override
    {
        const float turn = glm::radians(m_rotateSpeed * Time::Delta());
        // Or what has turned for a day would have grown.
        Owner()->SetRotation(glm::normalize(glm::angleAxis(turn, glm::vec3(0, 1, 0)) * Owner()->Rotation()));
    }

private:
    float m_rotateSpeed = 0; // degrees a second

    BOOST_DESCRIBE_CLASS(RotateObject, (Component), (), (), (m_rotateSpeed))
};
