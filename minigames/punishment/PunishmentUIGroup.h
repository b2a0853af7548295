#pragma once

#include "engine/animation/Animator.h"
#include "engine/content/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/vocabulary/GameTypes.h"
#include "minigames/hud/HudHint.h"
#include "minigames/hud/PopupElement.h"
#include "toolkit/widgets/AnimatorHelper.h"

#include <vector>

struct PunishmentData;

// How much of a punishment is done, in steps or evenly, with a tick at its end. A reversed one empties.
class PunishmentProgressBar : public Component {
public:
    void Config(int actionsRequired, bool reverseFill = false);
    void AddProgress();
    void SetProgressNormalized(float normalized);

private:
    void Fill(float done, float seconds);

    Ref<Image> m_imageFill;
    Ref<AnimatorHelper> m_tickAnimator;
    float m_progressAddDuration = 0.3f;

    int m_actionsRequired = 1, m_actionsDone = 0;
    bool m_isTicked = false;
    bool m_reverseFill = false;

    BOOST_DESCRIBE_CLASS(PunishmentProgressBar, (Component), (), (),
                         (m_imageFill, m_tickAnimator, m_progressAddDuration))
};

// Let them go, or punish them after a film. Only one of both comes true.
class PunishmentDecisionButtons : public PopupElement {
public:
    void Show() override;
    void OnRewardStudentsPressed();
    void OnPunishStudentsPressed();

private:
    void Punish();
    void OfferAgain() { m_awaitsFilm = false; }

    bool m_decisionMade = false;
    bool m_awaitsFilm = false;

    BOOST_DESCRIBE_CLASS(PunishmentDecisionButtons, (PopupElement), (OnRewardStudentsPressed, OnPunishStudentsPressed),
                         (), ())
};

// What all punishments show: how it is done, until it is done for the first time, and how far it is.
class PunishmentGroup : public PopupElement {
public:
    void Show() override;
    PunishmentType Type() const { return m_type; }

protected:
    bool IsNew() const; // to the player
    void Learn(); // the player has understood
    void RememberIsKnown() const;

    Ref<PunishmentProgressBar> m_progressBar;

private:
    PunishmentType m_type = PunishmentType::NONE;
    Ref<HudHint> m_ftueBanner;

    BOOST_DESCRIBE_CLASS(PunishmentGroup, (PopupElement), (), (m_progressBar), (m_type, m_ftueBanner))
};

// A hand shows the way from a child to a peg, until a finger comes.
class PunishmentHangStudentGroup : public PunishmentGroup {
public:
    void Show() override;
    void OnFrame() override;

private:
    void CountHung();
    Routine LeadHand();
    glm::vec3 PlaceOnScreen(const glm::vec3& inRoom) const;

    Ref<Animator> m_ftueHand;
    RoutineHandle m_ftueHandRoutine;
    glm::vec3 m_studentTapOffset{0, 0.6f, 0}, m_hookTapOffset{0}; // metres
    Ref<SceneObject> m_tapHoldRing; // under the finger, while it hangs somebody up
    Ref<Image> m_ringFill;

    BOOST_DESCRIBE_CLASS(PunishmentHangStudentGroup, (PunishmentGroup), (), (),
                         (m_ftueHand, m_studentTapOffset, m_hookTapOffset, m_tapHoldRing, m_ringFill))
};

// One of the pies that can be thrown.
class PieProgressIcon : public Component {
public:
    void SetActiveSprite() { m_image->SetTint(m_activeColour); }
    void SetInactiveSprite() { Tween::Tint(m_image.Get(), m_inactiveColour, 0.2f); }

private:
    Ref<Image> m_image;
    Colour m_activeColour, m_inactiveColour;

    BOOST_DESCRIBE_CLASS(PieProgressIcon, (Component), (), (), (m_image, m_activeColour, m_inactiveColour))
};

class PunishmentPieThrowGroup : public PunishmentGroup {
public:
    void Show() override;

private:
    void CountPie();

    Resource<Template> m_pieProgressIcon;
    Ref<SceneObject> m_progressPieIconParent;
    std::vector<Ref<PieProgressIcon>> m_piesIcons; // of those that are left

    BOOST_DESCRIBE_CLASS(PunishmentPieThrowGroup, (PunishmentGroup), (), (),
                         (m_pieProgressIcon, m_progressPieIconParent))
};

class PunishmentSlimeGroup : public PunishmentGroup {
public:
    void Show() override;
    void OnFrame() override;

private:
    void ShowProgress(float poured);

    Ref<HudHint> m_ftueHand; // until a finger comes

    BOOST_DESCRIBE_CLASS(PunishmentSlimeGroup, (PunishmentGroup), (), (), (m_ftueHand))
};

class TrapdoorButton : public Component {
public:
    bool CanBePressed() const { return m_button->IsInteractable(); }
    void ButtonPressed();
    void HideButton(bool immediate = false);
    void ShowButton() { Presence::Of(*Owner()).Show(); }

private:
    Ref<Button> m_button;
    Ref<Animator> m_animator;

    BOOST_DESCRIBE_CLASS(TrapdoorButton, (Component), (), (), (m_button, m_animator))
};

// Trapdoors that open for as long as somebody presses buttons.
class PunishmentTrapdoorButtons : public PopupElement {
public:
    void OnTrapdoorButtonPressed(int index);

private:
    std::vector<Ref<TrapdoorButton>> m_buttons;

    BOOST_DESCRIBE_CLASS(PunishmentTrapdoorButtons, (PopupElement), (OnTrapdoorButtonPressed), (), (m_buttons))
};

class PunishmentTrapdoorGroup : public PunishmentGroup {
public:
    void Show() override;
    void OnTrapdoorButtonPressed(int index);

private:
    Routine LetButtonsIn();

    std::vector<Ref<TrapdoorButton>> m_buttons; // one for each trapdoor
    float m_delayBetweenButtons = 0.3f;
    int m_studentsToDrop = 0;
    int m_studentsDropped = 0;

    BOOST_DESCRIBE_CLASS(PunishmentTrapdoorGroup, (PunishmentGroup), (OnTrapdoorButtonPressed), (),
                         (m_buttons, m_delayBetweenButtons))
};

// What the end of the day shows on the game screen.
class PunishmentUIGroup : public Component {
public:
    void OnCreated() override;

private:
    void Decide(const PunishmentData* punishmentData);
    void HideDecision();
    void Begin();
    void HideAll(MiniGameTypes);

    Ref<Image> m_punishIcon;
    Ref<PopupElement> m_banner, m_decision;
    std::vector<Ref<PunishmentGroup>> m_popupElements;
    PunishmentType m_type = PunishmentType::NONE;

    BOOST_DESCRIBE_CLASS(PunishmentUIGroup, (Component), (), (), (m_punishIcon, m_banner, m_decision, m_popupElements))
};
