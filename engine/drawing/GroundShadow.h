#pragma once

#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

// Keeps a soft spot on the ground under something that moves beside it, such as the hips of a figure: it goes along,
// and gets smaller while the other one is in the air.
class GroundShadow : public Component {
public:
    void OnStarted() override { m_standing = m_under->Position().y; }
    void OnLateFrame() override;

private:
    Ref<SceneObject> m_under;

    float m_standing = 0; // its height when it stands

    BOOST_DESCRIBE_CLASS(GroundShadow, (Component), (), (), (m_under))
};
