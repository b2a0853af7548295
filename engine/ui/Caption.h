#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"

#include <optional>
#include <vector>

// Keeps an icon and the words beside it together in the middle of their button, however long the words are. Both are
// anchored to its middle, or stretch with it. Without the icon the words are where their template has them.
class Caption : public Component {
public:
    static void StepAll(); // a part of Canvas::LayOutAll
    void Arrange();

    void OnEnabled() override { s_active.push_back(this); }
    void OnDisabled() override { std::erase(s_active, this); }

private:
    static inline std::vector<Caption*> s_active;

    Ref<Rect> m_icon;
    Ref<Label> m_label;
    float m_gap = 12;
    float m_margin = 22; // left free at both ends

    struct Place {
        float x, width;
    };
    std::optional<Place> m_alone; // of the words, while there is an icon

    BOOST_DESCRIBE_CLASS(Caption, (Component), (), (), (m_icon, m_label, m_gap, m_margin))
};
