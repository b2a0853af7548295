#pragma once

#include "engine/scene/SceneObject.h"

// Destroys its object after a time.
class KillMePlease : public Component {
public:
    void OnCreated() override
    {
        if (m_startOnCreate)
            Owner()->DestroyAfter(m_killTime);
    }
    void OnStarted() override
    {
        if (!m_startOnCreate)
            Owner()->DestroyAfter(m_killTime);
    }

private:
    bool m_startOnCreate = true; // or with its first frame
    float m_killTime = 1; // seconds

    BOOST_DESCRIBE_CLASS(KillMePlease, (Component), (), (), (m_startOnCreate, m_killTime))
};
