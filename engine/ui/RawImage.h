#pragma once

#include "engine/drawing/Camera.h"
#include "engine/ui/Graphic.h"

#include <memory>

class Texture;
struct Picture;

// Shows a texture: a picture that was loaded from somewhere, or what a camera with a picture of its own sees.
class RawImage : public Graphic {
public:
    void SetTexture(std::shared_ptr<const Texture> texture);
    void SetPicture(std::shared_ptr<const Picture> picture); // becomes a texture once it is drawn

    void SetCamera(Camera* camera) { m_camera = camera; } // goes before any other picture

    void Paint(FlatPainter& painter, const Rect& rect) override;

private:
    std::shared_ptr<const Texture> m_texture; // without one there is nothing to see
    std::shared_ptr<const Picture> m_picture; // until it is m_texture

    Ref<Camera> m_camera;

    BOOST_DESCRIBE_CLASS(RawImage, (Graphic), (), (), (m_camera))
};
