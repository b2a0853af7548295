#pragma once

#include "engine/content/Resource.h"
#include "engine/drawing/Artwork.h"
#include "engine/ui/Graphic.h"

#include <string>

// A picture made of flat shapes, or without one a plain box. White parts take its colour.
class Image : public Graphic {
public:
    // A share of it can be shown: from one side, or like a pie, clockwise from the top.
    enum class FillFrom { Left, Right, Bottom, Top, Middle };

    const std::string& Picture() const { return m_picture.Path(); }
    void SetPicture(std::string path) { m_picture = std::move(path); } // of a resource, such as "Icons/Coin"

    float Fill() const { return m_fill; }
    void SetFill(float share) { m_fill = share; }

    void Paint(FlatPainter& painter, const Rect& rect) override;

private:
    Resource<Artwork> m_picture;
    float m_corner = 0; // of the plain box
    float m_fill = 1;
    FillFrom m_fillFrom = FillFrom::Left;

    BOOST_DESCRIBE_NESTED_ENUM(FillFrom, Left, Right, Bottom, Top, Middle)
    BOOST_DESCRIBE_CLASS(Image, (Graphic), (), (), (m_picture, m_corner, m_fill, m_fillFrom))
};
