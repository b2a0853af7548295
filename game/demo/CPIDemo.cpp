/*
 * Lets animators move only while a finger is down: a press or release starts a tween that carries
 * one shared speed towards 1 or 0 and writes it to the collected animators. The same touch event
 * switches the clips of the hint. The completion event cuts the animators off from further
 * touches, hides the hint and shows the final screen, whose button reloads the scene.
 */
#include "game/demo/CPIDemo.h"

#include "engine/content/Scenes.h"
#include "engine/scene/Time.h"

void CPIAnimationPlayer::OnStarted()
{
    for (const auto& root : m_gameObjects)
        root->ForEachInChildren<Animator>(false, [&](Animator& animator) { m_animators.emplace_back(&animator); });
    SetSpeed(0);
    Time::SetScale(1);
    TouchArea::Input += {this, &CPIAnimationPlayer::OnTouch};
    CPICompletedEvent::CPILevelComplete += {this, &CPIAnimationPlayer::StopListening};
}

void CPIAnimationPlayer::OnDestroyed()
{
    StopListening();
    CPICompletedEvent::CPILevelComplete -= {this, &CPIAnimationPlayer::StopListening};
}

void CPIAnimationPlayer::StopListening()
{
    // Leaves the ramp and the speed alone, so what moves at completion goes on moving.
    TouchArea::Input -= {this, &CPIAnimationPlayer::OnTouch};
}

// From the speed of the moment, for fingers are faster than any ramp.
void CPIAnimationPlayer::OnTouch(TouchArea::PressType press)
{
    const bool plays = press == TouchArea::PressType::DOWN;
    // The exchange stores the new state and yields the old one, so a repeated event of the same
    // kind can't restart the ramp.
    if (plays == std::exchange(m_playing, plays))
        return;
    // Two live ramps would both write m_speed.
    m_ramp.Kill();
    m_ramp = Tween::Value(this, m_speed, plays ? 1.0f : 0.0f, m_playStopTime, [this](float speed) { SetSpeed(speed); });
    m_ramp.Unscaled();
}

void CPIAnimationPlayer::SetSpeed(float speed)
{
    m_speed = speed;
    for (const auto& animator : m_animators)
        if (animator)
            animator->SetSpeed(speed);
}

void CPICanvas::OnCreated()
{
    m_levelCompleteScreen->SetActive(false);
    CPICompletedEvent::CPILevelComplete += {this, &CPICanvas::ShowLevelComplete};
}

void CPIFTUE::OnStarted()
{
    m_uiAnimator = Get<UIAnimator>();
    m_uiAnimator->PlayAnimation("CPI_FTUE_In");
    TouchArea::Input += {this, &CPIFTUE::OnTouch};
    CPICompletedEvent::CPILevelComplete += {this, &CPIFTUE::Hide};
}

void CPIFTUE::OnTouch(TouchArea::PressType press)
{
    if (Owner()->IsActive())
        m_uiAnimator->PlayAnimation(press == TouchArea::PressType::DOWN ? "CPI_FTUE_Out" : "CPI_FTUE_In");
}

void CPILevelCompleteScreen::PressedContinue()
{
    Scenes::Reload();
}
