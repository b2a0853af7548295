/*
 * Sizes, paints and hit-tests the object trees below the canvases. Painting the screen follows
 * s_active forwards and puts parents before children; ObjectAt and Touched go exactly the other
 * way, so what was painted last is found first. A canvas below another rectangle is in the list
 * too, but is skipped there and reached through the tree of the outer one.
 */
#include "engine/ui/Canvas.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/FlatPainter.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Caption.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/window/Display.h"

#include <GLES3/gl31.h>
#include <glm/gtc/matrix_inverse.hpp>

#include <algorithm>
#include <limits>
#include <ranges>
#include <stdexcept>

namespace {

// In the space of the rectangle; nowhere for one that is seen from behind.
glm::vec2 Meet(const Ray& ray, const Rect& rect)
{
    // Moves the ray into the rectangle's space and cuts it with the plane z = 0. From z -10 with a
    // direction of z 2, it goes 5 directions along. A ray that runs parallel or comes from behind
    // gives NaN, for which no comparison with a border holds.
    const glm::mat4 toLocal = glm::inverse(rect.Owner()->WorldMatrix());
    const glm::vec3 from = toLocal * glm::vec4(ray.origin, 1), way = toLocal * glm::vec4(ray.direction, 0);
    return way.z > 0 ? glm::vec2(from) - glm::vec2(way) * (from.z / way.z)
                     : glm::vec2(std::numeric_limits<float>::quiet_NaN());
}

} // namespace

const Canvas& Canvas::TopOf(const Component& part)
{
    const SceneObject* top = part.Owner();
    // Climbs as long as the parent has a rectangle; the canvas must sit on the topmost object that
    // has one.
    while (Rect::Of(top->Parent()))
        top = top->Parent();
    if (const auto* const canvas = top->Get<Canvas>())
        return *canvas;
    throw std::logic_error("\"" + part.Owner()->Path() + "\" is on no canvas");
}

std::optional<Ray> Canvas::RayThrough(glm::vec2 screenPoint) const
{
    // World positions of a screen canvas are pixels, so the ray goes straight in through the
    // pixel.
    if (!m_isInRoom)
        return Ray{glm::vec3(screenPoint, 0), {0, 0, 1}};
    const Camera* const camera = Camera::Main();
    return camera ? std::optional(camera->ScreenToRay(screenPoint)) : std::nullopt;
}

glm::vec2 Canvas::ToLocal(const Rect& rect, glm::vec2 screenPoint)
{
    return Meet(TopOf(rect).RayThrough(screenPoint).value_or(Ray()), rect);
}

SceneObject* Canvas::ObjectAt(glm::vec2 screenPoint)
{
    for (const Canvas* canvas : s_active | std::views::reverse) {
        if (canvas->IsPartOfAnother())
            continue;
        if (const auto ray = canvas->RayThrough(screenPoint))
            if (SceneObject* const found = Touched(*canvas->Owner(), *ray))
                return found;
    }
    return nullptr;
}

SceneObject* Canvas::Touched(SceneObject& object, const Ray& ray)
{
    const Rect* const rect = Rect::Of(&object);
    // Each of these ends the search for everything below the object as well. Without a mask,
    // children are found even where they stick out of it.
    if (!object.IsActive() || (rect && rect->m_group && !rect->m_group->BlocksPointer())
        || (rect && rect->m_mask && !rect->Contains(Meet(ray, *rect))))
        return nullptr;
    for (SceneObject* child : object.Children() | std::views::reverse)
        if (SceneObject* const found = Touched(*child, ray))
            return found;
    const bool isHit = rect && rect->m_graphic && rect->m_graphic->CatchesFingers() && rect->Contains(Meet(ray, *rect));
    return isHit ? &object : nullptr;
}

float Canvas::ScreenScale()
{
    const glm::vec2 fit = glm::vec2(Display::Get().size) / glm::vec2(Display::ReferenceSize);
    // The smaller factor wins: with 1.5 across and 1.2 upwards, 1.2 keeps both sides of the
    // reference screen visible.
    return std::min(fit.x, fit.y);
}

void Canvas::LayOutAll()
{
    // Canvases come first, because the groups and captions are arranged within their sizes.
    for (Canvas* canvas : s_active)
        canvas->Fit();
    LayoutGroup::StepAll();
    Caption::StepAll();
}

void Canvas::PaintScreen(FlatPainter& painter)
{
    for (const Canvas* canvas : s_active) {
        if (canvas->m_isInRoom || canvas->IsPartOfAnother())
            continue;
        const FlatPainter::Scope scope(painter);
        const glm::mat4& place = canvas->Owner()->WorldMatrix();
        // Keeps x and y of both axes and of the position, which is all that a flat canvas needs.
        painter.Place({glm::vec2(place[0]), glm::vec2(place[1]), glm::vec2(place[3])});
        Paint(painter, *canvas->Owner());
    }
}

void Canvas::DrawInRoom(FlatPainter& painter, const Camera& camera)
{
    // Static to keep its memory from frame to frame, so it has to be emptied first.
    static std::vector<std::pair<float, const Canvas*>> s_byDistance;
    s_byDistance.clear();
    for (const Canvas* canvas : s_active)
        if (canvas->m_isInRoom && !canvas->IsPartOfAnother())
            s_byDistance.emplace_back(camera.WorldToViewport(canvas->Owner()->WorldPosition()).z, canvas);
    if (s_byDistance.empty())
        return;
    // Stable, so that canvases at the same distance keep their order from s_active.
    std::ranges::stable_sort(s_byDistance, std::greater(), &std::pair<float, const Canvas*>::first);

    glEnable(GL_DEPTH_TEST);
    for (const auto& [distance, canvas] : s_byDistance) {
        const FlatPainter::Scope scope(painter);
        // Fades a canvas between one and two focus distances. With focus 2 and haze 0.5, one at
        // distance 3 has lost 0.5 and is painted at 0.75.
        const float lost = glm::smoothstep(camera.Focus(), 2 * camera.Focus(), distance);
        painter.Fade(1 - camera.Haze() * lost);
        Paint(painter, *canvas->Owner());
        painter.Draw(camera.ToClipSpace() * canvas->Owner()->WorldMatrix());
    }
    glDisable(GL_DEPTH_TEST);
}

// In the place of the object itself.
void Canvas::Paint(FlatPainter& painter, const SceneObject& object)
{
    if (const Rect* const rect = Rect::Of(&object)) {
        if (rect->m_squash != glm::vec2(1)) {
            // Scales around the middle rather than the pivot, and before the graphic, so that the
            // children are squashed along with it.
            const glm::vec2 middle = (rect->Min() + rect->Max()) / 2.0f;
            painter.Move(middle);
            painter.Scale(rect->m_squash);
            painter.Move(-middle);
        }
        if (rect->m_group)
            painter.Fade(rect->m_group->Alpha());
        if (rect->m_graphic)
            rect->m_graphic->Paint(painter, *rect);
        // Comes after the object's own graphic, so the mask cuts only what lies below it.
        if (rect->m_mask)
            painter.Clip(rect->Min(), rect->Max());
    }
    for (const SceneObject* child : object.Children()) {
        const Rect* const rect = Rect::Of(child);
        // An invisible group is skipped with everything in it.
        if (!child->IsActive() || (rect && rect->m_group && rect->m_group->Alpha() <= 0))
            continue;
        const FlatPainter::Scope scope(painter);
        const glm::mat3 turn = glm::mat3_cast(child->Rotation());
        const glm::vec3& scale = child->Scale();
        painter.Place({glm::vec2(turn[0]) * scale.x, glm::vec2(turn[1]) * scale.y, glm::vec2(child->Position())});
        Paint(painter, *child);
    }
}

void Canvas::OnEnabled()
{
    const auto height = [](const Canvas* canvas) { return std::pair(!canvas->m_isInRoom, canvas->m_order); };
    // False sorts before true, so canvases in the room come first, then those on the screen by
    // order. Among equals the one enabled last goes to the end and lies on top.
    s_active.insert(std::ranges::upper_bound(s_active, height(this), {}, height), this);
    // Forgets the last fit, or Fit would return early when the screen size is still the same.
    m_fitted = glm::ivec2(0);
    Fit();
}

void Canvas::OnDisabled()
{
    std::erase(s_active, this);
}

void Canvas::Fit()
{
    if (m_isInRoom || m_fitted == Display::Get().size || IsPartOfAnother())
        return;
    m_fitted = Display::Get().size;
    Rect& rect = Rect::Need(*Owner());
    const glm::vec2 pixels = m_fitted;
    const float scale = ScreenScale();
    // A screen of 2000 by 1000 pixels at scale 2 gives 1000 by 500 units; with the pivot in the
    // middle the object stands at pixel 1000, 500, and its scale of 2 makes it cover the screen
    // exactly.
    rect.SetSize(pixels / scale);
    rect.SetPosition(pixels * rect.Pivot());
    Owner()->SetScale(scale);
}
