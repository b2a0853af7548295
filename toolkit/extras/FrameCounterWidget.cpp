/*
 * Shows the mean rate of up to thirty recent frames, by real time, so that slowed game time
 * doesn't change it.
 */
#include "toolkit/extras/FrameCounterWidget.h"

#include "engine/scene/Time.h"

#include <cmath>
#include <cstdio>
#include <numeric>

void FrameCounterWidget::OnFrame()
{
    // A frame that took no time would mean dividing by zero.
    if (Time::UnscaledDelta() <= 0)
        return;
    m_fps.push_front(1 / Time::UnscaledDelta());
    if (m_fps.size() > 30)
        m_fps.pop_back();
    const float mean = std::accumulate(m_fps.begin(), m_fps.end(), 0.0f) / static_cast<float>(m_fps.size());
    char text[32];
    std::snprintf(text, sizeof text, "FPS: %g", std::round(mean * 100) / 100); // 60, 59.9, 59.87
    m_text->SetText(text);
}
