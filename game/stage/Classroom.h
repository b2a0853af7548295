#pragma once

#include "engine/scene/SceneObject.h"
#include "game/vocabulary/GameTypes.h"

#include <glm/vec2.hpp>

#include <vector>

// The room of a lesson, and what the lesson pays while it is on offer.
class Classroom : public Component {
public:
    QuestionCategory GetCatagory() const { return m_category; }

    void ShowWalls() { ShowWalls(true); }
    void HideWalls() { ShowWalls(false); } // while rooms slide past each other
    void ShowWalls(bool show)
    {
        for (const auto& wall : m_walls)
            wall->SetActive(show);
    }

    void AssignValue(const glm::ivec2& value, bool highestValue)
    {
        m_value = value;
        m_highestValue = highestValue;
    }
    const glm::ivec2& GetValue() const { return m_value; } // the lowest and the highest wage
    bool IsHighestValue() const { return m_highestValue; }

    void OnFrame() override;

private:
    QuestionCategory m_category = QuestionCategory::GENERALKNOWLEDGE;
    std::vector<Ref<SceneObject>> m_walls;
    Ref<SceneObject> m_words; // on the board
    bool m_areWordsCovered = false;
    glm::ivec2 m_value{0};
    bool m_highestValue = false;

    BOOST_DESCRIBE_CLASS(Classroom, (Component), (), (), (m_category, m_walls, m_words))
};

// Where a camera looks closely at the child of a seat.
class DeskCameraPosition : public Component {
public:
    int fieldOfView() const { return m_fieldOfView; } // vertical, in degrees

private:
    int m_fieldOfView = 20;

    BOOST_DESCRIBE_CLASS(DeskCameraPosition, (Component), (), (), (m_fieldOfView))
};
