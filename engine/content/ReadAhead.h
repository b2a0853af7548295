#pragma once

#include "engine/animation/Clip.h"
#include "engine/content/Resource.h"
#include "engine/content/Template.h"
#include "engine/drawing/Artwork.h"
#include "engine/scene/Component.h"

#include <vector>

// Reads what the next scene needs while the player still looks at this one: a piece a frame, so that nothing stutters
// and the scene begins without a pause. Whatever it doesn't get to is read later, as ever.
//
//     { "type": "ReadAhead", "m_clips": ["Animations/Child"], "m_templates": ["Prefabs/Students/Ada"],
//       "m_pictures": ["Artwork/Board"] }
class ReadAhead : public Component {
public:
    // The next picture of a wall that whoever draws can paint already, or null.
    static const Resource<Artwork>* NextPicture();

    void OnStarted() override { StartRoutine(Read()); }
    void OnEnabled() override { s_active = this; }
    void OnDisabled() override { s_active = nullptr; }

private:
    Routine Read();

    static inline ReadAhead* s_active = nullptr;

    float m_delay = 0.3f; // seconds, for what moves in the beginning
    std::vector<Resource<ClipLibrary>> m_clips;
    std::vector<Resource<Template>> m_templates;
    std::vector<Resource<Artwork>> m_pictures;
    std::size_t m_ready = 0, m_painted = 0; // pictures

    BOOST_DESCRIBE_CLASS(ReadAhead, (Component), (), (), (m_delay, m_clips, m_templates, m_pictures))
};
