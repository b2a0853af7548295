/*
 * Keeps the drawings in the order in which the player turned to them and wipes them from the
 * newest back. The current one is not on m_undoStack, which holds those before it.
 */
#include "minigames/marking/GuessingManager.h"

#include "game/vocabulary/GameplayEvents.h"
#include "minigames/marking/CheckMarkRecognizer.h"

void GuessingManager::Init()
{
    GameplayEvents::ClearPressed += {this, &GuessingManager::ClearLastDrawing};
}

bool GuessingManager::IsDrawing() const
{
    return m_currentCheckMarkRecognizer && m_currentCheckMarkRecognizer->IsDrawing();
}

void GuessingManager::SetCurrentDrawing(CheckMarkRecognizer* markRecognizer)
{
    if (m_currentCheckMarkRecognizer == markRecognizer)
        return;
    // Drawing on A, B and A again leaves A and B on the stack with A current, so A is restarted
    // twice on the way back.
    if (m_currentCheckMarkRecognizer)
        m_undoStack.push_back(m_currentCheckMarkRecognizer);
    m_currentCheckMarkRecognizer = markRecognizer;
}

void GuessingManager::ClearLastDrawing()
{
    if (!m_currentCheckMarkRecognizer)
        return;
    m_currentCheckMarkRecognizer->Restart();
    m_currentCheckMarkRecognizer = nullptr;
    if (!m_undoStack.empty()) {
        m_currentCheckMarkRecognizer = m_undoStack.back();
        m_undoStack.pop_back();
    }
}

void GuessingManager::ResetDrawingAreas()
{
    // Each pass takes the next one off the stack, until that is empty and nothing is current.
    while (m_currentCheckMarkRecognizer)
        ClearLastDrawing();
}
