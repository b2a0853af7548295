/*
 * Reads a picture of flat shapes from JSON and replays it on a FlatPainter. FromText checks the
 * pieces and turns each into a part with its text laid out and its nested artwork loaded, so Draw
 * has nothing left to parse. Paint sends the same Draw into a texture, and BrushLines repeats
 * Draw's placing of copies for the strokes alone.
 */
#include "engine/drawing/Artwork.h"

#include "engine/core/Log.h"
#include "engine/drawing/FlatPainter.h"
#include "engine/drawing/RenderTarget.h"
#include "engine/fields/Records.h"

#include <glm/gtx/rotate_vector.hpp>
#include <glm/trigonometric.hpp>

namespace {

struct Sheet {
    glm::vec2 size{100};
    std::vector<FlatPiece> pieces;
};
// The described names are the keys in the file, so renaming a field breaks the artworks that use
// it.
BOOST_DESCRIBE_STRUCT(Sheet, (), (size, pieces))

} // namespace

Keep<const Artwork> Artwork::FromText(std::string_view json, const std::string& name)
{
    Sheet sheet;
    try {
        ReadContentOrThrow(json, sheet);
        for (const FlatPiece& piece : sheet.pieces)
            if (piece.kind == FlatKind::Polygon && piece.corners.size() < 3)
                throw ReadError("a polygon needs three corners");
    } catch (const ReadError& error) {
        Log::Error("the artwork " + name + " can't be used: " + error.text);
        return nullptr;
    }
    const Keep<Artwork> artwork = new Artwork;
    artwork->m_size = sheet.size;
    for (FlatPiece& piece : sheet.pieces) {
        Part& part = artwork->m_parts.emplace_back();
        // Set and Load read the piece, so they come before it is moved into the part.
        part.text.Set(piece.text, piece.style);
        if (piece.kind == FlatKind::Artwork)
            part.artwork = Load(piece.artwork);
        part.piece = std::move(piece);
    }
    return artwork;
}

void Artwork::Draw(FlatPainter& painter, glm::vec2 center, glm::vec2 size, const Colour& tint) const
{
    const FlatPainter::Scope whole(painter);
    painter.Move(center);
    // The smaller ratio fits both ways: 100 by 50 drawn into 40 by 40 scales by 0.4 and comes out
    // as 40 by 20.
    painter.Scale(glm::vec2(std::min(size.x / m_size.x, size.y / m_size.y)));
    for (const auto& [piece, text, artwork] : m_parts) {
        const Colour upper = piece.colour.Tinted(tint);
        const FlatPainter::Paint paint(upper, piece.lowerColour.a > 0 ? piece.lowerColour.Tinted(tint) : upper);
        for (int i = 0; i < piece.copies; ++i) {
            // Each copy starts again from the place of the whole picture. Moving before turning
            // keeps the step itself unturned: with a position of 10 and a step of 5, the copy with
            // i = 2 lies at 20.
            const FlatPainter::Scope one(painter);
            painter.Move(piece.position + piece.step * static_cast<float>(i));
            painter.Turn(glm::radians(piece.turn + piece.stepTurn * static_cast<float>(i)));
            switch (piece.kind) {
            case FlatKind::Box: painter.Box({}, piece.size, piece.corner, paint, piece.soft); break;
            case FlatKind::Frame: painter.Frame({}, piece.size, piece.corner, piece.width, paint); break;
            case FlatKind::Disc: painter.Disc({}, piece.size.x / 2, paint); break;
            case FlatKind::Polygon: painter.Polygon(piece.corners, piece.corner, paint); break;
            case FlatKind::Star: painter.Star({}, piece.size.x / 2, paint); break;
            case FlatKind::Stroke: painter.Stroke(piece.points, upper); break;
            case FlatKind::Text: painter.Text(text, {}, tint); break;
            case FlatKind::Artwork:
                if (artwork)
                    artwork->Draw(painter, {}, piece.size, upper);
                break;
            }
        }
    }
}

std::vector<std::vector<glm::vec3>> Artwork::BrushLines() const
{
    std::vector<std::vector<glm::vec3>> lines;
    for (const auto& [piece, text, artwork] : m_parts)
        for (int i = 0; piece.kind == FlatKind::Stroke && i < piece.copies; ++i) {
            const float copy = static_cast<float>(i);
            // Must match the move and turn in Draw, or the points no longer lie on the drawn
            // strokes.
            const float turn = glm::radians(piece.turn + piece.stepTurn * copy);
            FlatPainter::LayBrushLine(piece.points, lines.emplace_back());
            for (glm::vec3& point : lines.back())
                point = {glm::rotate(glm::vec2(point), turn) + piece.position + piece.step * copy, point.z};
        }
    return lines;
}

RenderTarget Artwork::Paint(FlatPainter& painter, bool mipmaps) const
{
    const glm::ivec2 pixels(m_size + 0.5f);
    RenderTarget target(pixels, {.mipmaps = mipmaps});
    target.Begin();
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    // This only collects triangles; painter.Draw puts them into the target and so must come before
    // End. It also sends out whatever else the painter holds.
    Draw(painter, glm::vec2(pixels) / 2.0f, pixels);
    painter.Draw(pixels);
    target.End();
    return target;
}
