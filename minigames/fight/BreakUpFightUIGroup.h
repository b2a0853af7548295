#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "minigames/hud/HudHint.h"
#include "toolkit/widgets/UIAnimator.h"

// What a fight shows on the game screen: a bar over which a mark sweeps, a zone in it, and a button that ends the fight
// while the mark is in the zone. Each miss makes the zone larger. Who has watched a film sprays instead, and sees how
// white both are.
class BreakUpFightUIGroup : public Component {
public:
    void OnCreated() override;
    void OnStarted() override { ConfigTimerBarQTE(); }
    void OnFrame() override;

private:
    static constexpr int TIMER_BAR_MAX_GROWTH_STEPS = 5;
    static constexpr float TIMER_BAR_TARGET_ZONE_MAX_WIDTH_MULTIPLIER = 3;

    void ShowStandardPanel();
    void ShowExtinguisherPanel();
    void ShowBar(float amount) { m_progressBarFill->SetFill(amount); }
    void ShowLeft(float amount) { Fill(*m_fireLeftProgressBarFill, *m_leftTick, amount); }
    void ShowRight(float amount) { Fill(*m_fireRightProgressBarFill, *m_rightTick, amount); }
    static void Fill(Image& bar, UIAnimator& tick, float amount);
    void ShowHint() { m_ftuePanel->Show(); }
    void HideHint() { m_ftuePanel->Hide(); }
    void HidePanels(MiniGameTypes);

    void OnBreakItUpPressed();
    void OnFireExtinguisherPressed();
    void TakeExtinguisher();
    void OfferFilmAgain() { m_awaitsFilm = false; }

    void ConfigTimerBarQTE();
    void RandomiseTargetZone(bool increaseSize);
    void PlacePlayhead();
    bool IsPlayheadInZone() const;
    void TryAgain();

    Ref<Button> m_breakUpButton, m_fireExtinguisherButton;
    Ref<Image> m_progressBarFill;
    Ref<SceneObject> m_standardPanel, m_fireExtinguisherPanel;
    Ref<HudHint> m_ftuePanel;
    Ref<Image> m_fireLeftProgressBarFill, m_fireRightProgressBarFill;
    Ref<UIAnimator> m_breakItUpAnimator, m_leftTick, m_rightTick;
    Ref<Rect> m_timingBarGroup;
    Ref<AnimatorHelper> m_timingBarAnimator;
    Ref<Rect> m_timingBarPlayhead, m_timingBarTargetZone;
    float m_playheadNormalisedPosition = 0.5f;
    float m_playheadTrackingSpeed = 1; // bars a second

    float m_targetZoneBaseWidth = 0;
    int m_targetZoneGrowthStep = 0; // misses, as far as they count
    float m_playheadMinX = 0, m_playheadMaxX = 0;
    float m_playheadMoveDirection = 1;
    bool m_playheadCanMove = true;
    bool m_awaitsFilm = false;

    BOOST_DESCRIBE_CLASS(BreakUpFightUIGroup, (Component), (), (),
                         (m_breakUpButton, m_fireExtinguisherButton, m_progressBarFill, m_standardPanel,
                          m_fireExtinguisherPanel, m_ftuePanel, m_fireLeftProgressBarFill, m_fireRightProgressBarFill,
                          m_breakItUpAnimator, m_leftTick, m_rightTick, m_timingBarGroup, m_timingBarAnimator,
                          m_timingBarPlayhead, m_timingBarTargetZone, m_playheadNormalisedPosition,
                          m_playheadTrackingSpeed))
};
