#pragma once

#include "engine/core/Object.h"
#include "engine/drawing/FlatPiece.h"

#include <filesystem>

class FlatPainter;
class RenderTarget;

// A picture made of flat shapes: an icon, the view from a window, a blackboard, a sheet of paper. It is sharp at any
// size. White parts take the colour that it is tinted with.
//
//     const Keep<Artwork> coin = Artwork::Load("resources/Icons/Coin.json");
//     coin->Draw(painter, {420, 916}, {40, 40});
//
// A file holds the size, around the middle of which all shapes lie, and the shapes from the hindmost to the foremost:
//
//     { "size": [100, 100], "pieces": [ { "kind": "Disc", "size": [66, 66] }, ... ] }
class Artwork : public Counted {
public:
    // Null if there is none; the log says why.
    static Keep<Artwork> Load(const std::filesystem::path& file);

    const std::string& Name() const { return m_name; }
    glm::vec2 Size() const { return m_size; }

    // As large as fits into the size, with its proportions.
    void Draw(FlatPainter& painter, glm::vec2 center, glm::vec2 size, const Colour& tint = {}) const;

    // A texture of it, for something that stands in the room. Whatever was being drawn to must Begin again afterwards.
    RenderTarget Paint(FlatPainter& painter, float pixelsAUnit = 1) const;

private:
    struct Part {
        FlatPiece piece;
        TextLayout text;
        Keep<Artwork> artwork;
    };

    Artwork() = default;

    std::string m_name;
    glm::vec2 m_size{100};
    std::vector<Part> m_parts;
};
