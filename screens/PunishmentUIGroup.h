#pragma once

#include "engine/content/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/vocabulary/GameTypes.h"
#include "screens/HudHint.h"
#include "screens/PopupElement.h"
#include "toolkit/AnimatorHelper.h"

#include <vector>

struct PunishmentData;

// How much of a punishment is done, in steps or evenly, with a tick at its end.
class PunishmentProgressBar : public Component {
public:
    void Config(int actionsRequired);
    void AddProgress();
    void SetProgressNormalized(float normalized);

private:
    void Fill(float share, float seconds);

    Ref<Image> m_imageFill;
    Ref<AnimatorHelper> m_tickAnimator;
    float m_progressAddDuration = 0.3f;

    int m_actionsRequired = 1, m_actionsDone = 0;
    bool m_isTicked = false;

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
    void Learn(); // the player has understood

    Ref<PunishmentProgressBar> m_progressBar;

private:
    PunishmentType m_type = PunishmentType::NONE;
    Ref<HudHint> m_ftueBanner;

    BOOST_DESCRIBE_CLASS(PunishmentGroup, (PopupElement), (), (m_progressBar), (m_type, m_ftueBanner))
};

class PunishmentHangStudentGroup : public PunishmentGroup {
public:
    void Show() override;
    void OnFrame() override;

private:
    void CountHung();

    Ref<SceneObject> m_tapHoldRing; // under the finger, while it hangs somebody up
    Ref<Image> m_ringFill;

    BOOST_DESCRIBE_CLASS(PunishmentHangStudentGroup, (PunishmentGroup), (), (), (m_tapHoldRing, m_ringFill))
};

class PunishmentPieThrowGroup : public PunishmentGroup {
public:
    void Show() override;

private:
    void CountPie();

    Resource<Template> m_pieProgressIcon;
    Ref<SceneObject> m_progressPieIconParent;
    std::vector<Ref<Image>> m_piesIcons;

    BOOST_DESCRIBE_CLASS(PunishmentPieThrowGroup, (PunishmentGroup), (), (),
                         (m_pieProgressIcon, m_progressPieIconParent))
};

class PunishmentSlimeGroup : public PunishmentGroup {
public:
    void Show() override;

private:
    void ShowProgress(float poured);

    BOOST_DESCRIBE_CLASS(PunishmentSlimeGroup, (PunishmentGroup), (), (), ())
};

class PunishmentTrapdoorGroup : public PunishmentGroup {
public:
    void Show() override;
    void OnTrapdoorButtonPressed(int index);

private:
    Routine LetButtonsIn();

    std::vector<Ref<Button>> m_buttons; // one for each trapdoor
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
