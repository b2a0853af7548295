#pragma once

#include "engine/ui/Panel.h"

// A panel in which somebody speaks: its tail points at them, wherever they are in the room or on the screen.
class Bubble : public Panel {
public:
    void Paint(FlatPainter& painter, const Rect& rect) override;

private:
    Ref<SceneObject> m_speaker; // without one there is no tail
    glm::vec3 m_mouth{0, 1.5f, 0}; // where the tail points, from the speaker's place; over the head doesn't hide a face

    BOOST_DESCRIBE_CLASS(Bubble, (Panel), (), (), (m_speaker, m_mouth))
};
