#pragma once

#include "engine/ui/Graphic.h"

#include <memory>

class Texture;

// Shows a texture: a picture that was loaded from somewhere, or what a render target holds.
class RawImage : public Graphic {
public:
    const Texture* GetTexture() const { return m_texture.get(); }
    void SetTexture(std::shared_ptr<const Texture> texture) { m_texture = std::move(texture); }

    void Paint(FlatPainter& painter, const Rect& rect) override;

private:
    std::shared_ptr<const Texture> m_texture; // without one there is nothing to see

    BOOST_DESCRIBE_CLASS(RawImage, (Graphic), (), (), ())
};
