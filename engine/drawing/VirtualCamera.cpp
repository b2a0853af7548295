/*
 * Picks the live camera among the active ones, and composes a shot from the owner's place in the
 * world, the lens values and noise that follows the clock.
 */
#include "engine/drawing/VirtualCamera.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

#include <cmath>

VirtualCamera* VirtualCamera::Live()
{
    VirtualCamera* live = nullptr;
    // With >= the later of two cameras of priority 10 wins.
    for (VirtualCamera* const camera : s_active)
        if (!live || camera->m_priority >= live->m_priority)
            live = camera;
    return live;
}

VirtualCamera::Shot VirtualCamera::Now() const
{
    Shot shot{Owner()->WorldPosition(), Owner()->WorldRotation(), m_fieldOfView, m_focus, m_haze};
    if (m_noiseAmplitude > 0) {
        const double turns = Time::SinceStart() * m_noiseFrequency * 2 * 3.14159265;
        const auto wave = [&](double pace) { // two that never meet again in the same way
            return static_cast<float>(0.6 * std::sin(turns * pace) + 0.4 * std::sin(turns * pace * 2.39));
        };
        // The shares 0.6 and 0.4 keep a wave within 1, so an amplitude of 2 gives at most 2
        // degrees, and 1 on the last axis.
        shot.rotation *= RotationFromEuler(glm::vec3(wave(1), wave(0.83), 0.5f * wave(0.71)) * m_noiseAmplitude);
    }
    return shot;
}
