#include "engine/drawing/Mesh.h"

#include <boost/container_hash/hash.hpp>

#include <charconv>
#include <stdexcept>
#include <unordered_map>

namespace {

std::size_t Hash(const std::vector<ShapePiece>& pieces, float tolerance)
{
    std::size_t hash = pieces.size();
    boost::hash_combine(hash, tolerance);
    for (const ShapePiece& piece : pieces) {
        boost::hash_combine(hash, piece.kind);
        boost::hash_combine(hash, piece.colour);
        for (int i = 0; i < 3; ++i) {
            boost::hash_combine(hash, piece.position[i]);
            boost::hash_combine(hash, piece.size[i]);
        }
        for (const glm::vec4& point : piece.points)
            boost::hash_combine(hash, point.x + 2 * point.y + 3 * point.z);
    }
    return hash;
}

} // namespace

ColourMix ColourMix::Parse(const std::string& text)
{
    const auto part = [&](const std::string& word) {
        if (word.empty() || word.find(' ') != word.npos)
            throw std::runtime_error("\"" + text + "\" is no colour");
        if (word[0] != '#')
            return Part{word, {}};
        if (const auto colour = Colour::Parse(word))
            return Part{"", *colour};
        throw std::runtime_error("\"" + text + "\" is no colour");
    };
    const auto end = text.find(' ');
    if (end == text.npos)
        return {part(text), {}, 0};
    ColourMix mix;
    const auto [stop, error] = std::from_chars(text.data() + end + 1, text.data() + text.size(), mix.share);
    const std::string_view rest(stop, text.data() + text.size());
    if (error != std::errc() || !rest.starts_with("% "))
        throw std::runtime_error("\"" + text + "\" is no colour");
    mix.base = part(text.substr(0, end));
    mix.other = part(std::string(rest.substr(2)));
    mix.share /= 100;
    return mix;
}

std::shared_ptr<const Mesh> Mesh::Of(const std::vector<ShapePiece>& pieces, float tolerance)
{
    struct Entry {
        std::vector<ShapePiece> pieces;
        float tolerance;
        std::shared_ptr<const Mesh> mesh;
    };
    static std::unordered_multimap<std::size_t, Entry> s_built;

    const std::size_t hash = Hash(pieces, tolerance);
    const auto [first, last] = s_built.equal_range(hash);
    for (auto entry = first; entry != last; ++entry)
        if (entry->second.tolerance == tolerance && entry->second.pieces == pieces)
            return entry->second.mesh;
    const auto mesh = std::make_shared<const Mesh>(Build(pieces, tolerance));
    s_built.emplace(hash, Entry{pieces, tolerance, mesh});
    return mesh;
}
