/*
 * Paints an artwork centred in the graphic's rectangle, at the rectangle's full size and in the
 * graphic's tint; until a picture is set it paints nothing.
 */
#pragma once

#include "engine/drawing/Artwork.h"
#include "engine/ui/Graphic.h"

// Shows the picture of a question.
class QuestionPicture : public Graphic {
public:
    void SetPicture(Keep<const Artwork> picture) { m_picture = std::move(picture); }

    void Paint(FlatPainter& painter, const Rect& rect) override
    {
        if (m_picture)
            m_picture->Draw(painter, (rect.Min() + rect.Max()) / 2.0f, rect.Size(), Tint());
    }

private:
    Keep<const Artwork> m_picture;

    BOOST_DESCRIBE_CLASS(QuestionPicture, (Graphic), (), (), ())
};
