/*
 * Shows the fight's panels and runs the timing game in which a playhead sweeps over a bar and must
 * be stopped inside a target zone. OnFrame moves the playhead while m_playheadCanMove is set; a
 * press clears that flag and tests the place. A hit raises FightBrokenUp for the controller, a
 * miss leads to TryAgain with a wider zone elsewhere. The other button offers a film, whose reward
 * swaps the standard panel for the extinguisher's.
 */
#include "minigames/fight/BreakUpFightUIGroup.h"

#include "ads/vocabulary/AdLocations.h"
#include "engine/core/Random.h"
#include "engine/scene/Time.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/fight/BreakUpFightEvents.h"
#include "toolkit/Tovalo.h"

#include <algorithm>
#include <utility>

void BreakUpFightUIGroup::OnCreated()
{
    GameplayEvents::ShowBreakUpUI += {this, &BreakUpFightUIGroup::ShowStandardPanel};
    GameplayEvents::UpdateBreakUpBar += {this, &BreakUpFightUIGroup::ShowBar};
    GameplayEvents::BreakUpFireExtinguisherPressed += {this, &BreakUpFightUIGroup::ShowExtinguisherPanel};
    GameplayEvents::UpdateFightLeftProgressBar += {this, &BreakUpFightUIGroup::ShowLeft};
    GameplayEvents::UpdateFightRightProgressBar += {this, &BreakUpFightUIGroup::ShowRight};
    GameplayEvents::ShowBreakUpFightFireExtinguisherFTUE += {this, &BreakUpFightUIGroup::ShowHint};
    GameplayEvents::HideBreakUpFightFireExtinguisherFTUE += {this, &BreakUpFightUIGroup::HideHint};
    GameplayEvents::MiniGameFinished += {this, &BreakUpFightUIGroup::HidePanels};
    m_breakUpButton->OnClicked += {this, &BreakUpFightUIGroup::OnBreakItUpPressed};
    m_fireExtinguisherButton->OnClicked += {this, &BreakUpFightUIGroup::OnFireExtinguisherPressed};
}

void BreakUpFightUIGroup::ShowStandardPanel()
{
    Presence::Of(*m_standardPanel).Show();
}

void BreakUpFightUIGroup::ShowExtinguisherPanel()
{
    Presence::Of(*m_standardPanel).Hide();
    Presence::Of(*m_fireExtinguisherPanel).Show();
}

void BreakUpFightUIGroup::Fill(Image& bar, UIAnimator& tick, float amount)
{
    bar.SetFill(std::min(amount, 1.0f)); // the foam goes on after the last drop that was needed
    // The controller sends the level again with each hit, even past 1, so the check on the current
    // animation keeps the tick from starting over.
    if (amount >= 1 && tick.GetCurrentAnim() != "ProgressTick")
        tick.PlayAnimation("ProgressTick");
}

void BreakUpFightUIGroup::HidePanels(MiniGameTypes)
{
    for (const auto& panel : {m_standardPanel, m_fireExtinguisherPanel})
        Presence::Of(*panel).Hide();
}

void BreakUpFightUIGroup::OnBreakItUpPressed()
{
    m_breakUpButton->Get<UIAnimator>()->PlayAnimation("BreakUpButton-Press");
    // Stopping the playhead before the test fixes the place that is judged, and makes further
    // presses count for nothing until TryAgain.
    if (!std::exchange(m_playheadCanMove, false))
        return; // he has pressed already
    if (IsPlayheadInZone()) {
        HidePanels(MiniGameTypes::BREAK_UP_FIGHT);
        m_breakItUpAnimator->PlayAnimation("Cheating_Feedback");
        // After a hit the playhead stays stopped, so the fight can't be reported as broken up
        // twice.
        GameplayEvents::FightBrokenUp.Raise();
    } else if (!m_timingBarAnimator->Play("TimingBarQTE-FailFlash", {this, &BreakUpFightUIGroup::TryAgain})) {
        // If Play returns false, TryAgain is called directly; otherwise the playhead would stand
        // still and the button stay dead.
        TryAgain();
    }
}

void BreakUpFightUIGroup::TryAgain()
{
    m_playheadCanMove = true;
    RandomiseTargetZone(true);
}

void BreakUpFightUIGroup::OnFireExtinguisherPressed()
{
    m_fireExtinguisherButton->Get<UIAnimator>()->PlayAnimation("BreakUpButton-Press");
    // Further presses while a film is awaited don't ask for another.
    if (std::exchange(m_awaitsFilm, true))
        return;
    Tovalo::ShowRewardAd(AdLocations::Reward::FIGHT_SPRAY, {this, &BreakUpFightUIGroup::TakeExtinguisher},
                         {this, &BreakUpFightUIGroup::OfferFilmAgain});
}

void BreakUpFightUIGroup::TakeExtinguisher()
{
    // Heard by the controller, which starts the spraying, and by this group itself, which changes
    // the panels.
    GameplayEvents::BreakUpFireExtinguisherPressed.Raise();
}

void BreakUpFightUIGroup::ConfigTimerBarQTE()
{
    const float width = m_timingBarGroup->Size().x;
    const float half = m_timingBarPlayhead->Size().x / 2;
    // Places are measured from the middle of the bar, and half a playhead is kept free at both
    // ends: a bar of 400 and a playhead of 20 give -190 to 190.
    m_playheadMinX = -width / 2 + half;
    m_playheadMaxX = width / 2 - half;
    // Must be read before RandomiseTargetZone changes the size, since each later width is reckoned
    // from this one.
    m_targetZoneBaseWidth = m_timingBarTargetZone->Size().x;
    RandomiseTargetZone(false);
    PlacePlayhead();
}

void BreakUpFightUIGroup::OnFrame()
{
    if (!m_playheadCanMove || !m_standardPanel->IsActive())
        return;
    m_playheadNormalisedPosition += m_playheadTrackingSpeed * Time::Delta() * m_playheadMoveDirection;
    if (m_playheadNormalisedPosition <= 0) {
        // What goes past an end is folded back rather than cut off, so the sweep keeps its speed:
        // 1.03 becomes 0.97, and the direction turns.
        m_playheadNormalisedPosition = -m_playheadNormalisedPosition;
        m_playheadMoveDirection = 1;
    } else if (m_playheadNormalisedPosition >= 1) {
        m_playheadNormalisedPosition = 2 - m_playheadNormalisedPosition;
        m_playheadMoveDirection = -1;
    }
    PlacePlayhead();
}

void BreakUpFightUIGroup::PlacePlayhead()
{
    SceneObject& playhead = *m_timingBarPlayhead->Owner();
    glm::vec3 place = playhead.Position();
    // After a very long frame the folded value may still lie outside, as 2.1 becomes -0.1; the
    // clamp keeps the playhead on the bar until the next frame folds it again.
    place.x = glm::mix(m_playheadMinX, m_playheadMaxX, std::clamp(m_playheadNormalisedPosition, 0.0f, 1.0f));
    playhead.SetPosition(place);
}

void BreakUpFightUIGroup::RandomiseTargetZone(bool increaseSize)
{
    if (increaseSize)
        m_targetZoneGrowthStep = std::min(m_targetZoneGrowthStep + 1, TIMER_BAR_MAX_GROWTH_STEPS);
    // Runs from 0 to 1 as misses add up, and stretches the width evenly towards its maximum.
    // Halfway there, a maximum multiplier of 2 would give 1.5 times the base width.
    const float growth = static_cast<float>(m_targetZoneGrowthStep) / TIMER_BAR_MAX_GROWTH_STEPS;
    const float width = m_targetZoneBaseWidth * (1 + growth * (TIMER_BAR_TARGET_ZONE_MAX_WIDTH_MULTIPLIER - 1));
    m_timingBarTargetZone->SetSize({width, m_timingBarTargetZone->Size().y});
    // Keeps the whole zone on the bar: a bar of 400 and a zone of 100 let its middle lie from -150
    // to 150.
    const float most = (m_timingBarGroup->Size().x - width) / 2;
    SceneObject& zone = *m_timingBarTargetZone->Owner();
    zone.SetPosition({Random::Between(-most, most), zone.Position().y, 0});
}

bool BreakUpFightUIGroup::IsPlayheadInZone() const
{
    const float half = m_timingBarTargetZone->Size().x / 2;
    const float zone = m_timingBarTargetZone->Owner()->Position().x;
    const float playhead = m_timingBarPlayhead->Owner()->Position().x;
    // Both edges count as hits, and only the playhead's position matters, not its width: a zone of
    // 100 at 30 accepts -20 to 80.
    return playhead >= zone - half && playhead <= zone + half;
}
