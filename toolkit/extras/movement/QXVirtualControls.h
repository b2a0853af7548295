#pragma once

#include "toolkit/extras/movement/IVirtualControllable.h"
#include "toolkit/extras/movement/JoystickVisuals.h"
#include "toolkit/extras/movement/TouchArea.h"

#include <boost/describe/enum.hpp>

#include <string>
#include <vector>

// Controls that steer any number of toys at once, and tell them only of changes. Dead zones are shares of the way that
// a finger can go.

struct VirtualControlSettings {
    float outputScale = 1;
    float deadZoneMin = 0.05f;
    float deadZoneMax = 0.95f; // from here on it counts as all the way
    bool useDPI = false; // the same movement of the finger counts the same on every screen
    BOOST_DESCRIBE_CLASS(VirtualControlSettings, (), (outputScale, deadZoneMin, deadZoneMax, useDPI), (), ())
};

struct JoystickSettings : VirtualControlSettings {
    enum class JoystickShape { Circular, Squared };

    float joystickSize = 0.2f; // from side to side, as a share of the screen's width
    bool followInput = false; // it comes along with a finger that goes farther
    bool hideVisualOnUp = true;
    JoystickShape joystickShape = JoystickShape::Circular; // in a squared one the corners are 1, 1
    BOOST_DESCRIBE_NESTED_ENUM(JoystickShape, Circular, Squared)
    BOOST_DESCRIBE_CLASS(JoystickSettings, (VirtualControlSettings),
                         (joystickSize, followInput, hideVisualOnUp, joystickShape), (), ())
};

class QXControlBase : public Component {
public:
    using PressType = QXGameplay::TouchArea::PressType;

    const std::vector<Ref<IVirtualControllable>>& Controllables() const { return m_controllables; }
    void RegisterControllable(IVirtualControllable* controllable);
    void DeregisterControllable(IVirtualControllable* controllable);
    const glm::vec2& PressPosition() const { return m_pressPosition; }

    // For presses that come from elsewhere.
    void ProcessInput(PressType inputType, const glm::vec2& pointerPosition);
    virtual void UpdateControl(const glm::vec2& pointerPosition, float screenWidth) = 0;
    virtual const VirtualControlSettings& GetControlSettings() const = 0;
    virtual std::string ToString() const;

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

protected:
    virtual void DownActions(const glm::vec2& pointerPosition);
    virtual void UpActions();
    // Sends what has changed, scaled or as it is.
    void Output(const glm::vec2& output, bool isScaled);
    bool IsHeld() const { return m_mouseDown; }

    glm::vec2 m_pressPosition{0};

private:
    void TakeInput(PressType press);
    glm::vec2 Pointer() const;
    void ForEach(auto&& tell) const;

    std::vector<Ref<IVirtualControllable>> m_controllables;

    bool m_mouseDown = false;
    glm::vec2 m_rawOutput{0}, m_scaledOutput{0};

    BOOST_DESCRIBE_CLASS(QXControlBase, (Component), (), (), (m_controllables))
};

template <class Tuning> class QXTunedControl : public QXControlBase {
public:
    Tuning& Settings() { return m_settings; }
    const Tuning& GetControlSettings() const override { return m_settings; }

protected:
    Tuning m_settings;

private:
    BOOST_DESCRIBE_CLASS(QXTunedControl, (QXControlBase), (), (m_settings), ())
};

// They hear how far the finger went since the frame before.
class QXDragControl : public QXTunedControl<VirtualControlSettings> {
public:
    void UpdateControl(const glm::vec2& pointerPosition, float screenWidth) override;

private:
    BOOST_DESCRIBE_CLASS(QXDragControl, (QXTunedControl), (), (), ())
};

// They hear how far the finger is from where it came down.
class QXOffsetControl : public QXTunedControl<VirtualControlSettings> {
public:
    void UpdateControl(const glm::vec2& pointerPosition, float screenWidth) override;

private:
    BOOST_DESCRIBE_CLASS(QXOffsetControl, (QXTunedControl), (), (), ())
};

// They hear where the stick points, 1 at its rim. A JoystickWidget on the same screen shows it.
class QXVirtualJoystick : public QXTunedControl<JoystickSettings> {
public:
    void UpdateControl(const glm::vec2& pointerPosition, float screenWidth) override;
    void RegisterUIVisuals(SceneObject* backVisual, SceneObject* handleVisual, Canvas* canvas);

private:
    void DownActions(const glm::vec2& pointerPosition) override;
    void UpActions() override;
    void PlaceVisuals() const;

    JoystickVisuals m_visuals;
    glm::vec2 m_screenOffset{0}; // of the knob, pixels

    BOOST_DESCRIBE_CLASS(QXVirtualJoystick, (QXTunedControl), (), (), ())
};

// The ring and the knob of the stick, in the size that its settings say.
class JoystickWidget : public Component {
public:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    Ref<SceneObject> m_background, m_handle;

    Ref<Canvas> m_canvas;
    Ref<QXVirtualJoystick> m_virtualJoystick;

    BOOST_DESCRIBE_CLASS(JoystickWidget, (Component), (), (), (m_background, m_handle))
};
