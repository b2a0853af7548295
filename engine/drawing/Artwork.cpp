#include "engine/drawing/Artwork.h"

#include "engine/core/Log.h"
#include "engine/drawing/FlatPainter.h"
#include "engine/drawing/RenderTarget.h"
#include "engine/storage/Files.h"

#include <boost/describe/enum_from_string.hpp>
#include <boost/describe/members.hpp>
#include <boost/json.hpp>
#include <boost/mp11/algorithm.hpp>
#include <glm/trigonometric.hpp>

#include <stdexcept>

namespace {

namespace json = boost::json;

void Read(const json::value& from, Colour& to)
{
    const auto colour = Colour::Parse(json::value_to<std::string>(from));
    if (!colour)
        throw std::runtime_error(json::serialize(from) + " is no colour");
    to = *colour;
}

template <int Length> void Read(const json::value& from, glm::vec<Length, float>& to)
{
    for (int i = 0; i < Length; ++i)
        to[i] = from.as_array().at(static_cast<std::size_t>(i)).to_number<float>();
}

template <class T> void Read(const json::value& from, T& to)
{
    if constexpr (std::is_enum_v<T>) {
        if (!boost::describe::enum_from_string(json::value_to<std::string>(from).c_str(), to))
            throw std::runtime_error(json::serialize(from) + " is unknown");
    } else if constexpr (boost::describe::has_describe_members<T>::value) {
        for (const auto& [name, value] : from.as_object()) {
            bool isKnown = false;
            boost::mp11::mp_for_each<boost::describe::describe_members<T, boost::describe::mod_public>>(
                [&](auto member) {
                    if (name == member.name) {
                        Read(value, to.*member.pointer);
                        isKnown = true;
                    }
                });
            if (!isKnown)
                throw std::runtime_error("\"" + std::string(name) + "\" is unknown");
        }
    } else if constexpr (requires { to.emplace_back().x; }) {
        for (const json::value& entry : from.as_array())
            Read(entry, to.emplace_back());
    } else
        to = json::value_to<T>(from);
}

} // namespace

Keep<Artwork> Artwork::Load(const std::filesystem::path& file)
{
    const Keep<Artwork> artwork = new Artwork;
    artwork->m_name = file.stem();
    try {
        const std::optional<std::string> text = Files::Read(file);
        if (!text)
            throw std::runtime_error("there is no such file");
        const json::value content = json::parse(*text);
        Read(content.at("size"), artwork->m_size);
        for (const json::value& entry : content.at("pieces").as_array()) {
            Part& part = artwork->m_parts.emplace_back();
            Read(entry, part.piece);
            part.text.Set(part.piece.text, part.piece.style);
            if (part.piece.kind == FlatKind::Artwork)
                part.artwork = Load("resources/" + part.piece.artwork + ".json");
        }
    } catch (const std::exception& error) {
        Log::Error("The artwork " + file.string() + " can't be used: " + error.what());
        return nullptr;
    }
    return artwork;
}

void Artwork::Draw(FlatPainter& painter, glm::vec2 center, glm::vec2 size, const Colour& tint) const
{
    const FlatPainter::Scope whole(painter);
    painter.Move(center);
    painter.Scale(glm::vec2(std::min(size.x / m_size.x, size.y / m_size.y)));
    for (const auto& [piece, text, artwork] : m_parts) {
        const Colour upper = piece.colour.Tinted(tint);
        const FlatPainter::Paint paint(upper, piece.lowerColour.a > 0 ? piece.lowerColour.Tinted(tint) : upper);
        for (int i = 0; i < piece.copies; ++i) {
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

RenderTarget Artwork::Paint(FlatPainter& painter, float pixelsAUnit) const
{
    const glm::ivec2 pixels(m_size * pixelsAUnit + 0.5f);
    RenderTarget target(pixels, {.mipmaps = true});
    target.Begin();
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    Draw(painter, glm::vec2(pixels) / 2.0f, pixels);
    painter.Draw(pixels);
    target.End();
    return target;
}
