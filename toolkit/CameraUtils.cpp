/*
 * Works out where a camera has to stand, or how far something has to shrink, for bounds to fit in
 * the picture. The distances come from GetDistanceToFitSize: GetDistanceToFitBounds adds padding
 * and calls it, and PositionCamera and MoveTransformBackToFitBounds place an object by the result.
 * GetUniformScaleToFitBoundsInView leaves the camera where it is and measures projected corners
 * instead.
 */
#include "toolkit/CameraUtils.h"

#include "engine/drawing/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/VisibleBounds.h"
#include "engine/window/Display.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

bool CameraUtils::PlayingOnLargeDevice()
{
    constexpr float StandardAspect = 1.8f;
    const glm::vec2 screen = Display::Get().size;
    // Height by width: 1080 x 2400 gives 2.22 and true, 1536 x 2048 gives 1.33 and false.
    return screen.y / screen.x > StandardAspect;
}

std::optional<Bounds> CameraUtils::TryGetHierarchyWorldBounds(const SceneObject* root, const glm::mat4& frame)
{
    if (!root)
        return {};
    if (root->GetInChildren<Canvas>())
        Canvas::LayOutAll(); // what has just been made may not lie in its place yet
    const Bounds bounds = VisibleBounds(*root, frame);
    return bounds.IsEmpty() ? std::nullopt : std::optional(bounds);
}

void CameraUtils::PositionCamera(const Camera& camera, std::span<SceneObject* const> objects, const glm::vec3& origin,
                                 float padding)
{
    // Starts as a point at origin, so origin is always in the picture and an empty list still
    // gives a valid box. Padding is left to the other overload, or it would be added twice.
    Bounds around{origin, origin};
    for (const SceneObject* object : objects)
        around.Add(object->WorldPosition());
    PositionCamera(camera, std::span(&around, 1), origin, padding);
}

void CameraUtils::PositionCamera(const Camera& camera, std::span<const Bounds> boxes, const glm::vec3& origin,
                                 float padding)
{
    Bounds all{origin, origin};
    for (const Bounds& box : boxes)
        all.Add(box);
    all = {all.min - padding, all.max + padding};
    SceneObject& eye = *camera.Owner();
    eye.SetWorldPosition(all.Center() - eye.Forward() * GetDistanceToFitBounds(camera.FieldOfView(), camera, all, 0));
}

float CameraUtils::GetDistanceToFitSize(float fieldOfView, const Camera& camera, const glm::vec2& size)
{
    const auto height = [](float degrees) { return std::tan(glm::radians(degrees) / 2); };
    // Visible height grows with the tangent of half the angle, so this ratio turns the camera's
    // own height at one metre into that for fieldOfView.
    const float zoom = height(fieldOfView) / height(camera.FieldOfView());
    // The width is turned into the height it needs. For a size of 4 by 3, an aspect of 2, a height
    // of 2 at one metre and a zoom of 1, that is max(2, 3) / 2 = 1.5.
    return std::max(size.x / camera.Aspect(), size.y) / (camera.HeightAtOneMetre() * zoom);
}

float CameraUtils::GetDistanceToFitBounds(float fieldOfView, const Camera& camera, const Bounds& bounds,
                                          float paddingRatio)
{
    // Only width and height count, not depth. A ratio of 0.1 adds a tenth in all, not on each
    // side, and a negative one adds nothing.
    return GetDistanceToFitSize(fieldOfView, camera, glm::vec2(bounds.Size()) * (1 + std::max(paddingRatio, 0.0f)));
}

void CameraUtils::MoveTransformBackToFitBounds(SceneObject& shot, float fieldOfView, const Camera& camera,
                                               const Bounds& bounds, float paddingRatio)
{
    const float needed = GetDistanceToFitBounds(fieldOfView, camera, bounds, paddingRatio);
    const float distance = glm::dot(bounds.Center() - shot.WorldPosition(), shot.Forward());
    // Moves backwards only: with 8 needed and 5 there, it goes back by 3. A shot that is far
    // enough away, or has the centre behind it, stays.
    if (distance > 0 && needed > distance)
        shot.SetWorldPosition(shot.WorldPosition() - shot.Forward() * (needed - distance));
}

float CameraUtils::GetUniformScaleToFitBoundsInView(const Camera& camera, const Bounds& bounds, float edgePaddingRatio,
                                                    const glm::mat4& frame)
{
    // Padding is taken from both sides, so 0.1 leaves 0.8 of the picture, and 0.5 or more leaves
    // nothing and gives a scale of 1.
    const float available = 1 - 2 * std::clamp(edgePaddingRatio, 0.0f, 1.0f);
    Bounds inPicture;
    for (int corner = 0; corner < 8; ++corner) {
        // The bits of corner choose min or max for each axis: 5 is 101 in binary, so x and z are
        // max and y is min.
        const glm::vec3 isMax(corner & 1, corner >> 1 & 1, corner >> 2);
        const glm::vec4 point = frame * glm::vec4(glm::mix(bounds.min, bounds.max, isMax), 1);
        const glm::vec3 seen = camera.WorldToViewport(glm::vec3(point));
        // Corners behind the camera have no usable place in the picture and are left out.
        if (seen.z > 0)
            inPicture.Add(seen);
    }
    const glm::vec3 size = inPicture.Size();
    if (available <= 0 || size.x <= 0 || size.y <= 0)
        return 1;
    // The 1 keeps small things from being enlarged. With 0.8 available, a size of 1.6 by 0.5 gives
    // min(0.5, 1.6, 1) = 0.5.
    return std::min({available / size.x, available / size.y, 1.0f});
}
