/*
 * Plays states through the base and then settles where the object stands while a clip moves it.
 * Play remembers the state's entry, the layer and the object's position, and OnLateFrame puts that
 * position together with the clip's. PlayAnimation reaches Play only if the state is there or no
 * animator is; otherwise it calls back at once. m_moving points into m_animStates, so whatever
 * changes that list must clear it.
 */
#include "toolkit/widgets/UIAnimator.h"

#include "boot/Debugger.h"

#include <algorithm>
#include <limits>
#include <utility>

bool UIAnimator::PlayAnimation(const std::string& animationName, Callback<> onFinished, float startTime,
                               bool checkIsPlayingFirst, float crossFade, int layer)
{
    if (GetAnimator() && !HasAnimationStateWithName(animationName)) {
        Debugger::Assert(false,
                         "The animation " + animationName + " trying to be played in (" + Owner()->Name()
                             + ") doesn't exist");
        // A row of idles in which each calls the next would never end if none of them is there.
        static int s_depth = 0;
        struct Deeper {
            Deeper() { ++s_depth; }
            ~Deeper() { --s_depth; }
        } const deeper;
        // The count includes this call, so the twentieth one nested in the others drops its
        // callback and the chain ends.
        if (s_depth < 20)
            onFinished();
        return true;
    }
    return Play(animationName, std::move(onFinished), startTime, checkIsPlayingFirst, crossFade, layer);
}

bool UIAnimator::Play(const std::string& animationName, Callback<> onFinished, float startTime,
                      bool checkIsPlayingFirst, float crossFade, int layer)
{
    if (!AnimatorHelper::Play(animationName, std::move(onFinished), startTime, checkIsPlayingFirst, crossFade, layer))
        return false;
    m_layer = layer;
    m_moving = GetAnimStateFromAnimationName(animationName);
    m_startPosition = Owner()->Position();
    // NaN equals nothing, so the first late frame can't take the object for one that is already
    // placed.
    m_placed = glm::vec3(std::numeric_limits<float>::quiet_NaN());
    return true;
}

void UIAnimator::AddState(const std::string& name)
{
    if (!GetAnimStateFromAnimationName(name))
        m_animStates.push_back({name});
    m_moving = nullptr; // the states may have moved themselves
}

const UIAnimState* UIAnimator::GetAnimStateFromAnimationName(std::string_view name) const
{
    return GetAnimStateFromAnimationNameHash(Animator::Hash(name));
}

const UIAnimState* UIAnimator::GetAnimStateFromAnimationNameHash(int hash) const
{
    const auto found = std::ranges::find_if(
        m_animStates, [hash](const UIAnimState& state) { return Animator::Hash(state.animationName) == hash; });
    return found == m_animStates.end() ? nullptr : &*found;
}

void UIAnimator::OnStarted()
{
    if (m_useFirstFrameHack && GetAnimator())
        GetAnimator()->Advance(0.02f);
}

void UIAnimator::OnLateFrame()
{
    if (!m_moving || !GetAnimator()->IsCurrent(m_moving->animationName, m_layer))
        return;
    const glm::vec3 animated = Owner()->Position();
    // Without this a relative clip that left x at 110 with a start of 100 would go on to 210, then
    // 310.
    if (animated == m_placed)
        return; // the clip has ended and lets it stand
    // From x 100, a relative clip at 10 gives 110; an overriding one at 200 gives 125 after a
    // quarter of its time. With both set, relative wins.
    if (m_moving->isPositionRelative)
        Owner()->SetPosition(animated + m_startPosition);
    else if (m_moving->overrideFirstPosition)
        Owner()->SetPosition(
            glm::mix(m_startPosition, animated,
                     static_cast<float>(std::clamp(GetAnimator()->NormalisedTime(m_layer), 0.0, 1.0))));
    m_placed = Owner()->Position();
}
