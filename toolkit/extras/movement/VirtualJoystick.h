#pragma once

#include "toolkit/extras/movement/DragControl.h"
#include "toolkit/extras/movement/JoystickVisuals.h"

// A stick that comes up wherever the finger does. The toy hears where it points: 1 at its rim.
class VirtualJoystick : public FingerControl {
public:
    void RegisterControllable(IJoyControllable* controllable, bool useFixedUpdate = false);
    void RegisterUIVisuals(SceneObject* backVisual, SceneObject* handleVisual, Canvas* canvas);
    void ResetStickPosition(); // its middle is where the finger is now
    void ToggleInputEnabled(bool inputEnabled);
    void UpdateFollowDistance(float followDistance); // how far it goes

    void OnCreated() override { }
    void OnEnabled() override;
    void OnStarted() override;
    void OnFixedStep() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Press() override;
    void Release() override;
    void TakeStickInput(PressType press);
    void Step();
    void PlaceVisuals() const;

    static constexpr float UsualSize = 0.2f;

    float m_joystickSize = UsualSize; // how far it goes to each side
    bool m_followInput = false; // its middle comes along with a finger that goes farther
    bool m_deadZoneOnlyOnFirstDrag = true;
    bool m_useFixedUpdate = false;
    Ref<Canvas> m_canvas;
    Ref<SceneObject> m_uiVisuals, m_uiHandle;

    glm::vec2 m_screenOffset{0}; // of the knob, pixels
    bool m_inputEnabled = false;

    BOOST_DESCRIBE_CLASS(VirtualJoystick, (FingerControl), (), (),
                         (m_joystickSize, m_followInput, m_deadZoneOnlyOnFirstDrag, m_useFixedUpdate, m_canvas,
                          m_uiVisuals, m_uiHandle))
};
