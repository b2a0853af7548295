#pragma once

#include "engine/ui/Button.h"

#include <vector>

// A row of buttons of which the player chooses one. Only the first press counts: then none can be pressed until they
// are offered again, for a choice whose film was left, or for the next question.
//
//     m_decisions->OnChosen += {this, &BodyScanUI::Decide};
//     m_decisions->Offer();
class ChoiceRow : public Component {
public:
    Event<int> OnChosen; // the button's place in the row

    void Offer();
    void Close() { SetOffered(false); }

    void OnCreated() override;

private:
    void Choose(int index);
    void SetOffered(bool offered);

    std::vector<Ref<Button>> m_buttons;
    bool m_isOffered = true;

    BOOST_DESCRIBE_CLASS(ChoiceRow, (Component), (OnChosen), (), (m_buttons))
};
