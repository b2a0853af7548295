#pragma once

#include "engine/ui/Canvas.h"

// Keeps a part of the interface over something in the room.
class UIFollowWorldSpaceObject : public Component {
public:
    void SetTarget(SceneObject* target) { m_followTarget = target; }
    // On which its place is meant; what it is a part of, unless told.
    void SetCanvas(Canvas* canvas) { m_canvas = canvas; }
    void SetPosition();

    void OnStarted() override { SetPosition(); }
    void OnLateFrame() override
    {
        if (m_follow)
            SetPosition();
    }

private:
    Ref<SceneObject> m_followTarget;
    Ref<Canvas> m_canvas;
    glm::vec2 m_offset{0};
    bool m_follow = true;

    BOOST_DESCRIBE_CLASS(UIFollowWorldSpaceObject, (Component), (), (), (m_followTarget, m_canvas, m_offset, m_follow))
};
