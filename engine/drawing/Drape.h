#pragma once

#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

// Lets the hem of a skirt follow the legs under it: it turns with both thighs, lies down on them when somebody sits,
// and widens until no knee comes through, whatever the figure does.
class Drape : public Component {
public:
    void OnLateFrame() override;

private:
    Ref<SceneObject> m_hem;
    std::vector<Ref<SceneObject>> m_knees; // two
    glm::vec3 m_reach{0.2f}; // metres from where it begins to turn to its side, its end and its front
    float m_leg = 0.115f; // the radius of a thigh, with the cloth around it

    BOOST_DESCRIBE_CLASS(Drape, (Component), (), (), (m_hem, m_knees, m_reach, m_leg))
};
