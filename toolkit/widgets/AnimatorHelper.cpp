/*
 * Starts animator states by name, with one entry per layer, and watches each frame for their end.
 * Play checks the request and fills the layer's entry, OnFrame notes its progress and calls back,
 * and OnEnabled uses that progress to take the state up again. The animator is the one set from
 * outside, or else the one that OnCreated finds on the object.
 */
#include "toolkit/widgets/AnimatorHelper.h"

#include "boot/Debugger.h"

#include <algorithm>
#include <utility>

bool AnimatorHelper::Play(const std::string& animationName, Callback<> onFinished, float startTime,
                          bool checkIsPlayingFirst, float crossFade, int layer)
{
    std::string obstacle;
    // Only the first obstacle is logged. The null check has to stay ahead of the checks that use
    // the animator.
    if (!m_animator)
        obstacle = ", but animator is null";
    else if (!m_animator->IsEnabled())
        obstacle = ", but animator is disabled";
    else if (checkIsPlayingFirst && m_animator->IsCurrent(animationName, layer))
        obstacle = ", but it is alreay playing";
    else if (!Owner()->IsActive())
        obstacle = ", but game object is not activeSelf or InHierachy";
    else if (!HasAnimationStateWithName(animationName))
        obstacle = " on GameObject " + Owner()->Name()
            + ", but it doesn't exist. Have you edited the controller outside of the object?";
    if (!obstacle.empty()) {
        Debugger::Error("Trying to play animation: " + animationName + obstacle);
        return false;
    }
    // The layer's entry is replaced whole, so its flags start at false and an old callback is
    // dropped uncalled.
    auto played = std::ranges::find(m_layers, layer, &LayerData::layer);
    if (played == m_layers.end())
        played = m_layers.insert(played, LayerData());
    *played = {layer, animationName, m_animator->CrossFade(animationName, crossFade, layer, startTime),
               std::move(onFinished), startTime};
    return true;
}

bool AnimatorHelper::HasAnimationStateWithName(std::string_view name) const
{
    return m_animator && m_animator->HasState(name)
        && (m_animStates.empty() || std::ranges::count(m_animStates, name) > 0);
}

float AnimatorHelper::GetParameter(const std::string& key) const
{
    const auto found = m_parameters.find(key);
    return found == m_parameters.end() ? 0 : found->second;
}

std::string AnimatorHelper::GetCurrentStateName(int layer) const
{
    // Empty until OnFrame has seen the state become current, so also right after Play.
    const auto played = std::ranges::find(m_layers, layer, &LayerData::layer);
    return played != m_layers.end() && played->started ? played->state : "";
}

void AnimatorHelper::OnCreated()
{
    if (!m_animator)
        m_animator = Get<Animator>();
}

void AnimatorHelper::OnEnabled()
{
    if (!m_animator)
        return;
    m_animator->SetEnabled(m_turnOnAnimatorOnEnable);
    if (m_continueAnimationOnEnable)
        for (LayerData& played : m_layers) {
            played.play = m_animator->Play(played.state, played.layer, played.clipTime);
            // The finished flag stays as it was, so a state that had already ended doesn't call
            // back a second time.
            played.started = false;
        }
}

void AnimatorHelper::OnDisabled()
{
    if (m_animator)
        m_animator->SetEnabled(false);
}

void AnimatorHelper::OnFrame()
{
    if (!m_animator || !m_animator->IsActive())
        return; // a stopped animator ends nothing
    for (std::size_t i = 0; i < m_layers.size(); ++i) { // a callback may play on another layer
        // Not to be used after the callback, which may add a layer and so move the vector's
        // entries.
        LayerData& played = m_layers[i];
        const bool isCurrent = m_animator->IsCurrent(played.state, played.layer);
        if (isCurrent)
            played.clipTime = static_cast<float>(m_animator->NormalisedTime(played.layer));
        if (isCurrent && !played.started) {
            played.started = true;
        } else if (!played.finished && !played.play.IsRunning()) {
            // Set before the callback: if that plays on this same layer, the fresh entry must keep
            // its false.
            played.finished = true;
            std::exchange(played.completeCallback, {})();
        }
    }
}
