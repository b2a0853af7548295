#include "engine/drawing/CameraDirector.h"

#include "engine/drawing/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

#include <cmath>

namespace {

// By more than a third of a circle: a camera that swings that far shows nothing but a blur.
bool LooksAway(const glm::quat& from, const glm::quat& to)
{
    return std::abs(glm::dot(from, to)) < 0.5f;
}

// Whoever goes up looks and climbs first, and whoever comes down does it last: so a camera passes over people who stand
// on its way, and not through their heads. On the level it turns as it goes, or it would look past what it comes to.
float ShareOfHeight(float share, float rise)
{
    constexpr float Level = 0.01f; // metres
    if (std::abs(rise) < Level)
        return share;
    return rise > 0 ? 1 - (1 - share) * (1 - share) * (1 - share) : share * share * share;
}

} // namespace

void CameraDirector::OnLateFrame()
{
    VirtualCamera* const live = VirtualCamera::Live();
    if (!live)
        return; // the last shot stays
    m_since += Time::Delta();
    if (m_live != live) {
        m_since = m_hasShown && !LooksAway(m_shown.rotation, live->Now().rotation) ? 0 : m_seconds;
        m_from = m_shown;
        m_live = live;
    }
    VirtualCamera::Shot shot = live->Now();
    if (m_since < m_seconds) {
        const float share = Ease(m_easing, m_since / m_seconds);
        const float high = ShareOfHeight(share, shot.position.y - m_from.position.y);
        const float height = glm::mix(m_from.position.y, shot.position.y, high);
        shot.position = glm::mix(m_from.position, shot.position, share);
        shot.position.y = height;
        shot.rotation = glm::slerp(m_from.rotation, shot.rotation, high);
        shot.fieldOfView = glm::mix(m_from.fieldOfView, shot.fieldOfView, share);
        if (shot.haze > 0 && m_from.haze > 0) // or it comes and goes where it is, and nobody before it grows pale
            shot.focus = glm::mix(m_from.focus, shot.focus, share);
        else if (shot.haze > 0)
            shot.focus += glm::distance(shot.position, live->Owner()->WorldPosition());
        else
            shot.focus = m_from.focus + glm::distance(shot.position, m_from.position);
        shot.haze = glm::mix(m_from.haze, shot.haze, share);
    }
    Owner()->SetWorldPosition(shot.position);
    Owner()->SetWorldRotation(shot.rotation);
    if (auto* const camera = Get<Camera>()) {
        camera->SetFieldOfView(shot.fieldOfView);
        camera->SetHaze(shot.focus, shot.haze);
    }
    m_shown = shot;
    m_hasShown = true;
}
