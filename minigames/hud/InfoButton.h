#pragma once

#include "engine/script/Moves.h"
#include "minigames/hud/PopUpGameInfo.h"

// Over a class: shows how it is played. It is there for each kind that has pictures of that, until the class is over.
class InfoButton : public Component, public Playable {
public:
    void ToggleVisibility(); // as the current class wants it
    void ToggleVisibility(bool enable);
    void OnButtonPressed();
    void OfferMoves(Moves& moves) const override { moves.Avoid(m_button->Owner()->Name()); } // one reads it once

    void OnCreated() override;
    void OnEnabled() override { ToggleVisibility(); }
    void OnDisabled() override { ClosePopUp(); }

private:
    void Hide(MiniGameTypes) { ToggleVisibility(false); }
    void ClosePopUp();

    Resource<Template> m_popUp;
    Ref<Button> m_button;
    Ref<PopUpGameInfo> m_popUpInfo; // while it is open

    BOOST_DESCRIBE_CLASS(InfoButton, (Component), (OnButtonPressed), (), (m_popUp, m_button))
};
