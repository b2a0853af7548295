/*
 * Copies the main camera's world position and rotation to its owner each late frame.
 */
#include "minigames/common/HeldInView.h"

#include "engine/drawing/Camera.h"

void HeldInView::OnLateFrame()
{
    const SceneObject& eye = *Camera::Main()->Owner();
    Owner()->SetWorldPosition(eye.WorldPosition());
    Owner()->SetWorldRotation(eye.WorldRotation());
}
