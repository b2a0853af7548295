#pragma once

#include "engine/animation/Tween.h"

// Lets a part of the interface come and go: it grows when it comes, and shrinks when it goes; what fills the screen
// fades. So nothing is there, or gone, from one frame to the next.
//
//     Presence::Of(*m_hint).Show();
class Presence : public Component {
public:
    // Anything can have one. It gets it when it is first asked for, with the size that it has then.
    static Presence& Of(SceneObject& object);

    void Show();
    void Hide();

    void OnCreated() override { m_scale = Owner()->Scale(); }

private:
    void Go();
    void MakeWhole();

    float m_secondsToCome = 0.28f, m_secondsToLeave = 0.16f;
    float m_firstSize = 0.8f; // share of what it grows to

    glm::vec3 m_scale{1};
    Tween m_change;
    bool m_isLeaving = false;

    BOOST_DESCRIBE_CLASS(Presence, (Component), (Show, Hide), (), (m_secondsToCome, m_secondsToLeave, m_firstSize))
};
