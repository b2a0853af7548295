/*
 * Shows the screen side of the punishment: the choice between mercy and punishing, then the group
 * that fits the kind of the day. PunishmentUIGroup keeps the type from Decide until Begin, which
 * shows the matching group. The groups for hanging, pies and slime follow the play through the
 * events StudentHung, PieThrown and SlimePouredProgress. The trapdoor group works the other way:
 * its buttons raise the drops, and it ends the punishment itself. MiniGameFinished hides the
 * groups again.
 */
#include "minigames/punishment/PunishmentUIGroup.h"

#include "ads/vocabulary/AdLocations.h"
#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "game/day/MiniGameManager.h"
#include "game/people/StudentManager.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/hud/GameScreen.h"
#include "minigames/punishment/HangStudentsController.h"
#include "minigames/punishment/PiesController.h"
#include "minigames/punishment/PunishmentEvents.h"
#include "minigames/punishment/PunishmentMinigame.h"
#include "minigames/punishment/TrapdoorController.h"
#include "toolkit/touch/QXInput.h"
#include "toolkit/Tovalo.h"

#include <algorithm>
#include <utility>

namespace {

// The one of the day, if it is of that kind.
template <class Controller> const Controller* Current()
{
    // Gives null under another mini game, when no punishment is current, or when it is of another
    // kind, so callers must check.
    const auto* const punishing = dynamic_cast<PunishmentMinigame*>(MiniGameManager::Instance()->CurrentMiniGame());
    return punishing ? dynamic_cast<const Controller*>(punishing->CurrentPunishment()) : nullptr;
}

void Tell(ChoiceContext choice)
{
    GameplayEvents::MinigameInteraction.Raise(MiniGameTypes::PUNISHING, choice, 0);
}

ChoiceContext ChoiceOf(PunishmentType type)
{
    switch (type) {
    case PunishmentType::SLIME: return ChoiceContext::SLIME;
    case PunishmentType::TRAPDOOR: return ChoiceContext::TRAPDOOR;
    case PunishmentType::PIES: return ChoiceContext::PIES;
    case PunishmentType::HANG_STUDENTS: return ChoiceContext::HANG;
    case PunishmentType::NONE: break;
    }
    return ChoiceContext::NO_CHOICE;
}

} // namespace

void PunishmentProgressBar::Config(int actionsRequired, bool reverseFill)
{
    m_reverseFill = reverseFill;
    // AddProgress divides by this, so the 0 of a missing controller becomes 1.
    m_actionsRequired = std::max(1, actionsRequired);
    m_actionsDone = 0;
    m_isTicked = false;
    m_imageFill->SetFill(reverseFill ? 1 : 0);
}

void PunishmentProgressBar::AddProgress()
{
    // With 4 required, the calls fill to 0.25, 0.5, 0.75 and 1; further ones are ignored.
    if (m_actionsDone < m_actionsRequired)
        Fill(static_cast<float>(++m_actionsDone) / static_cast<float>(m_actionsRequired), m_progressAddDuration);
}

void PunishmentProgressBar::SetProgressNormalized(float normalized)
{
    Fill(std::clamp(normalized, 0.0f, 1.0f), 0);
}

// Takes what is done, not what is drawn: in reverse, 0.25 done leaves the picture at 0.75. A
// running tween is killed first, or it would go on writing its own fill over the new one. The tick
// depends on the done share, so it comes at completion in both directions, and once until the next
// Config.
void PunishmentProgressBar::Fill(float done, float seconds)
{
    const float share = m_reverseFill ? 1 - done : done;
    Tween::KillAllOf(m_imageFill.Get());
    if (seconds > 0)
        Tween::Value(m_imageFill.Get(), m_imageFill->Fill(), share, seconds,
                     [bar = m_imageFill](float fill) { bar->SetFill(fill); });
    else
        m_imageFill->SetFill(share);
    if (done >= 1 && !std::exchange(m_isTicked, true))
        m_tickAnimator->Play("ProgressTick");
}

void PunishmentDecisionButtons::Show()
{
    m_decisionMade = m_awaitsFilm = false;
    PopupElement::Show();
}

void PunishmentDecisionButtons::OnRewardStudentsPressed()
{
    // Refused while a film is awaited. That test comes first, so m_decisionMade stays false then
    // and the film's outcome is still open.
    if (m_awaitsFilm || std::exchange(m_decisionMade, true))
        return;
    Riredara::Audio->PlaySFX(Sounds().buttonLetGo);
    GameplayEvents::NoPunishmentSelected.Raise();
    Tell(ChoiceContext::LET_GO_EARLY);
}

void PunishmentDecisionButtons::OnPunishStudentsPressed()
{
    // A decision already made leaves m_awaitsFilm untouched. Otherwise it is set before the film
    // is asked for, so that a second press cannot ask for another.
    if (m_decisionMade || std::exchange(m_awaitsFilm, true))
        return;
    Tovalo::ShowRewardAd(AdLocations::Reward::PUNISHMENT, {this, &PunishmentDecisionButtons::Punish},
                         {this, &PunishmentDecisionButtons::OfferAgain});
}

void PunishmentDecisionButtons::Punish()
{
    m_decisionMade = true;
    Riredara::Audio->PlaySFX(Sounds().buttonPositive);
    GameplayEvents::BeginPunishment.Raise();
}

void PunishmentGroup::Show()
{
    PopupElement::Show();
    if (IsNew())
        m_ftueBanner->Show();
}

bool PunishmentGroup::IsNew() const
{
    return !BucketGameplay::GetPunishmentFtueComplete(NameOf(m_type), false);
}

void PunishmentGroup::Learn()
{
    if (!m_ftueBanner->Owner()->IsActive())
        return;
    m_ftueBanner->Hide();
}

void PunishmentGroup::RememberIsKnown() const
{
    BucketGameplay::SetPunishmentFtueComplete(NameOf(m_type), true);
}

void PunishmentHangStudentGroup::Show()
{
    PunishmentGroup::Show();
    const auto* const hanging = Current<HangStudentsController>();
    m_progressBar->Config(hanging ? hanging->NumberOfStudentsToHang() : 0);
    m_tapHoldRing->SetActive(false);
    if (IsNew())
        m_ftueHandRoutine = StartRoutine(LeadHand());
    GameplayEvents::StudentHung += {this, &PunishmentHangStudentGroup::CountHung};
}

// Repeats until hanging is no longer the current punishment or there is no second student. The peg
// is asked for anew each round, so the hand leads to the next free one after a child has been
// hung.
Routine PunishmentHangStudentGroup::LeadHand()
{
    SceneObject& hand = *m_ftueHand->Owner();
    hand.SetActive(true);
    while (const auto* const hanging = Current<HangStudentsController>()) {
        constexpr int Second = 1;
        const Student* const student = StudentManager::Instance()->GetStudentAtIndex(Second);
        if (!student)
            break;
        const glm::vec3 peg = PlaceOnScreen(hanging->GetFirstWallPegHookPosition() + m_hookTapOffset);
        hand.SetPosition(PlaceOnScreen(student->Owner()->WorldPosition() + m_studentTapOffset));
        co_await Finished(m_ftueHand->Play("HangStudentsFTUE-TapDown"));
        co_await Finished(Tween::Position(&hand, peg, 1).Ease(Easing::InOutSine));
        co_await Finished(m_ftueHand->Play("HangStudentsFTUE-TapUp"));
    }
    hand.SetActive(false);
}

void PunishmentHangStudentGroup::CountHung()
{
    Learn();
    m_progressBar->AddProgress();
}

glm::vec3 PunishmentHangStudentGroup::PlaceOnScreen(const glm::vec3& inRoom) const
{
    // From the room to the screen, then into this group's own rectangle, in which the hand is
    // placed; depth is dropped.
    return glm::vec3(Canvas::ToLocal(*Rect::Of(Owner()), Camera::Main()->WorldToScreen(inRoom)), 0);
}

void PunishmentHangStudentGroup::OnFrame()
{
    // The first press ends the lesson. A stopped routine does not reach its last line, which would
    // switch the hand off, so the hand is hidden here.
    if (m_ftueHandRoutine.IsRunning() && QXInput::GetMouseButtonDown(0)) {
        m_ftueHandRoutine.Stop();
        Presence::Of(*m_ftueHand->Owner()).Hide();
        RememberIsKnown();
    }
    const auto* const hanging = Current<HangStudentsController>();
    const bool isHovering = hanging && hanging->IsHoveringPeg();
    // Switched only when the state changes, not on each frame.
    if (m_tapHoldRing->IsActiveSelf() != isHovering)
        m_tapHoldRing->SetActive(isHovering);
    if (!isHovering)
        return;
    m_ringFill->SetFill(hanging->HoverProgressNormalized());
    m_tapHoldRing->SetPosition(glm::vec3(Canvas::ToLocal(*Rect::Of(Owner()), Input::PointerPosition()), 0));
}

void PunishmentPieThrowGroup::Show()
{
    PunishmentGroup::Show();
    const auto* const pies = Current<PiesController>();
    const int count = pies ? pies->MaxPieCount() : 0;
    constexpr int AsLargeAsDrawn = 9; // more are smaller, so that they are as wide together
    // Up to 9 icons keep their size; 12 are scaled to 0.75, and 12 * 54 * 0.75 is again 9 * 54 =
    // 486 wide.
    m_progressPieIconParent->SetScale(static_cast<float>(AsLargeAsDrawn)
                                      / static_cast<float>(std::max(AsLargeAsDrawn, count)));
    for (int i = 0; i < count; ++i) {
        m_piesIcons.emplace_back(m_pieProgressIcon->Instantiate<PieProgressIcon>(m_progressPieIconParent.Get()));
        m_piesIcons.back()->SetActiveSprite();
        // Centred on the parent: 3 icons stand at -54, 0 and 54.
        m_piesIcons.back()->Owner()->SetPosition(
            {54.0f * (static_cast<float>(i) - static_cast<float>(count - 1) / 2), 0, 0});
    }
    GameplayEvents::PieThrown += {this, &PunishmentPieThrowGroup::CountPie};
}

// From the last to the first
void PunishmentPieThrowGroup::CountPie()
{
    Learn();
    if (m_piesIcons.empty())
        return;
    // The icon is dimmed and dropped from the list but not destroyed, so the next throw finds its
    // neighbour at the back.
    m_piesIcons.back()->SetInactiveSprite();
    m_piesIcons.pop_back();
}

void PunishmentSlimeGroup::Show()
{
    PunishmentGroup::Show();
    // One action, filled in reverse: the bar starts full and sinks as slime is poured, so 0.3
    // poured shows 0.7.
    m_progressBar->Config(1, true);
    if (IsNew())
        m_ftueHand->Show();
    GameplayEvents::SlimePouredProgress += {this, &PunishmentSlimeGroup::ShowProgress};
}

void PunishmentSlimeGroup::OnFrame()
{
    // An active hand means that the lesson is still on; the first press ends it and is remembered.
    if (!m_ftueHand->Owner()->IsActive() || !QXInput::GetMouseButtonDown(0))
        return;
    m_ftueHand->Hide();
    RememberIsKnown();
}

void PunishmentSlimeGroup::ShowProgress(float poured)
{
    Learn();
    m_progressBar->SetProgressNormalized(poured);
}

void TrapdoorButton::ButtonPressed()
{
    m_button->SetInteractable(false);
    m_animator->Play("TrapButton-Pressed");
}

void TrapdoorButton::HideButton(bool immediate)
{
    if (immediate)
        Owner()->SetActive(false);
    else
        Presence::Of(*Owner()).Hide();
}

void PunishmentTrapdoorButtons::OnTrapdoorButtonPressed(int index)
{
    // An index without a button makes at() throw, before the event is raised.
    m_buttons.at(static_cast<std::size_t>(index))->ButtonPressed();
    GameplayEvents::TrapdoorButtonPressed.Raise(index);
}

void PunishmentTrapdoorGroup::Show()
{
    PunishmentGroup::Show();
    const auto* const trapdoors = Current<TrapdoorController>();
    // With 0 students to drop, OnTrapdoorButtonPressed refuses each press.
    m_studentsToDrop = trapdoors ? trapdoors->StudentsToDrop() : 0;
    m_studentsDropped = 0;
    m_progressBar->Config(m_studentsToDrop);
    for (const auto& button : m_buttons)
        button->HideButton(true);
    StartRoutine(LetButtonsIn());
}

Routine PunishmentTrapdoorGroup::LetButtonsIn()
{
    for (const auto& button : m_buttons) {
        co_await Seconds(m_delayBetweenButtons);
        button->ShowButton();
    }
}

void PunishmentTrapdoorGroup::OnTrapdoorButtonPressed(int index)
{
    TrapdoorButton& pressed = *m_buttons.at(static_cast<std::size_t>(index));
    // Buttons left over after the last drop are refused, as is one that cannot be pressed.
    if (m_studentsDropped >= m_studentsToDrop || !pressed.CanBePressed())
        return;
    Learn();
    ++m_studentsDropped;
    pressed.ButtonPressed();
    Riredara::Audio->PlayOneShotSFX(Sounds().trapDoorActivated);
    GameplayEvents::TrapdoorButtonPressed.Raise(index);
    m_progressBar->AddProgress();
    if (m_studentsDropped < m_studentsToDrop)
        return;
    // Stops LetButtonsIn as well, or buttons still due would show themselves after being hidden.
    StopRoutines();
    for (const auto& button : m_buttons)
        button->HideButton();
    GameplayEvents::EndPunishment.Raise();
}

void PunishmentUIGroup::OnCreated()
{
    GameplayEvents::StartDecidePunishment += {this, &PunishmentUIGroup::Decide};
    GameplayEvents::NoPunishmentSelected += {this, &PunishmentUIGroup::HideDecision};
    GameplayEvents::BeginPunishment += {this, &PunishmentUIGroup::Begin};
    GameplayEvents::MiniGameFinished += {this, &PunishmentUIGroup::HideAll};
}

void PunishmentUIGroup::Decide(const PunishmentData* punishmentData)
{
    // BeginPunishment comes later and carries no data, so the type is kept for it.
    m_type = punishmentData->type;
    Owner()->GetInParents<GameScreen>()->DisableLevelProgressBar();
    m_punishIcon->SetPicture(punishmentData->punishmentIcon.Path());
    m_banner->Show();
    m_decision->Show();
}

void PunishmentUIGroup::HideDecision()
{
    m_banner->Hide();
    m_decision->Hide();
}

void PunishmentUIGroup::Begin()
{
    HideDecision();
    for (const auto& group : m_popupElements)
        if (group->Type() == m_type)
            group->Show();
    Tell(ChoiceOf(m_type));
}

void PunishmentUIGroup::HideAll(MiniGameTypes)
{
    // Groups that were not shown are hidden too, as nothing here records which one was.
    for (const auto& group : m_popupElements)
        group->Hide();
}
