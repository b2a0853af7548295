#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/window/Display.h"
#include "toolkit/touch/FingerAim.h"
#include "toolkit/touch/HapticTick.h"

// Turns a shot into the sight of a stun gun. The player holds it on whoever has taken a hostage, and sways; after long
// enough it fires by itself.
class HostageCameraController : public Component {
public:
    void Enable(SceneObject& shot);
    void Disable(); // the shot looks where it did
    glm::vec2 DegreesPerScreen() const { return m_rotationSpeed * glm::vec2(Display::ReferenceSize); }

    void OnFrame() override;

private:
    void CheckAim();

    float m_rotationSpeed = 0.2f; // degrees for each unit of the interface

    Ref<SceneObject> m_shot;
    glm::quat m_cachedRotation{1, 0, 0, 0};
    FingerAim m_aim;
    HapticTick m_haptics;
    bool m_inputEnabled = false;
    float m_timer = 0; // seconds on him

    BOOST_DESCRIBE_CLASS(HostageCameraController, (Component), (), (), (m_rotationSpeed))
};
