#pragma once

#include "engine/core/Colour.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"

#include <glm/vec2.hpp>

#include <memory>

class Texture;

// Paint that code puts on a picture of the room while the player looks on: a board that is wiped, a wall that is
// scribbled on. It stands beside a Shape and covers each of its pieces that has a picture, wherever it isn't clear.
//
//     m_paint->Stroke(from, to, 0.1f, Colour(0x317B69));
//     const bool isClean = Likeness(m_paint->Pixels(), m_cleanBoard, 8) > 0.95f;
//
// The processor paints, so it can be looked at while nothing is drawn; only what changed goes to the graphics card.
class PaintLayer : public Component {
public:
    const Picture& Pixels() const { return m_pixels; }

    // Takes the place of what was there, so that a clear colour wipes paint away. Points are shares of the layer, from
    // its bottom left; the radius is a share of its width.
    void Stroke(glm::vec2 from, glm::vec2 to, float radius, const Colour& colour);
    void Fill(const Colour& colour);
    // Covers all that was drawn with a brush on the pictures below: no more, no less.
    void Trace(const Colour& colour);

    // For whoever draws: as it is now.
    const Texture& Update();

    void OnCreated() override { Fill(Colour(1, 1, 1, 0)); }

private:
    void Changed(glm::ivec2 low, glm::ivec2 high);

    glm::ivec2 m_size{256}; // pixels, in the proportions of what it covers, or a round brush isn't round

    Picture m_pixels;
    glm::ivec2 m_changedLow{0}, m_changedHigh{0}; // since the last update, from the bottom left
    std::shared_ptr<Texture> m_texture;

    BOOST_DESCRIBE_CLASS(PaintLayer, (Component), (), (), (m_size))
};
