#pragma once

#include "engine/content/Curtain.h"
#include "engine/content/Scenes.h"
#include "engine/input/Input.h"

#include <string>

// Leads from one scene to another without code: a button says "OnClicked": "SceneLink:Open(Classroom)", and the back
// key returns to where m_back says. With a curtain, the change happens behind that.
class SceneLink : public Component {
public:
    void Open(const std::string& scene)
    {
        if (const Template* const curtain = m_curtain.Get())
            Curtain::Change(*curtain, scene);
        else
            Scenes::Load(scene);
    }

    void OnFrame() override
    {
        if (!m_back.empty() && Input::IsPressed(Key::Back))
            Open(m_back);
    }

private:
    std::string m_back;
    Resource<Template> m_curtain;

    BOOST_DESCRIBE_CLASS(SceneLink, (Component), (Open), (), (m_back, m_curtain))
};
