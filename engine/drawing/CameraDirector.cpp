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
        shot.position = glm::mix(m_from.position, shot.position, share);
        shot.rotation = glm::slerp(m_from.rotation, shot.rotation, share);
        shot.fieldOfView = glm::mix(m_from.fieldOfView, shot.fieldOfView, share);
    }
    Owner()->SetWorldPosition(shot.position);
    Owner()->SetWorldRotation(shot.rotation);
    if (auto* const camera = Get<Camera>())
        camera->SetFieldOfView(shot.fieldOfView);
    m_shown = shot;
    m_hasShown = true;
}
