/*
 * Converts points between world, viewport and screen from the place and turn of the owner.
 * HeightAtOneMetre and Aspect shape both the projection in ToClipSpace and the way back in
 * ViewportToWorld, so a change to them reaches both directions alike. The screen versions only add
 * the viewport's share of the display.
 */
#include "engine/drawing/Camera.h"

#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/window/Display.h"

#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>
#include <cmath>

std::uint32_t Camera::SeenLayers() const
{
    // Naming layers replaces the default: a camera that names only the unseen layer sees nothing
    // else.
    if (m_layers.empty())
        return ~Layers::Mask(UnseenLayer);
    std::uint32_t layers = 0;
    for (const std::string& name : m_layers)
        layers |= Layers::Mask(name);
    return layers;
}

float Camera::Aspect() const
{
    if (HasPicture())
        return m_pictureSize.x / m_pictureSize.y;
    const glm::vec2 size = glm::vec2(Display::Get().size) * glm::vec2(m_viewport.z, m_viewport.w);
    return size.x / size.y;
}

float Camera::HeightAtOneMetre() const
{
    const glm::vec2 reference = Display::ReferenceSize;
    // A view half as wide for its height as the reference gives 2, so twice the height is seen and
    // the width stays. Wider views stay at 1.
    const float slenderness = HasPicture() ? 1 : std::max(reference.x / reference.y / Aspect(), 1.0f);
    return 2 * std::tan(glm::radians(m_fieldOfView) / 2) * slenderness;
}

glm::mat4 Camera::ToViewSpace() const
{
    // For a rotation of length 1 the conjugate is the inverse. The owner's scale plays no part.
    return glm::translate(glm::mat4_cast(glm::conjugate(Owner()->WorldRotation())), -Owner()->WorldPosition());
}

glm::mat4 Camera::ToClipSpace() const
{
    return glm::perspective(2 * std::atan(HeightAtOneMetre() / 2), Aspect(), m_near, m_far) * ToViewSpace();
}

glm::vec3 Camera::WorldToViewport(const glm::vec3& point) const
{
    const glm::vec4 clip = ToClipSpace() * glm::vec4(point, 1);
    const float depth = clip.w == 0 ? 1e-6f : clip.w; // w is the distance along the view
    return {glm::vec2(clip) / depth * 0.5f + 0.5f, clip.w};
}

glm::vec3 Camera::ViewportToWorld(const glm::vec3& point) const
{
    const float height = HeightAtOneMetre() / 2 * point.z;
    // A viewport x of 0.75 becomes 0.5: halfway from the middle to the right edge at that depth.
    const glm::vec2 at = (glm::vec2(point) * 2.0f - 1.0f) * glm::vec2(height * Aspect(), height);
    return Owner()->WorldPosition() + Owner()->WorldRotation() * glm::vec3(at, point.z);
}

glm::vec3 Camera::WorldToScreen(const glm::vec3& point) const
{
    const glm::vec3 inPicture = WorldToViewport(point);
    const glm::vec2 share = glm::vec2(m_viewport) + glm::vec2(inPicture) * glm::vec2(m_viewport.z, m_viewport.w);
    return {share * glm::vec2(Display::Get().size), inPicture.z};
}

glm::vec2 Camera::ScreenToViewport(glm::vec2 point) const
{
    return (point / glm::vec2(Display::Get().size) - glm::vec2(m_viewport)) / glm::vec2(m_viewport.z, m_viewport.w);
}

glm::vec3 Camera::ScreenToWorld(const glm::vec3& point) const
{
    return ViewportToWorld({ScreenToViewport(point), point.z});
}

Ray Camera::ViewportToRay(glm::vec2 point) const
{
    const glm::vec3 eye = Owner()->WorldPosition();
    return {eye, glm::normalize(ViewportToWorld({point, 1}) - eye)};
}

Ray Camera::ScreenToRay(glm::vec2 point) const
{
    return ViewportToRay(ScreenToViewport(point));
}
