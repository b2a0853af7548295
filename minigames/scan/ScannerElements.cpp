/*
 * Drives the panels the player sees during a scan, from the X-ray picture to the countdown of a
 * hostage scene. Presses are turned into GameplayEvents, for which the routines of
 * ScanStudentsMiniGameController wait, and what was found comes in through ConfigureElement. Show
 * puts a panel back to its start before it appears, since the same one serves one child after
 * another. The countdown also keeps flags, because its timer, a film and the end of the grab can
 * come in different orders.
 */
#include "minigames/scan/ScannerElements.h"

#include "ads/vocabulary/AdLocations.h"
#include "boot/AudioAccess.h"
#include "boot/LocalisationKeys.h"
#include "boot/Riredara.h"
#include "game/records/GameDocuments.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/scan/BodyCheckItem.h"
#include "minigames/scan/ScanEvents.h"
#include "minigames/scan/ScanStudentsMiniGame.h"
#include "settings/SettingsDocument.h"
#include "toolkit/Tovalo.h"

#include <utility>

using enum ItemQuality;

namespace {

void Tell(ChoiceContext choice)
{
    GameplayEvents::MinigameInteraction.Raise(MiniGameTypes::BODY_SCAN, choice, 0);
}

ScannerMiniGameSettings::HostageSettings HostageTimes()
{
    return SettingsDocument<ScannerMiniGameSettings>()->hostageSettings;
}

} // namespace

void ScannerButtonsPopupElement::Show()
{
    m_isPressed = false;
    PopupElement::Show();
}

void ScannerButtonsPopupElement::Press(bool letGo)
{
    // The first press finds false and goes on; a second finds true and is dropped, so one child
    // gets one answer. Show opens the lock again.
    if (std::exchange(m_isPressed, true))
        return;
    Tell(letGo ? ChoiceContext::LET_GO : ChoiceContext::PAT_DOWN);
    Riredara::Audio->PlayOneShotSFX(letGo ? Sounds().buttonLetGo : Sounds().buttonPatdown);
    GameplayEvents::BodyScannerActionPressed.Raise(letGo);
}

void XRayPopupElement::Show()
{
    // Fetched at each showing, because the camera belongs to the spawned controller and is not
    // there between classes.
    m_picture->SetCamera(ScanStudentsMiniGame::Instance()->XRay());
    PopupElement::Show();
    m_animator->Play("Xray-Intro");
}

void XRayPopupElement::Hide()
{
    // Makes the picture small again but leaves the shutter alone; RevealXrayOnUI closes it for the
    // next scan.
    ResetBodyScanner(false);
    PopupElement::Hide();
}

void XRayPopupElement::XrayClicked()
{
    m_xrayEnlarged = !m_xrayEnlarged;
    m_animator->Play(m_xrayEnlarged ? "XRay-Enlarge" : "Xray-Idle");
    m_zoomIn->SetActive(!m_xrayEnlarged);
    m_zoomOut->SetActive(m_xrayEnlarged);
}

void XRayPopupElement::ResetBodyScanner(bool resetFillReveal)
{
    if (m_xrayEnlarged)
        XrayClicked();
    if (!resetFillReveal)
        return;
    // An earlier shutter may still be opening, and its tween would pull against the scale set
    // below.
    Tween::KillAllOf(m_fillReveal.Get());
    m_fillReveal->SetActive(true);
    m_fillReveal->SetScale(1);
    m_xrayButton->SetInteractable(false);
}

void XRayPopupElement::RevealXrayOnUI()
{
    ResetBodyScanner(true);
    // Only the height shrinks, to nothing in two seconds. The button stays locked until Uncover,
    // so a half-open picture cannot be enlarged.
    Tween::Scale(m_fillReveal.Get(), {1, 0, 1}, SCAN_ANIM_DURATION)
        .Ease(Easing::InOutSine)
        .Then({this, &XRayPopupElement::Uncover});
}

void XRayPopupElement::Uncover()
{
    m_fillReveal->SetActive(false);
    m_xrayButton->SetInteractable(true);
}

void ItemFoundPopupElement::ConfigureElement(const BodyCheckItemData& itemData)
{
    constexpr float TimeToCome = 0.5f; // seconds
    // The quality is used as an index, so the backgrounds must be listed in the order of the
    // enum's values.
    for (std::size_t i = 0; i < m_backgrounds.size(); ++i)
        m_backgrounds[i]->SetActive(i == static_cast<std::size_t>(itemData.itemQuality));
    m_descriptionText->SetText(
        Tovalo::GetLocalisedText(LocalisationKeys::Scanner_YouFoundX, {Tovalo::GetLocalisedText(itemData.itemName)}));
    // A second find can come while the last message is still growing or leaving. Its tweens have
    // to go, or the old one would switch the new message off.
    Tween::KillAllOf(Owner());
    Owner()->SetActive(true);
    Owner()->SetScale(0);
    Tween::Scale(Owner(), glm::vec3(1), TimeToCome).Ease(Easing::OutBack).Then({this, &ItemFoundPopupElement::Go});
}

void ItemFoundPopupElement::Go()
{
    constexpr float TimeToRead = 0.5f, TimeToGo = 0.5f;
    // Half a second to grow, half to read and half to shrink make 1.5 seconds, as long as Search
    // waits before the decision.
    Tween::Scale(Owner(), glm::vec3(0), TimeToGo).Ease(Easing::InQuad).After(TimeToRead).Then([this] {
        Owner()->SetActive(false);
    });
}

void FoundObjectPopupElement::ConfigureElement(const BodyCheckItemData& itemData)
{
    m_objectName->SetText(Tovalo::GetLocalisedText(itemData.itemName));
    m_objectImage->SetPicture(itemData.itemSprite.Path());
    m_exclamationObjectRed->SetActive(itemData.itemQuality == BAD);
    m_exclamationObjectOrange->SetActive(itemData.itemQuality == QUESTIONABLE);
    m_bannerObjectRed->SetActive(itemData.itemQuality == BAD);
    m_bannerObjectOrange->SetActive(itemData.itemQuality == QUESTIONABLE);
    m_bannerObjectGreen->SetActive(itemData.itemQuality == GOOD);
}

void DecisionPopupElement::Show()
{
    PopupElement::Show();
    // These marks follow the same conditions as isFree in Decide. If one side changes, the other
    // must too, or a button would hide its price.
    m_detentionFilm->SetActive(SettingsDocument<ScannerMiniGameSettings>()->isDetentionAnRV);
    m_sprayFilm->SetActive(!ScanStudentsMiniGame::Instance()->HasUnlockedSpray());
}

// Has no lock like the one on the scanner buttons, because Decide asks again when a film was left
// early.
void DecisionPopupElement::Press(ChoiceContext choice, ItemQuality decision)
{
    Tell(choice);
    GameplayEvents::ItemQualityDecisionMade.Raise(decision);
}

void ProgressPopupElement::Show()
{
    // Emptied before it appears, so the last amount does not flash up.
    SetFill(0);
    PopupElement::Show();
}

void HostageCountdownPopupElement::OnCreated()
{
    // Listens from creation on, but Begin does nothing while m_isOver is true, as it is before the
    // first Show and after Hide.
    GameplayEvents::BodyScannerHostageFinishedGrabbingVictim += {this, &HostageCountdownPopupElement::Begin};
}

void HostageCountdownPopupElement::Show()
{
    m_startDepletingProgressBar = m_rvActive = m_isOver = false;
    m_progressBarFill->SetFill(1);
    m_progressBar->SetActive(HostageTimes().useCountdownTimer);
    m_missOut->SetActive(false);
    PopupElement::Show();
}

void HostageCountdownPopupElement::Hide()
{
    // The sound is stopped here the first time alone; a second Hide finds the flag set already.
    if (!std::exchange(m_isOver, true))
        Riredara::Audio->StopSFX(Sounds().timerCountDown, AudioAccess::CHANNEL_PROJECT_2);
    m_countdown.Kill();
    PopupElement::Hide();
}

void HostageCountdownPopupElement::Begin()
{
    // If the film was opened before the grab was over, nothing starts now; GoOn calls Begin later
    // if the film brings no reward.
    if (m_rvActive || m_isOver)
        return;
    m_startDepletingProgressBar = true;
    Riredara::Audio->PlaySFX(Sounds().timerCountDown, {.looping = true, .channel = AudioAccess::CHANNEL_PROJECT_2});
    const auto times = HostageTimes();
    if (times.useCountdownTimer) {
        // The settings hold milliseconds: 8000 makes 8 seconds.
        const float seconds = static_cast<float>(times.barCountdownTime) / 1000;
        m_countdown = Tween::Value(this, 1, 0, seconds, [bar = m_progressBarFill](float left) { bar->SetFill(left); });
        m_countdown.Then({this, &HostageCountdownPopupElement::GiveUp});
    } else {
        // Without a countdown the villain stays, and after this delay the player is offered the
        // way to send him off. Unscaled, so it passes even when game time stands still.
        m_countdown = Tween::Delay(this, static_cast<float>(times.missOutTimer) / 1000);
        m_countdown.Unscaled().Then([this] { Presence::Of(*m_missOut).Show(); });
    }
}

void HostageCountdownPopupElement::OnTaserRVPressed()
{
    // Ignores presses once the scene is over or while a film is already open.
    if (m_isOver || std::exchange(m_rvActive, true))
        return;
    Riredara::Audio->StopSFX(Sounds().timerCountDown, AudioAccess::CHANNEL_PROJECT_2);
    // The time stands still during the film, so he cannot walk off meanwhile.
    m_countdown.SetPaused(true);
    Tovalo::ShowRewardAd(AdLocations::Reward::HOSTAGE_TASER, {this, &HostageCountdownPopupElement::Arm},
                         {this, &HostageCountdownPopupElement::GoOn});
}

void HostageCountdownPopupElement::Arm()
{
    // m_rvActive stays true after the reward, which keeps GiveUp from sending the villain away as
    // well.
    GameplayEvents::HostageRewardWatched.Raise();
}

void HostageCountdownPopupElement::GoOn()
{
    m_rvActive = false;
    // Goes on with the time that was left, or starts it now if the grab ended during the film.
    if (m_startDepletingProgressBar)
        m_countdown.SetPaused(false);
    else
        Begin();
}

// Reached by the timer and by the button alike; neither counts during a film or after the end.
void HostageCountdownPopupElement::GiveUp()
{
    if (!m_rvActive && !m_isOver)
        GameplayEvents::HostageWalkedAway.Raise();
}
