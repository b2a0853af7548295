#pragma once

#include "game/cosmetics/ClassroomCosmeticSetup.h"

#include <set>
#include <string>

// Furnishes the classroom with what the player has chosen for each of its places, and clears it for classes that need
// the room. It stays while rooms are exchanged; the places are those below its object.
class ClassroomCosmeticsHandler : public Component {
public:
    static constexpr ClassroomCosmeticType Places[] = {ClassroomCosmeticType::BLACKBOARD,
                                                       ClassroomCosmeticType::DECORATION, ClassroomCosmeticType::PET,
                                                       ClassroomCosmeticType::DESK};

    // What stands at a place until the player chooses something else.
    static std::string DefaultOf(ClassroomCosmeticType type);

    // Where the player sees things of this kind now; null if the room has no such place.
    static SceneObject* FindPlace(ClassroomCosmeticType type);

    void ConfigCosmeticItems(ClassroomCosmeticSetup& place) const; // a new one

    void OnCreated() override;

private:
    void ConfigAll();
    void OnClassroomCosmeticUpdated(ClassroomCosmeticType type, const std::string& clientID);
    void OnCosmeticResetToDefault(ClassroomCosmeticType type);
    void ToggleClassroomCosmetics(bool show, const std::vector<ClassroomCosmeticType>& types);
    void EquipCosmeticForCategory(ClassroomCosmeticType type, const std::string& clientID, bool animate);

    std::set<ClassroomCosmeticType> m_hidden;

    BOOST_DESCRIBE_CLASS(ClassroomCosmeticsHandler, (Component), (), (), ())
};
