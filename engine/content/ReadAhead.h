#pragma once

#include "engine/animation/Clip.h"
#include "engine/content/Resource.h"
#include "engine/content/Template.h"
#include "engine/drawing/Artwork.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

// Reads what the next scene needs while the player still looks at this one: a piece a frame, so that nothing stutters
// and the scene begins without a pause. Whatever it doesn't get to is read later, as ever. It stands on an object of
// its own, which goes when the next scene has taken what it needs.
//
//     { "type": "ReadAhead", "m_clips": ["Animations/Child"], "m_templates": ["Prefabs/Students/Ada"],
//       "m_pictures": ["Artwork/Board"] }
class ReadAhead : public Component {
public:
    // The next picture of a wall that whoever draws can paint already, or null.
    static const Resource<Artwork>* NextPicture();

    void OnStarted() override;
    void OnDestroyed() override { s_active = nullptr; }

private:
    Routine Read(std::string scene);

    static inline ReadAhead* s_active = nullptr;

    float m_delay = 0.3f; // seconds, for what moves in the beginning
    float m_secondsAfter = 3; // the next scene has begun
    std::vector<Resource<ClipLibrary>> m_clips;
    std::vector<Resource<Template>> m_templates;
    std::vector<Resource<Artwork>> m_pictures;
    std::size_t m_ready = 0, m_painted = 0; // pictures

    BOOST_DESCRIBE_CLASS(ReadAhead, (Component), (), (), (m_delay, m_secondsAfter, m_clips, m_templates, m_pictures))
};
