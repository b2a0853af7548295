#pragma once

#include "engine/drawing/Bounds.h"

#include <optional>
#include <span>

class Camera;
class SceneObject;

// Where a camera must stand to see all of something, or how large that may be.
struct CameraUtils {
    // A slender phone, with room for more above and below.
    static bool PlayingOnLargeDevice();

    // Around all that can be seen of an object and what is below it, in the room and on canvases; nothing if there is
    // nothing to see. The box stands as `frame` does, in the world if there is none.
    static std::optional<Bounds> TryGetHierarchyWorldBounds(const SceneObject* root,
                                                            const glm::mat4& frame = glm::mat4(1));

    // Puts the camera, without turning it, before a box around the origin and where the objects stand, or around the
    // origin and other boxes.
    static void PositionCamera(const Camera& camera, std::span<SceneObject* const> objects, const glm::vec3& origin,
                               float padding = 0);
    static void PositionCamera(const Camera& camera, std::span<const Bounds> boxes, const glm::vec3& origin,
                               float padding = 0);

    // From where something so wide and high fills the camera's picture, if that is as wide as a field of view says.
    static float GetDistanceToFitSize(float fieldOfView, const Camera& camera, const glm::vec2& size);
    // The same for a box. The padding is a share of it.
    static float GetDistanceToFitBounds(float fieldOfView, const Camera& camera, const Bounds& bounds,
                                        float paddingRatio);

    // Moves what carries a shot back along its view until the box fits, never forward.
    static void MoveTransformBackToFitBounds(SceneObject& shot, float fieldOfView, const Camera& camera,
                                             const Bounds& bounds, float paddingRatio);

    // What the box must be scaled with to fit into the picture, with a margin that is a share of it; at most 1.
    static float GetUniformScaleToFitBoundsInView(const Camera& camera, const Bounds& bounds, float edgePaddingRatio,
                                                  const glm::mat4& frame = glm::mat4(1));
};
