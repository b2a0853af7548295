#include "engine/drawing/Mesh.h"

#include "engine/core/ParseNumber.h"

#include <boost/container_hash/hash.hpp>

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
    const auto need = [&](bool isRight) {
        if (!isRight)
            throw std::runtime_error("\"" + text + "\" is no colour");
    };
    const auto part = [&](const std::string& word) {
        const auto colour = Colour::Parse(word);
        need(colour || (!word.empty() && word[0] != '#' && word.find(' ') == word.npos));
        return colour ? Part{"", *colour} : Part{word, {}};
    };
    const auto end = text.find(' ');
    if (end == text.npos)
        return {part(text), {}, 0};
    const auto percent = text.find("% ", end);
    const auto share = ParseNumber<float>(text.substr(end + 1, percent - end - 1));
    need(share && percent != text.npos);
    return {part(text.substr(0, end)), part(text.substr(percent + 2)), *share / 100};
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
    static std::size_t s_many = 256; // a shape that changes all the time must not fill the memory
    if (s_built.size() >= s_many) {
        std::erase_if(s_built, [](const auto& entry) { return entry.second.mesh.use_count() == 1; });
        s_many = std::max<std::size_t>(256, 2 * s_built.size());
    }
    const auto mesh = std::make_shared<const Mesh>(Build(pieces, tolerance));
    s_built.emplace(hash, Entry{pieces, tolerance, mesh});
    return mesh;
}
