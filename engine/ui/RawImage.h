#pragma once

#include "engine/ui/Graphic.h"

#include <memory>

class Texture;
struct Picture;

// Shows a texture: a picture that was loaded from somewhere, or what a render target holds.
class RawImage : public Graphic {
public:
    const Texture* GetTexture() const { return m_texture.get(); }
    void SetTexture(std::shared_ptr<const Texture> texture);
    void SetPicture(std::shared_ptr<const Picture> picture); // becomes a texture once it is drawn

    void Paint(FlatPainter& painter, const Rect& rect) override;

private:
    std::shared_ptr<const Texture> m_texture; // without one there is nothing to see
    std::shared_ptr<const Picture> m_picture; // until it is m_texture

    BOOST_DESCRIBE_CLASS(RawImage, (Graphic), (), (), ())
};
