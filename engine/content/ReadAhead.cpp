/*
 * One routine calls Get on each resource in turn, pictures first, with a frame between them, and
 * later destroys its object. A change of scene makes it skip the reading that is left.
 */
#include "engine/content/ReadAhead.h"

#include "engine/content/Scenes.h"
#include "engine/scene/SceneObject.h"

void ReadAhead::OnStarted()
{
    s_active = this;
    Owner()->SurviveSceneLoads(); // what nobody holds when the next scene begins may be forgotten before it is used
    StartRoutine(Read(Scenes::Current()));
}

Routine ReadAhead::Read(std::string scene)
{
    const auto read = [&](const auto& content) {
        if (Scenes::Current() == scene)
            content.Get();
        return NextFrame();
    };
    co_await Seconds(m_delay);
    // m_ready grows only after the wait, so NextPicture hands out a picture in a later frame than
    // the one that read it.
    for (; m_ready < m_pictures.size(); ++m_ready)
        co_await read(m_pictures[m_ready]);
    for (const auto& clips : m_clips)
        co_await read(clips);
    for (const auto& thing : m_templates)
        co_await read(thing);
    while (Scenes::Current() == scene)
        co_await NextFrame();
    co_await Seconds(m_secondsAfter);
    Owner()->Destroy();
}

const Resource<Artwork>* ReadAhead::NextPicture()
{
    return s_active && s_active->m_painted < s_active->m_ready ? &s_active->m_pictures[s_active->m_painted++] : nullptr;
}
