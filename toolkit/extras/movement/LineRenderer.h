#pragma once

#include "engine/content/Template.h"
#include "engine/core/Curve.h"
#include "engine/drawing/Shape.h"

#include <span>
#include <string>
#include <vector>

// A line in the room: a soft tube through points of its object's space. It is made anew only when they change.
class LineRenderer : public Component {
public:
    void SetPoints(std::vector<glm::vec3> points);
    const std::vector<glm::vec3>& Points() const { return m_points; }
    void SetLook(const std::string& colour, const Curve& width);

private:
    void Build();

    std::string m_colour = "#FFFFFF";
    float m_width = 0.03f; // metres
    Curve m_widthCurve; // shares of that, along the line; even if there is none
    std::vector<glm::vec3> m_points;

    Ref<Shape> m_shape;

    BOOST_DESCRIBE_CLASS(LineRenderer, (Component), (), (), (m_colour, m_width, m_widthCurve))
};

// Whoever draws paths: with a line of this template, or else with one of that colour and width.
class LineDrawer : public Component {
protected:
    LineRenderer* AddLine() const; // null if the template has none

private:
    Resource<Template> m_lineRenderPrefab;
    std::string m_lineMat; // a colour
    Curve m_lineCurve; // widths along the line

    BOOST_DESCRIBE_CLASS(LineDrawer, (Component), (), (), (m_lineRenderPrefab, m_lineMat, m_lineCurve))
};
