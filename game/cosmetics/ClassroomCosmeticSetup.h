#pragma once

#include "game/cosmetics/ClassroomCosmeticItem.h"
#include "game/vocabulary/GameTypes.h"

#include <vector>

// A place in a room, or on a desk that a class brings, for the thing that the player has chosen for it. What stands
// there otherwise hangs below its "Default":
//
//     { "name": "Pet", "template": "Prefabs/Rooms/Place", "position": [1.4, 1.3, -2.9],
//       "components": [ { "type": "ClassroomCosmeticSetup", "m_classroomCosmeticType": "PET" } ],
//       "children": [ { "name": "Default/Plant", "template": "Prefabs/Props/Plant", "scale": 0.42 } ] }
class ClassroomCosmeticSetup : public Component {
public:
    ClassroomCosmeticType GetClassroomCosmeticType() const { return m_classroomCosmeticType; }

    void Show(const std::string& clientID, bool animate); // and nothing else; the default if there is no such thing
    void Hide();

    void OnCreated() override;

private:
    ClassroomCosmeticItem* ItemOf(const std::string& clientID);

    ClassroomCosmeticType m_classroomCosmeticType = ClassroomCosmeticType::NONE;
    std::vector<Ref<ClassroomCosmeticItem>> m_datas; // those that were shown so far, the default first
    Ref<SceneObject> m_cloudVFX;

    BOOST_DESCRIBE_CLASS(ClassroomCosmeticSetup, (Component), (), (), (m_classroomCosmeticType, m_datas, m_cloudVFX))
};
