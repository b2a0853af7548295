#pragma once

#include "engine/scene/Component.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <vector>

// A shot: where the camera would stand, look and how wide. Of all active ones the one with the highest priority is
// live, and of equals the one that was switched on last; CameraDirector leads the real camera there.
//
// Noise is the unrest of a hand that holds the camera. An amplitude of 1 turns the view by up to a degree, at a
// frequency of 1 about once a second; a shake has more of both for a moment.
class VirtualCamera : public Component {
public:
    struct Shot {
        glm::vec3 position{0};
        glm::quat rotation{1, 0, 0, 0};
        float fieldOfView = 36;
        float focus = 2, haze = 0; // as Camera has them
    };

    static VirtualCamera* Live();

    int Priority() const { return m_priority; }
    void SetPriority(int priority) { m_priority = priority; }
    float FieldOfView() const { return m_fieldOfView; } // vertical, in degrees
    void SetFieldOfView(float degrees) { m_fieldOfView = degrees; }
    void SetFocus(float distance) { m_focus = distance; } // what is farther away grows pale, if it has a haze
    void SetNoise(float amplitude, float frequency)
    {
        m_noiseAmplitude = amplitude;
        m_noiseFrequency = frequency;
    }

    // As it is at this moment.
    Shot Now() const;

    void OnEnabled() override { s_active.push_back(this); }
    void OnDisabled() override { std::erase(s_active, this); }

private:
    static inline std::vector<VirtualCamera*> s_active; // in the order in which they were switched on

    int m_priority = 10;
    float m_fieldOfView = 36;
    float m_focus = 2;
    float m_haze = 0;
    float m_noiseAmplitude = 0;
    float m_noiseFrequency = 1;

    BOOST_DESCRIBE_CLASS(VirtualCamera, (Component), (), (),
                         (m_priority, m_fieldOfView, m_focus, m_haze, m_noiseAmplitude, m_noiseFrequency))
};
