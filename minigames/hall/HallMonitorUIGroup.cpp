/*
 * Turns the events of the hall into panels, and presses into events. OnCreated ties both sides
 * together; after that the group only reacts and decides nothing about right or wrong. A final
 * decision closes the panels at once, while spray and stun leave them open until the controller
 * answers with ShowSpray or ShowStun. The one thing it remembers is that the spray has been
 * unlocked.
 */
#include "minigames/hall/HallMonitorUIGroup.h"

#include "game/vocabulary/GameplayEvents.h"
#include "minigames/hall/HallMonitorEvents.h"
#include "minigames/hall/StudentInformation.h"

#include <algorithm>

namespace {

// Reports the choice; each press calls it before raising its own event.
void Tell(ChoiceContext choice)
{
    GameplayEvents::MinigameInteraction.Raise(MiniGameTypes::HALL_MONITOR, choice, 0);
}

} // namespace

void HallMonitorUIGroup::OnCreated()
{
    GameplayEvents::ShowStudentInfo += {this, &HallMonitorUIGroup::ShowCards};
    GameplayEvents::ShowBullyPanel += {this, &HallMonitorUIGroup::ShowBully};
    GameplayEvents::ShowBullyTag += {this, &HallMonitorUIGroup::ShowTag};
    GameplayEvents::ShowHallMonitorSprayPanel += {this, &HallMonitorUIGroup::ShowSpray};
    GameplayEvents::UpdateHallMonitorProgressbar += {this, &HallMonitorUIGroup::ShowFill};
    GameplayEvents::HideHallMonitorSprayPanel += {this, &HallMonitorUIGroup::HideSpray};
    GameplayEvents::HideHallMonitorSprayFTUE += {this, &HallMonitorUIGroup::HideSprayHint};
    GameplayEvents::ShowStunGunUI += {this, &HallMonitorUIGroup::ShowStun};
    GameplayEvents::ShowStunFTUE += {this, &HallMonitorUIGroup::ShowStunHint};
    GameplayEvents::HideStunFTUE += {this, &HallMonitorUIGroup::HideStunHint};
    GameplayEvents::StudentTasered += {this, &HallMonitorUIGroup::HideAim};
    GameplayEvents::SprayRVUsedHallMonitor += {this, &HallMonitorUIGroup::UnlockSpray};
    GameplayEvents::MiniGameFinished += {this, &HallMonitorUIGroup::HideAll};
    // The cards and the bully have buttons of their own but share the handlers. The event does not
    // say which was pressed; the controller knows from its stop.
    for (const auto& button : {m_letGoButton, m_letGoBullyButton})
        button->OnClicked += {this, &HallMonitorUIGroup::PressLetGo};
    for (const auto& button : {m_sprayButton, m_sprayBullyButton})
        button->OnClicked += {this, &HallMonitorUIGroup::PressSpray};
    m_sendToPrincipleButton->OnClicked += {this, &HallMonitorUIGroup::PressPrincipal};
    m_stunButton->OnClicked += {this, &HallMonitorUIGroup::PressStun};
}

void HallMonitorUIGroup::ShowCards(const std::vector<const StudentInformation*>& cards)
{
    Presence::Of(*m_studentInformationPanel).Show();
    // Stops at the shorter list, so neither is read past its end: 3 cards on 2 panels fill 2.
    for (std::size_t i = 0; i < std::min(cards.size(), m_studentInfoPanels.size()); ++i)
        m_studentInfoPanels[i]->Setup(cards[i]->localisationKey,
                                      cards[i]->severity == StudentInformation::Severity::LET_GO);
    MarkAsFree(*m_sprayButton);
}

void HallMonitorUIGroup::ShowBully()
{
    Presence::Of(*m_bullyPanel).Show();
    m_wrongWord->SetText("HallMonitor.Fooled"); // he says it himself, and is the last one
    MarkAsFree(*m_sprayBullyButton);
}

void HallMonitorUIGroup::MarkAsFree(const Button& spray) const
{
    // Needs a UIAnimator on the same object as the button.
    if (m_sprayUnlocked)
        spray.Owner()->Get<UIAnimator>()->PlayAnimation("SprayButton-NoRV");
}

void HallMonitorUIGroup::PressLetGo()
{
    Tell(ChoiceContext::RELEASED);
    GameplayEvents::LetGoPressed.Raise();
    HidePanels();
}

void HallMonitorUIGroup::PressPrincipal()
{
    Tell(ChoiceContext::SEND_TO_PRINCIPAL);
    GameplayEvents::SendToPrinciplePressed.Raise();
    HidePanels();
}

// Leaves the panels open, since a film may come first and can be left; the player then needs the
// buttons for another choice.
void HallMonitorUIGroup::PressSpray()
{
    Tell(ChoiceContext::SPRAY);
    GameplayEvents::SprayPressed.Raise();
}

void HallMonitorUIGroup::PressStun()
{
    Tell(ChoiceContext::TASER);
    GameplayEvents::StunPressed.Raise();
}

// Only here, when spraying really starts, do the cards or the bully's panel go.
void HallMonitorUIGroup::ShowSpray(bool showFTUE)
{
    HidePanels();
    Presence::Of(*m_fireExtinguisherPanel).Show();
    if (showFTUE)
        m_sprayFTUE->Show();
}

void HallMonitorUIGroup::ShowStun()
{
    HidePanels();
    Presence::Of(*m_stunPanel).Show();
}

// Hides all three without asking which is open, so it serves children and bully alike. The tag's
// object is wrapped in a Ref to give the list one type.
void HallMonitorUIGroup::HidePanels()
{
    for (const auto& panel : {m_studentInformationPanel, m_bullyPanel, Ref(m_bullyTag->Owner())})
        Presence::Of(*panel).Hide();
}

// Takes the kind of game only because the event passes it, and does not look at it.
void HallMonitorUIGroup::HideAll(MiniGameTypes)
{
    HidePanels();
    HideSpray();
    Presence::Of(*m_stunPanel).Hide();
}
