#pragma once

#include "engine/scene/SceneObject.h"

// Keeps a place for an ad that is a part of the room.
class TryShowAmbientAd : public Component {
public:
    SceneObject* Parent() const { return m_parent.Get(); }

    void OnStarted() override
    {
        if (!m_parent)
            m_parent = Owner();
    }

private:
    Ref<SceneObject> m_parent;

    BOOST_DESCRIBE_CLASS(TryShowAmbientAd, (Component), (), (), (m_parent))
};
