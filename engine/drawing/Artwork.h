#pragma once

#include "engine/content/Content.h"
#include "engine/drawing/FlatPiece.h"

class FlatPainter;
class RenderTarget;

// A picture made of flat shapes: an icon, the view from a window, a blackboard, a sheet of paper. It is sharp at any
// size. White parts take the colour that it is tinted with.
//
//     const Artwork* const coin = Artwork::Load("Icons/Coin");
//     coin->Draw(painter, {420, 916}, {40, 40});
//
// A file holds the size, around the middle of which all shapes lie, and the shapes from the hindmost to the foremost:
//
//     { "size": [100, 100], "pieces": [ { "kind": "Disc", "size": [66, 66] }, ... ] }
class Artwork : public Content<Artwork> {
public:
    static Keep<const Artwork> FromText(std::string_view json, const std::string& name);

    glm::vec2 Size() const { return m_size; }

    // As large as fits into the size, with its proportions.
    void Draw(FlatPainter& painter, glm::vec2 center, glm::vec2 size, const Colour& tint = {}) const;

    // The close points of each of its strokes of a brush, x, y and width: where something was drawn on a board.
    std::vector<std::vector<glm::vec3>> BrushLines() const;

    // A texture of it, for something that stands in the room and may be far away. Whatever was being drawn to must
    // Begin again afterwards.
    RenderTarget Paint(FlatPainter& painter, bool mipmaps = true) const;

private:
    struct Part {
        FlatPiece piece;
        TextLayout text;
        Keep<const Artwork> artwork;
    };

    Artwork() = default;

    glm::vec2 m_size{100};
    std::vector<Part> m_parts;
};
