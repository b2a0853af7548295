#pragma once

#include "engine/core/Event.h"
#include "toolkit/extras/movement/IVirtualControllable.h"
#include "toolkit/extras/movement/Spline.h"
#include "toolkit/extras/SmoothDamp.h"

// A toy on the floor, or on a path, that any control can steer. It turns to where it goes, leans into the bend, and
// stands the moment the finger lifts.
class SteeredToy : public IVirtualControllable {
public:
    Event<> OnArrived; // at the other end of its path

    void ControlStart() override { }
    void ControlChanged(const glm::vec2& offset) override { m_steer = offset; }
    void ControlStop() override { m_steer = {}; }

    void OnStarted() override;
    void OnFrame() override;

private:
    glm::vec3 Drive(const glm::vec3& way) const;
    glm::vec3 Ride(const glm::vec3& way);

    float m_speed = 1; // metres a second for each unit of the offset
    bool m_isDragged = false; // metres for each unit: it goes along with the finger
    float m_lean = 0.1f; // degrees for each degree a second that it turns
    glm::vec2 m_field{0}; // half of the width and depth that it may drive on; 0 for everywhere
    Ref<Spline> m_path; // that it keeps to

    glm::vec2 m_steer{0};
    SmoothDampAngle m_heading{0, 0.12f};
    SmoothDampFloat m_tilt{0, 0.1f};
    float m_share = 0; // of the path that is behind it
    float m_lastEnd = 0;

    BOOST_DESCRIBE_CLASS(SteeredToy, (IVirtualControllable), (OnArrived), (),
                         (m_speed, m_isDragged, m_lean, m_field, m_path))
};
