/*
 * Passes on the first press of a row of buttons and locks the row until it is offered again.
 */
#include "screens/ChoiceRow.h"

#include <utility>

void ChoiceRow::OnCreated()
{
    for (int i = 0; i < static_cast<int>(m_buttons.size()); ++i)
        m_buttons[static_cast<std::size_t>(i)]->OnClicked += [row = Ref(this), i] {
            // The handler may outlive the row, so its reference is tested first.
            if (row)
                row->Choose(i);
        };
}

void ChoiceRow::Offer()
{
    Owner()->SetActive(true);
    SetOffered(true);
}

void ChoiceRow::Choose(int index)
{
    if (!m_isOffered)
        return;
    // Locked before the event: a listener may offer the next question at once, and locking
    // afterwards would undo that.
    SetOffered(false);
    OnChosen.Raise(index);
}

void ChoiceRow::SetOffered(bool offered)
{
    m_isOffered = offered;
    for (const auto& button : m_buttons)
        button->SetInteractable(offered);
}
