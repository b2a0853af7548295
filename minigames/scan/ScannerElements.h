#pragma once

#include "engine/animation/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RawImage.h"
#include "game/vocabulary/GameTypes.h"
#include "minigames/hud/PopupElement.h"
#include "toolkit/widgets/AnimatorHelper.h"

#include <vector>

struct BodyCheckItemData;

// The parts of what the scanner shows on the game screen: see ScannerUIGroup.

// Search the child, or let it go.
class ScannerButtonsPopupElement : public PopupElement {
public:
    void Show() override;
    void ButtonPatDownClicked() { Press(false); }
    void ButtonLetGoClicked() { Press(true); }

private:
    void Press(bool letGo);

    bool m_isPressed = false;

    BOOST_DESCRIBE_CLASS(ScannerButtonsPopupElement, (PopupElement), (ButtonPatDownClicked, ButtonLetGoClicked), (), ())
};

// The screen of the scanner. A shutter opens over the picture as the child is scanned; a touch makes it larger.
class XRayPopupElement : public PopupElement {
public:
    void Show() override;
    void Hide() override;
    void XrayClicked();
    void ResetBodyScanner(bool resetFillReveal);
    void RevealXrayOnUI();
    bool IsXRayEnlarged() const { return m_xrayEnlarged; }

private:
    static constexpr float SCAN_ANIM_DURATION = 2; // seconds

    void Uncover();

    Ref<AnimatorHelper> m_animator;
    Ref<RawImage> m_picture;
    Ref<SceneObject> m_fillReveal;
    Ref<Button> m_xrayButton;
    Ref<SceneObject> m_zoomIn, m_zoomOut;
    bool m_xrayEnlarged = false;

    BOOST_DESCRIBE_CLASS(XRayPopupElement, (PopupElement), (XrayClicked), (),
                         (m_animator, m_picture, m_fillReveal, m_xrayButton, m_zoomIn, m_zoomOut))
};

// Says for a moment what was in the pocket.
class ItemFoundPopupElement : public PopupElement {
public:
    void ConfigureElement(const BodyCheckItemData& itemData);

private:
    void Go();

    Ref<Label> m_descriptionText;
    std::vector<Ref<SceneObject>> m_backgrounds; // one for each quality

    BOOST_DESCRIBE_CLASS(ItemFoundPopupElement, (PopupElement), (), (), (m_descriptionText, m_backgrounds))
};

// The thing on which the player decides, and how bad it is.
class FoundObjectPopupElement : public PopupElement {
public:
    void ConfigureElement(const BodyCheckItemData& itemData);

private:
    Ref<Label> m_objectName;
    Ref<Image> m_objectImage;
    Ref<SceneObject> m_exclamationObjectRed, m_exclamationObjectOrange;
    Ref<SceneObject> m_bannerObjectRed, m_bannerObjectOrange, m_bannerObjectGreen;

    BOOST_DESCRIBE_CLASS(FoundObjectPopupElement, (PopupElement), (), (),
                         (m_objectName, m_objectImage, m_exclamationObjectRed, m_exclamationObjectOrange,
                          m_bannerObjectRed, m_bannerObjectOrange, m_bannerObjectGreen))
};

// Let go, detention, or foam. What costs a film says so.
class DecisionPopupElement : public PopupElement {
public:
    void Show() override;
    void ButtonGreenPressed() { Press(ChoiceContext::RELEASED, ItemQuality::GOOD); }
    void ButtonOrangePressed() { Press(ChoiceContext::SEND_TO_PRINCIPAL, ItemQuality::QUESTIONABLE); }
    void ButtonRedPressed() { Press(ChoiceContext::SPRAY, ItemQuality::BAD); }

private:
    static void Press(ChoiceContext choice, ItemQuality decision);

    Ref<SceneObject> m_detentionFilm, m_sprayFilm;

    BOOST_DESCRIBE_CLASS(DecisionPopupElement, (PopupElement),
                         (ButtonGreenPressed, ButtonOrangePressed, ButtonRedPressed), (),
                         (m_detentionFilm, m_sprayFilm))
};

// How much of something is done.
class ProgressPopupElement : public PopupElement {
public:
    void Show() override;
    void SetFill(float amount) { m_progressBarFill->SetFill(amount); }

private:
    Ref<Image> m_progressBarFill;

    BOOST_DESCRIBE_CLASS(ProgressPopupElement, (PopupElement), (), (), (m_progressBarFill))
};
using PopUpFireExtinguisher = ProgressPopupElement; // how much foam is on the child
using HostageTaserPopupElement = ProgressPopupElement; // how long the villain was in the sight

// While it runs down, a film buys the stun gun; then the villain goes his way. Without a countdown he waits until the
// player tells him to go.
class HostageCountdownPopupElement : public PopupElement {
public:
    void Show() override;
    void Hide() override;
    void OnTaserRVPressed();
    void OnMissOutPressed() { GiveUp(); }

    void OnCreated() override;

private:
    void Begin();
    void Arm();
    void GoOn();
    void GiveUp();

    Ref<SceneObject> m_progressBar;
    Ref<Image> m_progressBarFill;
    Ref<SceneObject> m_missOut;
    Tween m_countdown;
    bool m_startDepletingProgressBar = false;
    bool m_rvActive = false;
    bool m_isOver = true; // the villain has gone, or was stunned

    BOOST_DESCRIBE_CLASS(HostageCountdownPopupElement, (PopupElement), (OnTaserRVPressed, OnMissOutPressed), (),
                         (m_progressBar, m_progressBarFill, m_missOut))
};
