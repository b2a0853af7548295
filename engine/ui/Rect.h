#pragma once

#include "engine/scene/Placement.h"

#include <glm/vec2.hpp>

#include <array>

class CanvasGroup;
class Graphic;
class LayoutGroup;
class Mask;

// The rectangle of an object in the interface. Its anchors are shares of the parent's rectangle, (0, 0) at the bottom
// left: where both are the same point, the rectangle keeps its size and its distance from there; where they differ, it
// stretches with the parent. The object's own position is that of the pivot, from the pivot of the parent.
//
//     { "type": "Rect", "m_anchorMin": [0.5, 0], "m_anchorMax": [0.5, 0], "m_position": [0, 80], "m_size": [300, 104] }
//
// Everything read here is right at any moment, for inactive objects too. Units are those of the canvas.
class Rect final : public Placement {
public:
    // Null for none, and for an object without a rectangle.
    static Rect* Of(const SceneObject* object) { return object ? static_cast<Rect*>(object->PlacedBy()) : nullptr; }
    // Adds one if the object has none.
    static Rect& Need(SceneObject& object) { return object.PlacedBy() ? *Of(&object) : *object.Add<Rect>(); }

    glm::vec2 Size() const;
    void SetSize(glm::vec2 size);
    void SetWidth(float width) { SetSize({width, Size().y}); }
    void SetHeight(float height) { SetSize({Size().x, height}); }

    // Of the pivot, from where the anchors put it.
    const glm::vec2& Position() const { return m_position; }
    void SetPosition(glm::vec2 position);

    const glm::vec2& AnchorMin() const { return m_anchorMin; }
    const glm::vec2& AnchorMax() const { return m_anchorMax; }
    void SetAnchors(glm::vec2 min, glm::vec2 max);

    const glm::vec2& Pivot() const { return m_pivot; }
    void SetPivot(glm::vec2 pivot);
    // The rectangle stays where it is on the screen.
    void MovePivot(glm::vec2 pivot);

    // The corners in the object's own space, whose origin is the pivot.
    glm::vec2 Min() const { return -m_pivot * Size(); }
    glm::vec2 Max() const { return (1.0f - m_pivot) * Size(); }
    bool Contains(glm::vec2 local) const;
    // Bottom left, top left, top right, bottom right.
    std::array<glm::vec3, 4> WorldCorners() const;

    // Moves everything inside, and not the rectangle itself: the label of a button that goes down with its face.
    const glm::vec2& ContentOffset() const { return m_contentOffset; }
    void SetContentOffset(glm::vec2 offset);

    // The object with everything inside is drawn larger or smaller around its middle; fingers meet it where it rests.
    void SetSquash(glm::vec2 scale) { m_squash = scale; }

    const CanvasGroup* Group() const { return m_group; } // null if the object has no active one

    void OnFieldsChanged() override { PlaceAgain(); }

private:
    friend class Canvas;
    friend class CanvasGroup;
    friend class Graphic;
    friend class LayoutGroup;
    friend class Mask;

    void Place(glm::vec3& position) override;
    void Move(const glm::vec3& position) override;

    glm::vec2 m_anchorMin{0.5f}, m_anchorMax{0.5f}, m_pivot{0.5f};
    glm::vec2 m_position{0};
    glm::vec2 m_size{100}; // more than the distance of the anchors; less than zero leaves a margin
    glm::vec2 m_contentOffset{0};
    glm::vec2 m_squash{1};
    glm::vec2 m_worked{0}; // the whole size, as of the last Place

    // What is active on this object, so that a frame need not search.
    Graphic* m_graphic = nullptr;
    CanvasGroup* m_group = nullptr;
    Mask* m_mask = nullptr;
    LayoutGroup* m_layout = nullptr;

    BOOST_DESCRIBE_CLASS(Rect, (Placement), (), (), (m_anchorMin, m_anchorMax, m_pivot, m_position, m_size))
};
