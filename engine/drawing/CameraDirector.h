#pragma once

#include "engine/animation/Easing.h"
#include "engine/drawing/VirtualCamera.h"

// Leads the camera of its object to the live shot. The first shot is there at once; a change from one to another takes
// a while, also when the one before isn't reached yet, and a shot that moves is followed. A shot that looks the other
// way is there at once, too.
class CameraDirector : public Component {
public:
    // Nobody sees the way: the camera is there at once, as in the beginning.
    void Cut() { m_hasShown = false; }

    void OnLateFrame() override;

private:
    float m_seconds = 1;
    Easing m_easing = Easing::InOutSine;

    Ref<VirtualCamera> m_live;
    VirtualCamera::Shot m_from, m_shown;
    float m_since = 0;
    bool m_hasShown = false;

    BOOST_DESCRIBE_CLASS(CameraDirector, (Component), (), (), (m_seconds, m_easing))
};
