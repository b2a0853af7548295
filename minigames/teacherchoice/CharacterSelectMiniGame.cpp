/*
 * Puts the teachers on the stage and lets the player tap between them. SetUp creates them from one
 * template, fits the camera around them and pushes the screen; Finished and Clean undo the
 * lighting, the camera and the objects. The teachers don't know each other: a tap raises
 * TeacherSelected, and each one decides from the type whether it must step back.
 */
#include "minigames/teacherchoice/CharacterSelectMiniGame.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "game/stage/CameraManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "game/vocabulary/GameScreenManager.h"
#include "toolkit/CameraUtils.h"

void CharacterSelectMiniGame::SetUp()
{
    if (m_lighting)
        m_lighting->SetEulerAngles({0, 180, 0});
    CameraManager::Instance()->ActivateCamera(CameraManager::GameplayCameras::CharacterSelection);
    m_selection = m_charSelectPrefab->Instantiate(m_parent.Get());
    Bounds characters;
    m_selection->ForEachInChildren<CharacterSelectTeacher>(false, [&](const CharacterSelectTeacher& teacher) {
        characters.Add(CameraUtils::TryGetHierarchyWorldBounds(teacher.Owner()).value_or(Bounds()));
    });
    // Without a teacher that has bounds there is nothing to fit the camera to.
    if (!characters.IsEmpty())
        CameraManager::Instance()->FitCharacterSelectCamera(characters);
    GameScreenManager::PushScreen(GameScreenManager::CHARACTER_SELECT);
}

// Sets the angles to zero rather than to what they were before SetUp.
void CharacterSelectMiniGame::Finished()
{
    if (m_lighting)
        m_lighting->SetEulerAngles(glm::vec3(0));
}

void CharacterSelectMiniGame::Clean()
{
    CameraManager::Instance()->ResetCharacterSelectCamera();
    if (m_selection)
        m_selection->Destroy();
    m_selection = nullptr;
}

void CharacterSelectTeacher::OnCreated()
{
    GameplayEvents::TeacherSelected += {this, &CharacterSelectTeacher::SomebodyIsSelected};
    GameplayEvents::CharacterSelectConfirmed += {this, &CharacterSelectTeacher::ChoiceIsConfirmed};
}

void CharacterSelectTeacher::OnPointerDown(PointerEvent&)
{
    Riredara::Audio->PlaySFX(Sounds().menuNeutral);
    // The sound above plays for ignored taps too: on the teacher already chosen, and on both after
    // the confirmation.
    if (m_selected || m_isOver)
        return;
    m_selected = true;
    m_anim->PlayAnimation("CharSelect-StepFoward");
    GameplayEvents::TeacherSelected.Raise(m_teacherType, true);
}

void CharacterSelectTeacher::SomebodyIsSelected(TeacherType type, bool active)
{
    // The tapped teacher hears its own event and is stopped by the type; one that never stepped
    // forward is stopped by m_selected.
    if (type == m_teacherType || !active || !m_selected)
        return;
    m_selected = false;
    m_anim->PlayAnimation("CharSelect-StepBack");
}

void CharacterSelectTeacher::ChoiceIsConfirmed(TeacherType type, bool)
{
    m_isOver = true;
    if (type == m_teacherType)
        m_anim->PlayAnimation("CharSelect-Selected");
}
