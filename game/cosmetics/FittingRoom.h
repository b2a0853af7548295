#pragma once

#include "engine/content/Template.h"
#include "game/cosmetics/CosmeticData.h"

// For whoever makes outfits, or things for the classroom: all of a kind beside each other, each below its picture in
// the shop. Whoever stands in a row tries them on, in a pose that shows whether the seams hold.
//
//     show Prefabs/FittingRoom/Children
class FittingRoom : public Component {
public:
    void OnCreated() override;

private:
    struct Row {
        Resource<Template> figure;
        std::string state;
        float at = 0; // how much of it has passed
        BOOST_DESCRIBE_CLASS(Row, (), (figure, state, at), (), ())
    };

    void HangUp(const LectovaCosmeticData& cosmetic, const glm::vec3& place);
    void Dress(const Row& row, const std::string& clientID, const glm::vec3& place);

    CosmeticCategory m_category = CosmeticCategory::TEACHER;
    std::vector<Row> m_rows;
    Resource<Template> m_cell;
    glm::vec2 m_room{0.9f, 1.5f}; // for each, in metres; things of the classroom have a row without anybody
    float m_turn = 0; // degrees

    BOOST_DESCRIBE_CLASS(FittingRoom, (Component), (), (), (m_category, m_rows, m_cell, m_room, m_turn))
};
