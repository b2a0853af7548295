#include "engine/content/ReadAhead.h"

Routine ReadAhead::Read()
{
    co_await Seconds(m_delay);
    for (m_ready = 0; m_ready < m_pictures.size(); ++m_ready) {
        m_pictures[m_ready].Get();
        co_await NextFrame();
    }
    for (const auto& clips : m_clips) {
        clips.Get();
        co_await NextFrame();
    }
    for (const auto& thing : m_templates) {
        thing.Get();
        co_await NextFrame();
    }
}

const Resource<Artwork>* ReadAhead::NextPicture()
{
    return s_active && s_active->m_painted < s_active->m_ready ? &s_active->m_pictures[s_active->m_painted++] : nullptr;
}
