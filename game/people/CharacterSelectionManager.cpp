/*
 * Keeps the teacher in the room in step with the stored gender. Selecting writes the records first
 * and then shows a transition, whose callback spawns the teacher and announces that the selection
 * is finished. GetTeacher spawns on demand, so its callers needn't wait for OnStarted, while a
 * swap or a restarted game destroys the present teacher and spawns another.
 */
#include "game/people/CharacterSelectionManager.h"

#include "game/records/GameBuckets.h"
#include "game/stage/PopUpTransition.h"
#include "game/vocabulary/GameplayEvents.h"

void CharacterSelectionManager::Init()
{
    GameplayEvents::RestartedGame += {this, &CharacterSelectionManager::ReplaceTeacher};
}

void CharacterSelectionManager::OnStarted()
{
    TryGenerateTeacher();
}

Teacher* CharacterSelectionManager::GetTeacher()
{
    TryGenerateTeacher();
    return m_currentTeacher.Get();
}

void CharacterSelectionManager::ShowTeacher()
{
    if (Teacher* const teacher = Instance()->GetTeacher())
        teacher->Show();
}

void CharacterSelectionManager::HideTeacher()
{
    if (Teacher* const teacher = Instance()->GetTeacher())
        teacher->Hide();
}

void CharacterSelectionManager::TryGenerateTeacher()
{
    if (!m_currentTeacher)
        SpawnTeacher();
}

void CharacterSelectionManager::SpawnTeacher()
{
    // Before a choice nothing is spawned; GetTeacher then returns null and tries again at its next
    // call.
    if (!HasSelectedChar())
        return;
    const Template* const model = (IsMale() ? m_male : m_female).Get();
    if (!model)
        return;
    m_currentTeacher = model->Instantiate<Teacher>(m_spawn.Get());
    m_currentTeacher->SetupCosmetics();
}

void CharacterSelectionManager::Select(TeacherType type)
{
    const char* const gender = type == TeacherType::Male ? MALE : FEMALE;
    BucketGameplay::SetInitialSelectedCharacter(gender);
    BucketGameplay::SetSelectedTeacherCharacterGender(gender);
    PopUpTransition::Show({this, &CharacterSelectionManager::BeginFirstClass});
}

void CharacterSelectionManager::BeginFirstClass()
{
    TryGenerateTeacher();
    GameplayEvents::CharacterSelectionFinished.Raise();
}

void CharacterSelectionManager::SwapTeacherGender()
{
    // The record changes first, because the event below and SpawnTeacher both ask IsMale afresh.
    BucketGameplay::SetSelectedTeacherCharacterGender(IsMale() ? FEMALE : MALE);
    GameplayEvents::TeacherSelected.Raise(IsMale() ? TeacherType::Male : TeacherType::Female, true);
    ReplaceTeacher();
}

// The one that stands there may not be the player's any more.
void CharacterSelectionManager::ReplaceTeacher()
{
    if (m_currentTeacher) {
        // The callbacks are cleaned while the teacher still exists, ahead of its destruction.
        m_currentTeacher->CleanCosmeticItemCallbacks();
        m_currentTeacher->Owner()->Destroy();
    }
    SpawnTeacher();
}
