#pragma once

#include "engine/scene/SceneObject.h"

#include <utility>

// A button in a row that can come to the front of its screen, over a shade that covers all others.
class FrontButton : public Component {
public:
    // There it stays over its place, wherever a banner or the size of the screen moves that.
    void OnLateFrame() override
    {
        if (m_previousParent)
            Owner()->SetWorldPosition(m_previousParent->WorldPosition());
    }

protected:
    void BringToFront(SceneObject& screen)
    {
        m_previousParent = Owner()->Parent();
        Owner()->SetParent(&screen);
    }
    void PutBack()
    {
        if (SceneObject* const place = std::exchange(m_previousParent, nullptr).Get()) {
            Owner()->SetParent(place);
            Owner()->SetPosition(glm::vec3(0));
        }
    }

private:
    Ref<SceneObject> m_previousParent; // its place in the row; empty while it stands there

    BOOST_DESCRIBE_CLASS(FrontButton, (Component), (), (), ())
};
