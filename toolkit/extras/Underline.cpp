/*
 * Adds an image below the label's object and lays it, late in each frame, under the written
 * characters from underlineStart to underlineEnd. The places, the thickness and the colour are
 * taken from the label each time.
 */
#include "toolkit/extras/Underline.h"

#include <cmath>

void Underline::OnStarted()
{
    m_text = Get<Label>();
    m_lineImage = SceneObject::Create("Underline", Owner())->Add<Image>();
    m_lineImage->SetCatchesFingers(false);
    Rect& line = Rect::Need(*m_lineImage->Owner());
    const glm::vec2 pivot = Rect::Need(*Owner()).Pivot();
    line.SetAnchors(pivot, pivot);
    line.SetSize({0, 0});
}

// In every frame: the text may change, and so may the room that it has.
void Underline::OnLateFrame()
{
    const TextLayout& layout = m_text->Layout();
    // A range that doesn't fit the text leaves the line as it was last drawn; with both ends at 0
    // it isn't drawn at all.
    if (underlineStart < 0 || underlineStart >= underlineEnd || underlineEnd >= layout.WrittenCount())
        return;
    const glm::vec2 start = layout.PlaceOfWritten(underlineStart), end = layout.PlaceOfWritten(underlineEnd);
    // With a size of 40 and a line height of 1.2 this is 4.8, and the line is set 7.2 below the
    // start.
    const float thickness = layout.Style().size * layout.Style().lineHeight / 10;
    Rect& line = Rect::Need(*m_lineImage->Owner());
    line.SetPosition(m_text->Origin() + glm::vec2((start.x + end.x) / 2, start.y - thickness * 1.5f));
    line.SetSize({std::abs(end.x - start.x), thickness});
    m_lineImage->SetTint(m_text->Tint());
}
