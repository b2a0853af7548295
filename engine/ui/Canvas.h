#pragma once

#include "engine/core/Ray.h"
#include "engine/ui/Rect.h"

#include <optional>
#include <vector>

class Camera;
class FlatPainter;

// A part of the interface that is drawn as one: everything below its object, children over parents and later siblings
// over earlier ones.
//
// One that lies on the screen covers all of it. Its units are pixels of the reference screen, enlarged as far as both
// sides allow, so nothing that fits there is ever cut off; its world positions are pixels of the real one. Canvases
// with a higher order lie over the others. To keep one when the next scene is loaded, let its object survive.
//
// One in the room is a thing there, as large as its rectangle and the scales above say: a sheet of paper in a hand. The
// main camera sees it, and fingers reach it through that camera.
//
// A canvas below another one is just a part of that: pop-ups and safe areas use it as a frame to stand in.
class Canvas : public Component {
public:
    // The topmost thing at a point of the screen that a finger can touch; null if the point shows only the game.
    static SceneObject* ObjectAt(glm::vec2 screenPoint);

    // A point of the screen in the own space of a rectangle, whose origin is the pivot.
    static glm::vec2 ToLocal(const Rect& rect, glm::vec2 screenPoint);

    // Pixels a unit, for canvases on the screen.
    static float ScreenScale();

    // After the game's part of each frame, drawn or not: canvases take the size of the screen, groups and captions
    // arrange what is in them.
    static void LayOutAll();

    // Collects all that is to be seen on the screen, in pixels.
    static void PaintScreen(FlatPainter& painter);
    // Draws the canvases in the room, the farthest first, into the target that holds the room and its depth.
    static void DrawInRoom(FlatPainter& painter, const Camera& camera);

    bool IsInRoom() const { return TopOf(*this).m_isInRoom; }
    float ScaleFactor() const { return IsInRoom() ? 1 : ScreenScale(); }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    // The canvas that a part of the interface is drawn with.
    static const Canvas& TopOf(const Component& part);
    // Where the finger reaches into the canvas; nothing without a camera.
    std::optional<Ray> RayThrough(glm::vec2 screenPoint) const;
    static SceneObject* Touched(SceneObject& object, const Ray& ray);
    static void Paint(FlatPainter& painter, const SceneObject& object);

    bool IsPartOfAnother() const { return Rect::Of(Owner()->Parent()); }
    void Fit();

    static inline std::vector<Canvas*> s_active; // in draw order

    int m_order = 0;
    bool m_isInRoom = false;
    glm::ivec2 m_fitted{0}; // size of the screen

    BOOST_DESCRIBE_CLASS(Canvas, (Component), (), (), (m_order, m_isInRoom))
};
