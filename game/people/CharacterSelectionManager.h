#pragma once

#include "boot/MonoSingleton.h"
#include "engine/content/Template.h"
#include "game/people/Teacher.h"
#include "game/records/SelectedCharacter.h"
#include "game/vocabulary/GameTypes.h"

// Which teacher the player is, and the one that stands in the room.
class CharacterSelectionManager : public MonoSingleton<CharacterSelectionManager>, public SelectedCharacter {
public:
    using TeacherType = ::TeacherType;

    // Null until one is chosen.
    Teacher* GetTeacher();
    static void ShowTeacher(); // if there is one
    static void HideTeacher();
    void Select(TeacherType type); // and on to the first class, behind a curtain
    void SwapTeacherGender();

    void OnStarted() override;

private:
    void Init() override;
    void TryGenerateTeacher();
    void SpawnTeacher();
    void ReplaceTeacher();
    void BeginFirstClass();

    Resource<Template> m_male, m_female;
    Ref<SceneObject> m_spawn; // where it stands
    Ref<Teacher> m_currentTeacher;

    BOOST_DESCRIBE_CLASS(CharacterSelectionManager, (MonoSingleton<CharacterSelectionManager>), (), (),
                         (m_male, m_female, m_spawn))
};
