#pragma once

#include "engine/drawing/Bounds.h"

#include <optional>

class Camera;
class SceneObject;

// Where a camera must stand to see all of something, or how large that may be.
struct CameraUtils {
    // A slender phone, with room for more above and below.
    static bool PlayingOnLargeDevice();

    // Around all that can be seen of an object and what is below it, in the room and on canvases; nothing if there is
    // nothing to see.
    static std::optional<Bounds> TryGetHierarchyWorldBounds(const SceneObject* root);

    // Puts the camera before the box, without turning it.
    static void PositionCamera(const Camera& camera, const Bounds& bounds, float padding = 0);

    // Moves what carries a shot back along its view until the box fits, never forward. The picture is that of the
    // camera, as wide as the shot says.
    static void MoveTransformBackToFitBounds(SceneObject& shot, float fieldOfView, const Camera& camera,
                                             const Bounds& bounds, float paddingRatio);

    // What the box must be scaled with to fit into the picture, with a margin that is a share of it; at most 1.
    static float GetUniformScaleToFitBoundsInView(const Camera& camera, const Bounds& bounds, float edgePaddingRatio);
};
