/*
 * Builds the wheel's fields, turns it to the class that was won and celebrates. ConfigAndSpinWheel
 * only sets the stage and plays the intro; a clip event then starts the turn, whose tweens lead
 * through OnMainSpinComplete to OnSpinSequenceComplete, and FadeAway ends it with the callback.
 * AddSegments has to run first, because the turn relies on m_segments and m_angleStep. Field i
 * stands at i steps, so turning the wheel by minus i steps brings it under the pointer.
 */
#include "screens/unlock/SpinWheel.h"

#include "boot/AudioAccess.h"
#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "engine/core/Random.h"
#include "game/day/MiniGameManager.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr float Overshoot = 0.15f; // of a field
constexpr float LeapSeconds = 0.35f;
constexpr double TimeToEnjoy = 3; // seconds

void DestroyChildren(const SceneObject& parent)
{
    for (SceneObject* const child : parent.Children())
        child->Destroy();
}

float Positive(float degrees)
{
    // fmod keeps the sign: -30 stays -30, and plus 360 is 330. The outer one brings 30, by then
    // 390, back to 30.
    return std::fmod(std::fmod(degrees, 360.0f) + 360, 360.0f);
}

} // namespace

void SpinWheel::ConfigAndSpinWheel(MiniGameTypes won, Callback<> finishCallback)
{
    m_miniGameToUnlock = won;
    m_finishCallback = std::move(finishCallback);
    AddSegments();
    m_startAngle = -m_angleStep * static_cast<float>(Random::Index(static_cast<int>(m_segments.size())));
    Turn(m_startAngle);

    // From here on, puts back what an earlier turn left: FadeAway took the alpha to 0, and rays
    // and texts had grown to full size.
    m_canvasGroup->SetAlpha(1);
    m_unlockVFX->SetActive(false);
    m_pointerSpinningIcon->SetActive(false);
    m_pointerRewardIcon->SetActive(true);
    m_lightsAnimator->Play("Anim-Idle");
    m_miniGameUnlockedText->SetText(MiniGameManager::GetMiniGameName(won));
    for (SceneObject* const later : {m_miniGameUnlockedText->Owner(), m_unlockedText->Owner(), m_rays->Owner()})
        later->SetScale(0);
    m_animator->Play("SpinWheel-Intro");
}

// The classes that are still to be won, and this one; then those that only fill the wheel up.
void SpinWheel::AddSegments()
{
    DestroyChildren(*m_segmentsContainer);
    DestroyChildren(*m_segmentLineContainer);
    m_segments.clear();
    // A name that is no class is skipped. The won class is let in by itself, as CanBeWon need not
    // hold once it is unlocked; it must be among the fields, where it is looked up later.
    for (const std::string& name : GameManager::Instance()->GameSetting().MiniGameOrder.unlockOrder)
        if (const auto type = FromName<MiniGameTypes>(name);
            type && (type == m_miniGameToUnlock || MiniGameManager::Instance()->CanBeWon(*type)))
            AddSegment(*type);
    for (const MiniGameTypes type : m_dummyDataTypes)
        AddSegment(type);

    // With 8 fields the step is 45 degrees: field 2 stands at 90, fills an eighth, and its line is
    // at 112.5, halfway to field 3.
    m_angleStep = 360 / static_cast<float>(m_segments.size());
    for (std::size_t i = 0; i < m_segments.size(); ++i) {
        const float angle = m_angleStep * static_cast<float>(i);
        m_segments[i]->SetSegmentFill(1 / static_cast<float>(m_segments.size()));
        m_segments[i]->SetSegmentLocalRotation(m_angleStep / 2);
        m_segments[i]->Owner()->SetEulerAngles({0, 0, angle});
        m_lineTemplate.Get()
            ->Instantiate(m_segmentLineContainer.Get())
            ->SetEulerAngles({0, 0, angle + m_angleStep / 2});
    }
}

void SpinWheel::AddSegment(MiniGameTypes type)
{
    auto* const segment = m_segmentTemplate->Instantiate<SpinWheelSegment>(m_segmentsContainer.Get());
    segment->SetData(MiniGameData::Instance().Of(type));
    m_segments.emplace_back(segment);
}

void SpinWheel::AnimEvent_SpinWheelToType()
{
    m_pointerSpinningIcon->SetActive(true);
    m_pointerRewardIcon->SetActive(false);
    Riredara::Audio->PlaySFX(Sounds().spinWheel, {.channel = AudioAccess::CHANNEL_PROJECT_1});
    // The first match counts, so a real field goes before a dummy of the same class.
    const auto won = std::ranges::find(m_segments, m_miniGameToUnlock, &SpinWheelSegment::Type);
    SpinTo(static_cast<std::size_t>(won - m_segments.begin()));
}

// A little past the field, and back onto it.
void SpinWheel::SpinTo(std::size_t index)
{
    // With 3 rotations, 8 fields and index 2 the end is -1080 - 90 = -1170, and the wheel first
    // runs on to -1176.75.
    const float end = -360 * static_cast<float>(m_fullRotations) - m_angleStep * static_cast<float>(index);
    const float past = end - Overshoot * m_angleStep;
    // Otherwise the first step could flick for a number left from an earlier turn.
    m_lastNotchIndex = NotchNow();
    Tween::Value(m_wheel.Get(), m_startAngle, past, 0.9f * m_spinDuration,
                 [this](float angle) {
                     Turn(angle);
                     // At most one flick a step, even if several lines went by in it.
                     if (const int notch = NotchNow(); std::exchange(m_lastNotchIndex, notch) != notch)
                         FlickPointer();
                 })
        .Ease(m_spinCurve)
        .Then({this, &SpinWheel::OnMainSpinComplete})
        .Then(Tween::Value(m_wheel.Get(), past, end, 0.2f * m_spinDuration, [this](float angle) { Turn(angle); })
                  .Ease(Easing::OutBack)
                  .Then({this, &SpinWheel::OnSpinSequenceComplete}));
}

void SpinWheel::Turn(float degrees)
{
    m_angle = degrees;
    m_wheel->SetEulerAngles({0, 0, degrees});
}

// The field below the pointer
int SpinWheel::NotchNow() const
{
    // The half step moves the change from a field's middle to its line. The number runs against
    // m_segments: with 8 fields, -90 degrees gives 6 though field 2 is there. It only serves to
    // notice a change.
    return static_cast<int>(Positive(m_angle + m_angleStep / 2) / m_angleStep);
}

void SpinWheel::FlickPointer()
{
    Riredara::Audio->PlayOneShotSFX(m_tick);
    Riredara::Haptics->Trigger(HapticType::LIGHT);
    // On a fast wheel the next line can come before the 0.05 seconds of a flick are over.
    Tween::KillAllOf(m_pointer.Get());
    Tween::Rotation(m_pointer.Get(), RotationFromEuler({0, 0, m_pointerAngle}), 0.025f)
        .Ease(Easing::OutExpo)
        .Then(Tween::Rotation(m_pointer.Get(), RotationFromEuler({0, 0, m_pointerAngle / 2}), 0.025f)
                  .Ease(Easing::OutExpo));
}

void SpinWheel::OnMainSpinComplete()
{
    m_pointerSpinningIcon->SetActive(false);
    m_pointerRewardIcon->SetActive(true);
    // A flick ends at half its angle, so the pointer still has to be brought to rest, with no
    // flick left to pull against it.
    Tween::KillAllOf(m_pointer.Get());
    Tween::Rotation(m_pointer.Get(), RotationFromEuler({}), 1).Ease(Easing::OutBounce);
}

void SpinWheel::OnSpinSequenceComplete()
{
    m_unlockVFX->SetActive(true);
    m_lightsAnimator->Play("Anim-Reward", {}, 0, false, 0.1f);
    m_animator->Play("SpinWheel-Reward");
    // The class gives the colour, but the rays keep their own opacity.
    const float opacity = m_rays->Tint().a;
    Colour tint = MiniGameData::Instance().Of(m_miniGameToUnlock).segmentColour;
    tint.a = opacity;
    m_rays->SetTint(tint);
    for (SceneObject* const shown : {m_rays->Owner(), m_miniGameUnlockedText->Owner(), m_unlockedText->Owner()})
        Tween::Scale(shown, glm::vec3(1), 0.25f).Ease(Easing::OutBack);
    SceneObject* const rays = m_rays->Owner();
    Tween::Value(rays, 0, -360, 2, [rays](float angle) { rays->SetEulerAngles({0, 0, angle}); }).Repeat(-1);
    StartRoutine(FadeAway());
}

// What was won leaps out of the wheel.
void SpinWheel::AnimEvent_MoveSegmentIconToCenter()
{
    const auto won = std::ranges::find(m_segments, m_miniGameToUnlock, &SpinWheelSegment::Type);
    m_wonIcon = (*won)->Icon()->Owner();
    // Once out of its field it is no longer cleared with m_segmentsContainer, so FadeAway destroys
    // it.
    m_wonIcon->SetParent(Owner(), true);
    Rect* const rect = Rect::Of(m_wonIcon.Get());
    Tween::Position(m_wonIcon.Get(), {}, LeapSeconds).Ease(Easing::OutQuad);
    Tween::Rotation(m_wonIcon.Get(), RotationFromEuler({}), LeapSeconds);
    Tween::Value(m_wonIcon.Get(), rect->Size().x, m_iconSize, LeapSeconds, [rect](float size) {
        rect->SetSize(glm::vec2(size));
    }).Ease(Easing::OutBack);
}

Routine SpinWheel::FadeAway()
{
    co_await RealSeconds(TimeToEnjoy);
    GameplayEvents::FinishedForcedMiniGameUnlockFlow.Raise(); // a hand may lead on from here
    co_await Finished(Tween::Alpha(m_canvasGroup.Get(), 0, 0.25f));
    if (m_wonIcon)
        m_wonIcon->Destroy();
    Owner()->SetActive(false);
    m_finishCallback();
}
