#pragma once

#include "engine/scene/SceneObject.h"

// The pencil on a paper: its tip is wherever the finger draws. In between it waits at the answer that is to be marked
// next. The object stands on the paper's canvas, and its origin is the tip.
class MarkingPencil : public Component {
public:
    void WaitAt(const SceneObject* place) { m_place = place; } // nowhere: it leaves the paper

    void OnEnabled() override;
    void OnFrame() override;

private:
    float m_height = 40; // above the paper while it waits, in units of the canvas
    float m_bob = 12; // how far it goes up and down meanwhile
    glm::vec3 m_away{600, -500, -200}; // where it comes from and goes to

    Ref<const SceneObject> m_place;

    BOOST_DESCRIBE_CLASS(MarkingPencil, (Component), (), (), (m_height, m_bob, m_away))
};
