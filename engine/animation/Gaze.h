#pragma once

#include "engine/scene/SceneObject.h"

#include <glm/vec2.hpp>

// Lets a figure notice the player: while a finger is on the screen, and a moment longer, it follows it, first with its
// eyes, then with its head. Whoever hangs the head, or looks over a shoulder, is busy and doesn't care.
//
//     { "type": "Gaze", "m_face": "Body/Chest/Head/Face", "m_eyes": "Body/Chest/Head/Face/Eyes" }
//
// Animations move the head; the face on it belongs to the gaze.
class Gaze : public Component {
public:
    void OnLateFrame() override;

private:
    glm::vec2 TowardsFinger() const;

    Ref<SceneObject> m_face;
    Ref<SceneObject> m_eyes; // they turn around their origin, the middle of the head
    glm::vec2 m_most{20, 38}; // degrees: up and down, and to each side

    float m_interest = 0; // seconds that are left of it
    glm::vec2 m_goal{0}, m_eyesAt{0}, m_faceAt{0}; // degrees as m_most

    BOOST_DESCRIBE_CLASS(Gaze, (Component), (), (), (m_face, m_eyes, m_most))
};
