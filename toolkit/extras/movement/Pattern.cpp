/*
 * Runs the movements of one object as a chain. PlayNext starts one with GoOn as its callback; when
 * it ends, GoOn stores how late that was and calls PlayNext again, which steps on with Advance and
 * counts the lost time towards the next movement. The list is gathered at creation, so that
 * OnStarted can already play from it. A separate drawer puts lines along the movements of place.
 */
#include "toolkit/extras/movement/Pattern.h"

#include "engine/core/Log.h"
#include "engine/scene/Time.h"

#include <algorithm>
#include <cmath>

void Pattern::OnCreated()
{
    for (const auto& component : Owner()->Components())
        if (auto* const movement = dynamic_cast<PatternMovement*>(component.get()))
            m_movements.emplace_back(movement);
}

void Pattern::OnStarted()
{
    if (m_playOnStart)
        PlayPattern();
}

void Pattern::StopPattern()
{
    for (const Ref<PatternMovement>& movement : m_movements)
        if (movement)
            movement->Stop(false);
}

void Pattern::PlayPattern()
{
    // An index past the end means that none has just ended, so no frame is taken off the offset.
    PlayNext(static_cast<int>(m_movements.size()));
}

void Pattern::GoOn(float late)
{
    m_timeOffset = late;
    PlayNext(m_current);
}

void Pattern::Advance()
{
    const int last = static_cast<int>(m_movements.size()) - 1;
    m_current += m_backWards ? -1 : 1;
    if (m_current < 0) {
        m_current = 0;
        m_backWards = false;
    } else if (m_current > last) {
        // At the far end of a pingpong the same movement comes again, backwards: three of them run
        // 0, 1, 2, 2, 1, 0, 0, 1.
        m_backWards = m_pingpong;
        m_current = m_pingpong ? last : 0;
    }
}

// Movements have their frames in the order in which they stand: those after the one that has just ended still get this
// one.
void Pattern::PlayNext(int ended)
{
    float round = 0;
    for (const Ref<PatternMovement>& movement : m_movements)
        round += movement ? std::max(movement->Duration(), 0.0f) : 0;
    // Without a movement that takes time the loop below would never end. The negated test catches
    // NaN as well.
    if (!(round > 0) || !std::isfinite(m_timeOffset))
        return Log::Error(Owner()->Path() + ": a pattern needs movements that take some time");
    m_timeOffset = std::fmod(m_timeOffset, 2 * round); // there and back, it is where it was
    for (Advance();; Advance()) {
        PatternMovement* const movement = m_movements[static_cast<std::size_t>(m_current)].Get();
        const float duration = movement ? movement->Duration() : 0;
        if (!(duration > 0))
            continue;
        if (m_timeOffset < 0) {
            // A negative offset wraps round within this one movement: -0.5 in a duration of 2
            // becomes 1.5.
            m_timeOffset = std::fmod(m_timeOffset, duration);
            m_timeOffset += m_timeOffset < 0 ? duration : 0;
        }
        if (m_timeOffset < duration) {
            const PatternMovement::Finished finished(this, &Pattern::GoOn);
            // A later movement still has its OnFrame in this frame, which will add this step, so
            // it is taken off beforehand: 0.05 late with a step of 0.02 begins at 0.03.
            const float offset = m_timeOffset - (m_current > ended ? Time::Delta() * m_speedMultiplier : 0);
            return m_backWards ? movement->PlayBackwards(finished, offset, m_speedMultiplier)
                               : movement->Play(finished, offset, m_speedMultiplier);
        }
        m_timeOffset -= duration;
    }
}

void PatternDrawer::OnStarted()
{
    for (const auto& component : Owner()->Components())
        if (auto* const movement = dynamic_cast<const PatternMovement*>(component.get());
            movement && movement->GetPatternType() == PatternMovement::TYPE::POSITION)
            if (LineRenderer* const line = AddLine())
                line->SetPoints({movement->GetStart(), movement->GetEnd()});
}
