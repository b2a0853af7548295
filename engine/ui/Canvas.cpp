#include "engine/ui/Canvas.h"

#include "engine/drawing/FlatPainter.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/window/Display.h"

#include <glm/gtc/matrix_inverse.hpp>

#include <algorithm>
#include <ranges>

glm::vec2 Canvas::ToLocal(const Rect& rect, glm::vec2 screenPoint)
{
    return glm::inverse(rect.Owner()->WorldMatrix()) * glm::vec4(screenPoint, 0, 1);
}

SceneObject* Canvas::TopmostAt(SceneObject& object, glm::vec2 screenPoint)
{
    const Rect* const rect = Rect::Of(&object);
    if (!object.IsActive() || (rect && rect->m_group && !rect->m_group->BlocksPointer())
        || (rect && rect->m_mask && !rect->Contains(ToLocal(*rect, screenPoint))))
        return nullptr;
    for (SceneObject* child : object.Children() | std::views::reverse)
        if (SceneObject* const found = TopmostAt(*child, screenPoint))
            return found;
    const bool isHit =
        rect && rect->m_graphic && rect->m_graphic->CatchesFingers() && rect->Contains(ToLocal(*rect, screenPoint));
    return isHit ? &object : nullptr;
}

SceneObject* Canvas::ObjectAt(glm::vec2 screenPoint)
{
    for (const Canvas* canvas : s_active | std::views::reverse)
        if (!canvas->IsPartOfAnother())
            if (SceneObject* const found = TopmostAt(*canvas->Owner(), screenPoint))
                return found;
    return nullptr;
}

float Canvas::ScreenScale()
{
    const glm::vec2 fit = glm::vec2(Display::Get().size) / glm::vec2(Display::ReferenceSize);
    return std::min(fit.x, fit.y);
}

void Canvas::LayOutAll()
{
    for (Canvas* canvas : s_active)
        canvas->Fit();
    LayoutGroup::StepAll();
}

void Canvas::PaintScreen(FlatPainter& painter)
{
    for (const Canvas* canvas : s_active)
        if (!canvas->IsPartOfAnother())
            Paint(painter, *canvas->Owner());
}

void Canvas::Paint(FlatPainter& painter, const SceneObject& object)
{
    const Rect* const rect = Rect::Of(&object);
    if (!object.IsActive() || (rect && rect->m_group && rect->m_group->Alpha() <= 0))
        return;
    const FlatPainter::Scope scope(painter);
    const glm::mat3 turn = glm::mat3_cast(object.Rotation());
    painter.Place(
        {glm::vec2(turn[0]) * object.Scale().x, glm::vec2(turn[1]) * object.Scale().y, glm::vec2(object.Position())});
    if (rect) {
        if (rect->m_group)
            painter.Fade(rect->m_group->Alpha());
        if (rect->m_graphic)
            rect->m_graphic->Paint(painter, *rect);
        if (rect->m_mask)
            painter.Clip(rect->Min(), rect->Max());
    }
    for (const SceneObject* child : object.Children())
        Paint(painter, *child);
}

void Canvas::OnEnabled()
{
    const auto above = std::ranges::upper_bound(s_active, m_order, {}, &Canvas::m_order);
    s_active.insert(above, this);
    Fit();
}

void Canvas::OnDisabled()
{
    std::erase(s_active, this);
}

void Canvas::Fit()
{
    if (IsPartOfAnother())
        return;
    Rect& rect = Rect::Need(*Owner());
    const glm::vec2 pixels = Display::Get().size;
    const float scale = ScreenScale();
    rect.SetSize(pixels / scale);
    rect.SetPosition(pixels * rect.Pivot());
    Owner()->SetScale(scale);
}
