#pragma once

#include "engine/content/Resource.h"
#include "engine/drawing/Artwork.h"
#include "engine/scene/Component.h"
#include "game/vocabulary/GameTypes.h"

#include <string>
#include <vector>

// Lets the pictures of the teacher's outfits show the teacher whom the player has chosen, wherever they are seen.
class CosmeticImageAssigner : public Component {
public:
    void Configure(TeacherType type); // None: as saved

    void OnCreated() override;
    void OnStarted() override;

private:
    void OnTeacherSelected(TeacherType type, bool) { Configure(type); }

    // The first picture is for the first outfit; one without a picture keeps its own.
    std::vector<Resource<Artwork>> m_femaleImages, m_maleImages;
    std::vector<std::string> m_cosmetic;

    BOOST_DESCRIBE_CLASS(CosmeticImageAssigner, (Component), (), (), (m_femaleImages, m_maleImages, m_cosmetic))
};
