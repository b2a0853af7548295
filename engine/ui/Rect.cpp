/*
 * Works out the size and place of an interface rectangle from those of its parent. The setters
 * change the stored fields and call PlaceAgain; Place derives m_worked and the position from them.
 * Size asks for the world matrix first, as m_worked may be out of date until then.
 */
#include "engine/ui/Rect.h"

#include <glm/common.hpp>
#include <glm/vector_relational.hpp>

glm::vec2 Rect::Size() const
{
    Owner()->WorldMatrix(); // finds the place, if need be
    return m_worked;
}

void Rect::SetSize(glm::vec2 size)
{
    // m_size is only what goes beyond the distance of the anchors, so the difference is added:
    // with anchors 200 apart and m_size -20 the size is 180, and SetSize to 150 makes m_size -50.
    m_size += size - Size();
    PlaceAgain();
}

void Rect::SetPosition(glm::vec2 position)
{
    m_position = position;
    PlaceAgain();
}

void Rect::SetAnchors(glm::vec2 min, glm::vec2 max)
{
    m_anchorMin = min;
    m_anchorMax = max;
    PlaceAgain();
}

void Rect::SetPivot(glm::vec2 pivot)
{
    m_pivot = pivot;
    PlaceAgain();
}

void Rect::MovePivot(glm::vec2 pivot)
{
    const SceneObject& object = *Owner();
    const glm::vec2 way = (pivot - m_pivot) * Size();
    // Where the new pivot lies now, turned and scaled with the object. It has to be found before
    // SetPivot changes Min and Max.
    const glm::vec3 place = object.Position() + object.Rotation() * (object.Scale() * glm::vec3(way, 0));
    SetPivot(pivot);
    Owner()->SetPosition(place);
}

bool Rect::Contains(glm::vec2 local) const
{
    return glm::all(glm::greaterThanEqual(local, Min())) && glm::all(glm::lessThan(local, Max()));
}

std::array<glm::vec3, 4> Rect::WorldCorners() const
{
    const glm::vec2 min = Min(), max = Max();
    const auto world = [&](float x, float y) { return glm::vec3(Owner()->WorldMatrix() * glm::vec4(x, y, 0, 1)); };
    return {world(min.x, min.y), world(min.x, max.y), world(max.x, max.y), world(max.x, min.y)};
}

void Rect::SetContentOffset(glm::vec2 offset)
{
    if (offset == m_contentOffset)
        return;
    m_contentOffset = offset;
    PlaceAgain();
}

void Rect::Place(glm::vec3& position)
{
    glm::vec2 origin(0), room(0);
    if (const Rect* const parent = Of(Owner()->Parent())) {
        room = parent->m_worked;
        origin = parent->m_contentOffset - parent->m_pivot * room;
    }
    m_worked = m_size + (m_anchorMax - m_anchorMin) * room;
    // In a parent 400 wide with its pivot at 0.5, origin.x is -200; anchors 0 and 1, pivot 0.5 and
    // m_position 10 give -200 + 200 + 10 = 10.
    const glm::vec2 place = origin + room * glm::mix(m_anchorMin, m_anchorMax, m_pivot) + m_position;
    position.x = place.x;
    position.y = place.y;
}

void Rect::Move(const glm::vec3& position)
{
    // Place adds the share of the anchors again, so only the difference from the present position
    // goes into m_position.
    m_position += glm::vec2(position) - glm::vec2(Owner()->Position());
}
