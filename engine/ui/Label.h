#pragma once

#include "engine/drawing/TextLayout.h"
#include "engine/ui/Graphic.h"

#include <string>

// A text in the interface, plain or with tags. It stands in its rectangle as m_style.align says, breaks its lines where
// that ends, and takes the colour of the graphic, not that of the style.
//
//     { "type": "Label", "m_text": "Play", "m_colour": "#FFFFFF", "m_style": { "size": 62, "weight": 0.035 } }
//
// Changing the text costs nothing until somebody looks.
class Label : public Graphic {
public:
    Label()
        : Graphic(TextStyle().colour, false)
    {
    }

    const std::string& Text() const { return m_text; }
    void SetText(std::string_view text) { m_text = text; }

    const TextStyle& Style() const { return m_style; }
    void SetStyle(const TextStyle& style) { m_style = style; }

    // The places of lines and characters, from the point that follows.
    const TextLayout& Layout() const;
    glm::vec2 Origin() const; // in the space of the rectangle

    void Paint(FlatPainter& painter, const Rect& rect) override;

private:
    std::string m_text;
    TextStyle m_style;
    bool m_breaksLines = true;
    bool m_shrinks = false; // until it fits into the rectangle

    mutable TextLayout m_layout;

    BOOST_DESCRIBE_CLASS(Label, (Graphic), (), (), (m_text, m_style, m_breaksLines, m_shrinks))
};
