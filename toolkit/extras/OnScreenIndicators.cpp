/*
 * Gives each added target an indicator under this object and moves it every late frame.
 * OnLateFrame drops entries whose target or indicator is gone and passes the others to Update,
 * which decides whether the indicator shows, has Place put it down and calls the callbacks. For a
 * target out of sight, LookAhead may choose a point further along its way. Flags in TargetData
 * carry over from frame to frame what has been seen and shown.
 */
#include "toolkit/extras/OnScreenIndicators.h"

#include "boot/Debugger.h"
#include "engine/scene/Time.h"
#include "engine/window/Display.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr float SecondsAcross = 3.3f; // the whole screen, for an indicator that moves
constexpr float ScalePerSecond = 3;

bool IsInSight(const glm::vec3& inPicture, float tolerance = 0)
{
    const glm::vec2 size(Display::Get().size);
    // How far the point is beyond the edge, in widths of the picture; negative inside. On a screen
    // of 1000 by 2000, a y of 1.1 is 0.1 * 2000 / 1000 = 0.2 beyond.
    const glm::vec2 beyond = (glm::abs(glm::vec2(inPicture) - 0.5f) - 0.5f) * size / size.x;
    return inPicture.z > 0 && std::max(beyond.x, beyond.y) <= tolerance;
}

// A share of the screen. What is behind the camera is beyond the edge, on the side to which one would have to turn.
glm::vec2 FromMiddle(const glm::vec3& point, const Camera& camera)
{
    const glm::vec3 onScreen = camera.WorldToScreen(point);
    const glm::vec2 way = glm::vec2(onScreen) / glm::vec2(Display::Get().size) - 0.5f;
    // Behind the camera the projection is mirrored, so the way is turned round and stretched until
    // its larger part is 1, past the edge at 0.5: (0.1, -0.2) becomes (-0.5, 1). The 1e-6 avoids
    // dividing by zero for a point straight behind.
    return onScreen.z > 0 ? way : -way / std::max({std::abs(way.x), std::abs(way.y), 1e-6f});
}

glm::vec2 Towards(glm::vec2 from, glm::vec2 to, float atMost)
{
    const float way = glm::distance(from, to);
    return way <= atMost ? to : from + (to - from) * (atMost / way);
}

} // namespace

int OnScreenIndicators::AddTarget(SceneObject* target, const Resource<Template>& indicator, IndicatorOptions options)
{
    const auto known = std::ranges::find(m_indicators, indicator);
    // Numbers begin at 1, as 0 means m_model. An unknown indicator gets the place it is about to
    // take: with two registered, 2 + 1 = 3.
    options.indicatorModelIndex = static_cast<int>(known - m_indicators.begin()) + 1;
    if (known == m_indicators.end())
        RegisterIndicatorObject(indicator);
    return AddTarget(target, options);
}

int OnScreenIndicators::AddTarget(SceneObject* target, const IndicatorOptions& options)
{
    // 0 becomes -1 and wraps to a huge index, so it falls back to m_model, as does a number beyond
    // those registered.
    const auto index = static_cast<std::size_t>(options.indicatorModelIndex - 1);
    const Resource<Template>& indicator = index < m_indicators.size() ? m_indicators[index] : m_model;
    if (Find(target) != m_targetData.end())
        Debugger::Warning("Trying to add a target that already exists, gameobject: " + target->Name());
    SceneObject* const made = indicator->Instantiate(Owner());
    // Hidden until a late frame has found a place for it.
    made->SetActive(false);
    m_targetData.push_back({.target = target, .indicator = made, .uniqueId = ++m_lastId, .options = options});
    return m_lastId;
}

std::vector<OnScreenIndicators::TargetData>::iterator OnScreenIndicators::Find(const SceneObject* target)
{
    return std::ranges::find_if(m_targetData, [&](const TargetData& data) { return data.target == target; });
}

void OnScreenIndicators::RemoveTarget(const SceneObject* target)
{
    const auto data = Find(target);
    if (data == m_targetData.end())
        return;
    data->indicator->Destroy();
    m_targetData.erase(data);
}

void OnScreenIndicators::ClearAllTargets()
{
    for (const TargetData& data : m_targetData)
        data.indicator->Destroy();
    m_targetData.clear();
}

int OnScreenIndicators::GetIndicatorIndex(int uniqueId) const
{
    const auto data = std::ranges::find(m_targetData, uniqueId, &TargetData::uniqueId);
    return data == m_targetData.end() ? -1 : static_cast<int>(data - m_targetData.begin());
}

void OnScreenIndicators::ToggleIndicator(int indicatorIndex, bool isActive)
{
    // A negative index, such as the -1 from GetIndicatorIndex, wraps to a huge one and is ignored.
    if (const auto index = static_cast<std::size_t>(indicatorIndex); index < m_targetData.size())
        m_targetData[index].active = isActive;
}

glm::vec3 OnScreenIndicators::Vector3Maximize(const glm::vec3& vector)
{
    const float largest = std::max({vector.x, vector.y, vector.z});
    // The largest by sign, not by size: (2, 4, 1) becomes (0.5, 1, 0.25), and a vector without a
    // positive part stays as it is.
    return largest > 0 ? vector / largest : vector;
}

void OnScreenIndicators::OnLateFrame()
{
    std::erase_if(m_targetData, [](const TargetData& data) {
        if (!data.target && data.indicator)
            data.indicator->Destroy();
        return !data.target || !data.indicator;
    });
    const Camera* const camera = m_targetCamera ? m_targetCamera.Get() : Camera::Main();
    for (std::size_t i = 0; i < m_targetData.size(); ++i) // who is told may add more
        if (m_showing && camera && m_targetData[i].target->IsActive())
            Update(m_targetData[i], *camera);
        else
            m_targetData[i].indicator->SetActive(false);
}

void OnScreenIndicators::Update(TargetData& data, const Camera& camera)
{
    const bool isInSight = IsInSight(camera.WorldToViewport(data.target->WorldPosition()), m_tolerance);
    // The exchange runs only if what stands before it holds, so each flag is set in the first such
    // frame and each event comes once.
    const bool isSeenFirst = isInSight && !std::exchange(data.onceOnScreen, true);
    const bool isGone = !isInSight && data.onceOnScreen && !std::exchange(data.hasLeft, true);
    const bool isShown = data.active
        && (isInSight ? m_clearOnScreenExit || data.options.forceShowOnScreen
                      : !m_clearOnScreenExit || !data.onceOnScreen);
    data.indicator->SetActive(isShown);
    // In sight, the point found ahead is forgotten, so that the search starts afresh when the
    // target leaves.
    data.isFoundAhead &= !isInSight;
    if (isShown)
        Place(data, FromMiddle(isInSight ? data.target->WorldPosition() : LookAhead(data, camera), camera), isInSight);
    // Set after Place, which needs to know about the frame before.
    data.wasShown = isShown;
    if (isSeenFirst || isGone) {
        // Copied and called last, since a callback that adds or removes targets can leave data
        // dangling.
        const Callback<> told = isGone ? data.options.exitScreenCallback : data.options.enterScreenCallback;
        told(); // who may remove the target
    }
}

// Where it comes into sight if it goes on, or else where it is.
glm::vec3 OnScreenIndicators::LookAhead(TargetData& data, const Camera& camera) const
{
    const glm::vec3 start = data.target->WorldPosition(), step = data.target->Forward() * m_projectionStep;
    // The point from the frame before is kept while it is in the picture, which spares the search.
    // Otherwise up to 999 steps along the target's forward direction are tried.
    data.isFoundAhead &= IsInSight(camera.WorldToViewport(data.foundAhead));
    for (int i = 1; m_projectDirection && !data.isFoundAhead && i < 1000; ++i) {
        data.foundAhead = start + step * static_cast<float>(i);
        data.isFoundAhead = IsInSight(camera.WorldToViewport(data.foundAhead));
    }
    return data.isFoundAhead ? data.foundAhead : start;
}

void OnScreenIndicators::Place(TargetData& data, glm::vec2 screenShare, bool isInSight)
{
    const Rect& frame = *Rect::Of(Owner());
    const glm::vec2 size = frame.Size(), middle = (frame.Min() + frame.Max()) / 2.0f;
    // Keeps the indicator m_edgeBuffer inside the edge: a width of 400 with 50 leaves 150 to each
    // side. A width of 80 would give -10, and the 0 keeps the clamp's limits in order.
    const glm::vec2 reach = glm::max(size / 2.0f - m_edgeBuffer, 0.0f);
    const glm::vec2 fromMiddle = glm::clamp(screenShare * size, -reach, reach);
    SceneObject& indicator = *data.indicator;

    const bool glides = data.wasShown && !isInSight; // over a target in sight it stands at once
    // The frame's diagonal takes 3.3 seconds: if it is 1000 long, a frame of 0.033 seconds allows
    // 10.
    const float fastest = glm::length(size) / SecondsAcross * Time::Delta();
    const glm::vec2 goal = middle + fromMiddle;
    indicator.SetPosition(glm::vec3(glides ? Towards(glm::vec2(indicator.Position()), goal, fastest) : goal, 0));
    // No turn means upwards; a target to the right, at (100, 0), gives atan2(-100, 0), which is
    // -90 degrees.
    if (m_rotate)
        indicator.SetEulerAngles({0, 0, glm::degrees(std::atan2(-fromMiddle.x, fromMiddle.y))});
    if (m_scaleWithDistance) {
        const float distance = 2 * glm::length(screenShare);
        // Distance is 1 at the middle of an edge. With scales of 1 and 2, that gives 3 - 1 = 2,
        // and a distance of 2 gives 3 - 2 = 1; the clamp keeps the result between the two scales.
        const float scale =
            m_minScale + m_maxScale - std::clamp((m_maxScale - m_minScale) * distance, m_minScale, m_maxScale);
        const float change = ScalePerSecond * Time::Delta();
        indicator.SetScale(glides ? std::clamp(scale, indicator.Scale().x - change, indicator.Scale().x + change)
                                  : scale);
    }
}
