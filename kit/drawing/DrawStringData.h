#pragma once

#include "engine/content/Resource.h"
#include "engine/content/Template.h"
#include "kit/drawing/DrawingText.h"

// Draws what a text tells, at once: see DrawingText.
class DrawStringData : public Component {
public:
    void DrawString(const std::string& text);
    void Redraw();
    void CleanUp();

private:
    Resource<Template> m_line; // an InkStroke
    float m_scale = 1; // units of the text for one of the interface
    Ref<SceneObject> m_drawingContainer;

    std::vector<DrawingText::Stroke> m_dataSet;
    Ref<SceneObject> m_currentChild; // that holds the strokes

    BOOST_DESCRIBE_CLASS(DrawStringData, (Component), (CleanUp), (), (m_line, m_scale, m_drawingContainer))
};
