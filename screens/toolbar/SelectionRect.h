#pragma once

#include "engine/animation/Tween.h"
#include "engine/ui/Rect.h"

// Lies under the chosen tab, and follows the finger that leads to another one.
class SelectionRect : public Component {
public:
    void Config(const Rect& parent, float unselectedWidth, float selectedWidth);
    void MoveTo(float position, bool immediately); // in tabs, also between two
    glm::vec2 CalculatePosition(float position) const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void TakeChange(int index, bool immediately);
    void TakeDrag(float amount) { MoveTo(static_cast<float>(m_selectedTabIndex) + amount, false); }
    void GoBack() { TakeDrag(0); }

    Ref<const Rect> m_parentTransform;
    int m_selectedTabIndex = 0;
    float m_unselectedWidth = 0; // of a tab
    Tween m_move;

    BOOST_DESCRIBE_CLASS(SelectionRect, (Component), (), (), ())
};
