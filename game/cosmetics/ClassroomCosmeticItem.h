#pragma once

#include "engine/scene/SceneObject.h"

#include <glm/vec3.hpp>

#include <optional>
#include <string>

// A thing in the classroom: one that the player has put there, or that the room brings.
class ClassroomCosmeticItem : public Component {
public:
    void Setup(const std::string& clientID, SceneObject* cloud);
    const std::string& CosmeticData() const { return m_cosmeticData; } // its id

    void Show(bool animate); // grows out of a cloud, or is just there
    void Hide() { Owner()->SetActive(false); }

private:
    std::string m_cosmeticData;
    Ref<SceneObject> m_cloudVFX;
    std::optional<glm::vec3> m_scale; // of its full size

    BOOST_DESCRIBE_CLASS(ClassroomCosmeticItem, (Component), (), (), (m_cosmeticData, m_cloudVFX))
};
