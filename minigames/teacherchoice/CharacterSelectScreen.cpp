/*
 * Remembers the teacher last tapped and, when the player continues, hands that choice over once.
 */
#include "minigames/teacherchoice/CharacterSelectScreen.h"

#include "game/people/CharacterSelectionManager.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/GameplayEvents.h"

void CharacterSelectScreen::OnCreated()
{
    GameplayEvents::TeacherSelected += {this, &CharacterSelectScreen::TakeChoice};
}

void CharacterSelectScreen::TakeChoice(TeacherType type, bool active)
{
    // An inactive event clears the choice, and the button goes with it.
    m_selected = active ? type : TeacherType::None;
    m_continueButton->SetActive(m_selected != TeacherType::None);
}

void CharacterSelectScreen::OnContinuePressed()
{
    if (m_hasSelected)
        return;
    m_hasSelected = true;
    GameManager::Instance()->StopShowingHomeScreen = true;
    m_continueButton->SetActive(false);
    // Select comes before the event, so listeners run when the manager has already been told.
    CharacterSelectionManager::Instance()->Select(m_selected);
    GameplayEvents::CharacterSelectConfirmed.Raise(m_selected, true);
}
