#pragma once

#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "toolkit/touch/QXInput.h"

// For hints: goes as soon as the player drags a finger over the screen.
class HideOnMouseMoved : public Component {
public:
    void OnFrame() override
    {
        const glm::vec2 position = Input::PointerPosition();
        const bool isHeld = QXInput::GetMouseButton(0);
        if (isHeld && m_wasHeld && position != m_position)
            Owner()->SetActive(false);
        m_position = position;
        m_wasHeld = isHeld;
    }

private:
    glm::vec2 m_position{0};
    bool m_wasHeld = false;

    BOOST_DESCRIBE_CLASS(HideOnMouseMoved, (Component), (), (), ())
};
