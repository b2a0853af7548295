#pragma once

#include "toolkit/extras/movement/IVirtualControllable.h"
#include "toolkit/extras/movement/TouchArea.h"

#include <optional>

// What the controls for a single toy share: a finger on a ControlArea, and who obeys it. Without anybody to obey, a
// press counts for nothing. All lengths are shares of the screen's width.
class FingerControl : public Component {
public:
    void RegisterControllable(IVirtualControllable* controllable) { m_controllable = controllable; }
    void DeregisterControllble() { m_controllable = nullptr; }
    void ResetOffset(); // counts from where the finger is now

    void OnCreated() override;

protected:
    using PressType = QXGameplay::TouchArea::PressType;

    virtual void Press();
    virtual void Release();
    void TakeInput(PressType press);

    // How far the finger is from where it counts from; nothing until it has left the dead zone.
    std::optional<glm::vec2> Offset();
    void Report(const glm::vec2& offset) const { m_controllable->ControlChanged(offset * m_factor); }
    bool IsHeld() const { return m_mouseDown && m_controllable; }

    float m_deadZone = 0.05f;
    float m_factor = 1;
    Ref<IVirtualControllable> m_controllable;

    bool m_mouseDown = false;
    glm::vec2 m_initialMousePress{0}; // pixels
    bool m_moving = false;

private:
    BOOST_DESCRIBE_CLASS(FingerControl, (Component), (), (m_deadZone, m_factor, m_controllable), ())
};

// Takes a toy along: it hears how far the finger went since the frame before.
class DragControl : public FingerControl {
public:
    void OnFrame() override;

private:
    BOOST_DESCRIBE_CLASS(DragControl, (FingerControl), (), (), ())
};

// Pulls a toy: it hears how far the finger is from where it came down.
class OffsetControl : public FingerControl {
public:
    void OnStarted() override; // perhaps under a finger
    void OnFrame() override;

private:
    BOOST_DESCRIBE_CLASS(OffsetControl, (FingerControl), (), (), ())
};
