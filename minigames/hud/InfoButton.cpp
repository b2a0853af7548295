/*
 * Shows the button if the current class has an entry in InfoButtonConfig, and a press opens a
 * pop-up filled from that same entry. MiniGameFinished and ShowInfoButton can override what
 * OnEnabled decided.
 */
#include "minigames/hud/InfoButton.h"

#include "game/day/MiniGameManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "toolkit/widgets/Presence.h"

void InfoButton::OnCreated()
{
    GameplayEvents::MiniGameFinished += {this, &InfoButton::Hide};
    // The lambda is not tied to an owner as the line above is, so it asks the Ref whether the
    // button still exists.
    GameplayEvents::ShowInfoButton += [button = Ref(this)](bool enable) {
        if (button)
            button->ToggleVisibility(enable);
    };
}

void InfoButton::ToggleVisibility()
{
    ToggleVisibility(InfoButtonConfig::Instance().Of(MiniGameManager::Instance()->GetCurrentMiniGame()) != nullptr);
}

void InfoButton::ToggleVisibility(bool enable)
{
    Presence& button = Presence::Of(*m_button->Owner());
    enable ? button.Show() : button.Hide();
}

void InfoButton::OnButtonPressed()
{
    const InfoButtonConfig& config = InfoButtonConfig::Instance();
    const auto* const data = config.Of(MiniGameManager::Instance()->GetCurrentMiniGame());
    // A second press while the pop-up is open must not stack another.
    if (!data || m_popUpInfo)
        return;
    m_popUpInfo = PopUpBase::ShowPopup<PopUpGameInfo>(m_popUp.Get(), {}, false);
    if (m_popUpInfo)
        m_popUpInfo->Init(*data, config.startDelay, config.inBetweenDelay, config.buttonDelay);
}

void InfoButton::ClosePopUp()
{
    if (m_popUpInfo && m_popUpInfo->Owner()->IsActive()) // or the game ends, and it goes with it
        m_popUpInfo->Close(true);
}
