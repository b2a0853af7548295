#pragma once

#include "engine/content/Scenes.h"
#include "engine/input/Input.h"
#include "engine/scene/Component.h"

#include <string>

// Leads from one scene to another without code: a button says "OnClicked": "SceneLink:Open(Classroom)", and the back key
// returns to where m_back says.
class SceneLink : public Component {
public:
    void Open(const std::string& scene) { Scenes::Load(scene); }

    void OnFrame() override
    {
        if (!m_back.empty() && Input::IsPressed(Key::Back))
            Open(m_back);
    }

private:
    std::string m_back;

    BOOST_DESCRIBE_CLASS(SceneLink, (Component), (Open), (), (m_back))
};
