#pragma once

#include "engine/ui/Rect.h"

#include <boost/describe/enum.hpp>

#include <vector>

// Puts the active children of its object side by side, in their order and with the sizes they have. It does so once a
// frame at most, and only when a size, the children or the group itself have changed: in between, clips and game code
// may move them. Switched off, it leaves them where they are.
class LayoutGroup : public Component {
public:
    enum class Flow { Row, Column, Grid };

    static void StepAll(); // a part of Canvas::LayOutAll
    // At once, for every group of this object and of those below it, whatever has changed.
    static void RebuildBelow(SceneObject& top);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldsChanged() override { m_arranged.clear(); }

private:
    struct Item {
        Rect* rect = nullptr;
        glm::vec2 size{0};
        friend bool operator==(const Item&, const Item&) = default;
    };

    void Step();
    void Arrange(Rect& own);

    static inline std::vector<LayoutGroup*> s_active;

    Flow m_flow = Flow::Row;
    int m_columns = 0; // of a grid; 0 for as many as fit
    glm::vec2 m_spacing{0};
    glm::vec2 m_padding{0}; // left and right, above and below
    glm::vec2 m_align{0.5f}; // where the children stand in the room that is left; 0 is left and at the bottom
    bool m_fitsWidth = false, m_fitsHeight = false; // the rectangle takes the size of what it holds

    std::vector<Item> m_items; // what there is now, and, last, the group itself
    std::vector<Item> m_arranged; // the same when the children were last put in their places
    std::vector<float> m_lines; // widths of the columns, then heights of the rows

    BOOST_DESCRIBE_NESTED_ENUM(Flow, Row, Column, Grid)
    BOOST_DESCRIBE_CLASS(LayoutGroup, (Component), (), (),
                         (m_flow, m_columns, m_spacing, m_padding, m_align, m_fitsWidth, m_fitsHeight))
};
