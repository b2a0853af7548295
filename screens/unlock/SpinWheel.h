#pragma once

#include "boot/AudioSoundList.h"
#include "engine/animation/Tween.h"
#include "engine/content/Template.h"
#include "engine/core/Curve.h"
#include "engine/ui/CanvasGroup.h"
#include "screens/unlock/SpinWheelSegment.h"
#include "toolkit/widgets/AnimatorHelper.h"

#include <vector>

// The prize wheel at home. Its fields are the classes that the player doesn't have yet; it stops on the one that he has
// just bought, which leaps out. The class is his before it turns: the wheel only tells.
class SpinWheel : public Component {
public:
    // Its object must be active. The callback comes when the wheel has gone again.
    void ConfigAndSpinWheel(MiniGameTypes won, Callback<> finishCallback);

    // Called by its clips
    void AnimEvent_SpinWheelToType();
    void AnimEvent_MoveSegmentIconToCenter();

private:
    void AddSegments();
    void AddSegment(MiniGameTypes type);
    void SpinTo(std::size_t index);
    void Turn(float degrees);
    int NotchNow() const;
    void FlickPointer();
    void OnMainSpinComplete();
    void OnSpinSequenceComplete();
    Routine FadeAway();

    std::vector<MiniGameTypes> m_dummyDataTypes; // fill the wheel up
    Ref<AnimatorHelper> m_animator;
    Ref<CanvasGroup> m_canvasGroup;
    Ref<SceneObject> m_wheel;
    int m_fullRotations = 3;
    float m_spinDuration = 3; // seconds
    Curve m_spinCurve;
    Ref<SceneObject> m_segmentsContainer, m_segmentLineContainer;
    Resource<Template> m_segmentTemplate, m_lineTemplate;
    Ref<SceneObject> m_unlockVFX;
    Ref<SceneObject> m_pointer;
    float m_pointerAngle = 25; // to which each line flicks it
    AudioClipReference m_tick;
    Ref<SceneObject> m_pointerSpinningIcon, m_pointerRewardIcon;
    Ref<AnimatorHelper> m_lightsAnimator;
    Ref<Image> m_rays;
    Ref<Label> m_miniGameUnlockedText, m_unlockedText;
    float m_iconSize = 256; // of what was won, in the middle

    std::vector<Ref<SpinWheelSegment>> m_segments;
    Ref<SceneObject> m_wonIcon;
    MiniGameTypes m_miniGameToUnlock = MiniGameTypes::COUNT;
    Callback<> m_finishCallback;
    float m_angle = 0; // of the wheel, in degrees
    float m_startAngle = 0;
    float m_angleStep = 0; // from field to field
    int m_lastNotchIndex = 0;

    BOOST_DESCRIBE_CLASS(SpinWheel, (Component), (AnimEvent_SpinWheelToType, AnimEvent_MoveSegmentIconToCenter), (),
                         (m_dummyDataTypes, m_animator, m_canvasGroup, m_wheel, m_fullRotations, m_spinDuration,
                          m_spinCurve, m_segmentsContainer, m_segmentLineContainer, m_segmentTemplate, m_lineTemplate,
                          m_unlockVFX, m_pointer, m_pointerAngle, m_tick, m_pointerSpinningIcon, m_pointerRewardIcon,
                          m_lightsAnimator, m_rays, m_miniGameUnlockedText, m_unlockedText, m_iconSize))
};
