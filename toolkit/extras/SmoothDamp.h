#pragma once

#include "engine/scene/Time.h"
#include "toolkit/MathHelper.h"

#include <algorithm>
#include <cmath>

// A value that follows another one softly: it starts slowly, never swings, and needs about the smooth time, in seconds,
// to get there. One step a frame.
//
//     SmoothDampFloat m_tilt{0, 0.2f};
//     ...
//     Owner()->SetEulerAngles({0, 0, m_tilt.SmoothDamp(wanted)});
template <class T> class SmoothDampValue {
public:
    SmoothDampValue(const T& startValue, float smoothTime)
        : m_current(startValue)
        , m_smoothTime(smoothTime)
    {
    }

    const T& CurrentValue() const { return m_current; }
    void SetSmoothTime(float smoothTime) { m_smoothTime = smoothTime; }

    const T& SmoothDamp(const T& target)
    {
        const float pull = 2 / std::max(m_smoothTime, 0.0001f);
        const float left = std::exp(-pull * Time::Delta()); // of the way
        const T way = m_current - target;
        const T push = (m_speed + way * pull) * Time::Delta();
        m_speed = (m_speed - push * pull) * left;
        m_current = target + (way + push) * left;
        return m_current;
    }

private:
    T m_current;
    T m_speed{0};
    float m_smoothTime;
};

using SmoothDampFloat = SmoothDampValue<float>;
using SmoothDampVector3 = SmoothDampValue<glm::vec3>;

// In degrees: it takes the shorter way round, and counts on over 360.
class SmoothDampAngle : public SmoothDampFloat {
public:
    using SmoothDampFloat::SmoothDampFloat;

    float SmoothDamp(float target)
    {
        const float turn = MathHelper::NormalizeAngle(target - CurrentValue());
        return SmoothDampFloat::SmoothDamp(CurrentValue() + (turn > 180 ? turn - 360 : turn));
    }
};
