/*
 * Turns a text into InkStroke lines. DrawString reads it into m_dataSet and calls Redraw, which
 * has CleanUp replace the child that held the former strokes, then adds one line for each stroke.
 * A text that yields no strokes leaves the former drawing in place.
 */
#include "kit/drawing/DrawStringData.h"

#include "engine/core/Log.h"
#include "kit/drawing/InkStroke.h"

void DrawStringData::DrawString(const std::string& text)
{
    if (auto drawing = DrawingText::Read(text); !drawing.empty()) {
        m_dataSet = std::move(drawing);
        Redraw();
    }
}

void DrawStringData::CleanUp()
{
    if (m_currentChild)
        m_currentChild->Destroy();
    m_currentChild = SceneObject::Create("Drawing", &*m_drawingContainer);
    Rect::Need(*m_currentChild).SetSize({0, 0});
    m_currentChild->SetScale({1, -1, 1}); // the y of drawings points down
}

void DrawStringData::Redraw()
{
    if (!(m_scale > 0) || !m_line.Get())
        return Log::Error(Owner()->Path() + ": a drawing needs a line and a scale above 0");
    CleanUp();
    for (const DrawingText::Stroke& stroke : m_dataSet) {
        auto& points = m_line->Instantiate<InkStroke>(m_currentChild.Get())->points;
        // With m_scale at 4 a point at 200, 100 lands at 50, 25.
        for (std::size_t i = 0; i < stroke[0].size(); ++i)
            points.push_back(glm::vec2(stroke[0][i], stroke[1][i]) / m_scale);
    }
}
