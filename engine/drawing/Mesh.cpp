/*
 * Keeps built meshes and works out what is derived from them. Mesh::Of looks for a mesh that was
 * built from equal pieces, and otherwise has Build make one and remembers it. Outward computes the
 * directions for an outline on the first request and stores them in the mesh, packed into two
 * numbers by Fold. ColourMix::Parse reads the colour texts of the pieces.
 */
#include "engine/drawing/Mesh.h"

#include "engine/core/ParseNumber.h"

#include <boost/container_hash/hash.hpp>
#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <tuple>
#include <unordered_map>

namespace {

// Unequal pieces may share a hash, since turns, radii and more are left out of it; Of therefore
// compares the pieces in full.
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

// A direction, folded from a ball onto a square.
Mesh::Spare Fold(const glm::vec3& normal)
{
    // The normal may have any length but 0. (0, 0, 1) lands in the middle of the square, at 32768
    // twice.
    const glm::vec3 flat = normal / (std::abs(normal.x) + std::abs(normal.y) + std::abs(normal.z));
    glm::vec2 at(flat);
    // The lower half of the ball goes into the four corners outside the diamond that the upper
    // half fills: (0, 0, -1) gives 65535 twice.
    if (flat.z < 0)
        at = (1.0f - glm::abs(glm::vec2(flat.y, flat.x))) * glm::vec2(flat.x < 0 ? -1 : 1, flat.y < 0 ? -1 : 1);
    const auto whole = [](float share) { return static_cast<std::uint16_t>(std::lround((share + 1) / 2 * 65535)); };
    return {whole(at.x), whole(at.y)};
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
        // A word that is no colour counts as a palette name, unless it is empty, begins with # or
        // has a space.
        need(colour || (!word.empty() && word[0] != '#' && word.find(' ') == word.npos));
        return colour ? Part{"", *colour} : Part{word, {}};
    };
    const auto end = text.find(' ');
    if (end == text.npos)
        return {part(text), {}, 0};
    const auto percent = text.find("% ", end);
    // In "skin 42% #F2555A" the space is at 4 and the percent sign at 7, so this reads "42", which
    // becomes a share of 0.42.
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
        // A count of 1 means that only this table still holds the mesh.
        std::erase_if(s_built, [](const auto& entry) { return entry.second.mesh.use_count() == 1; });
        // With 300 meshes left, the next clearing comes at 600, so that a table full of used
        // meshes isn't searched at each call.
        s_many = std::max<std::size_t>(256, 2 * s_built.size());
    }
    const auto mesh = std::make_shared<const Mesh>(Build(pieces, tolerance));
    s_built.emplace(hash, Entry{pieces, tolerance, mesh});
    return mesh;
}

const std::vector<Mesh::Spare>& Mesh::Outward(bool recalculateNormals) const
{
    // The first call settles the result; recalculateNormals has no effect on later ones.
    if (!m_outward.empty())
        return m_outward;
    std::vector<glm::vec3> normals;
    for (const Vertex& vertex : vertices) {
        normals.emplace_back(vertex.normal[0], vertex.normal[1], vertex.normal[2]);
        m_outward.push_back({vertex.onPicture[0], vertex.onPicture[1]});
    }
    std::vector<std::uint32_t> corners = triangles[Casting];
    corners.insert(corners.end(), triangles[Shadowless].begin(), triangles[Shadowless].end());
    if (recalculateNormals) {
        for (const std::uint32_t corner : corners)
            normals[corner] = glm::vec3(0);
        for (std::size_t i = 0; i < corners.size(); i += 3) {
            const glm::vec3& a = vertices[corners[i]].position;
            const glm::vec3 across =
                glm::cross(vertices[corners[i + 1]].position - a, vertices[corners[i + 2]].position - a);
            // The cross product is as long as twice the triangle's area, so large triangles count
            // for more in the normal of a shared vertex.
            for (std::size_t k = i; k < i + 3; ++k)
                normals[corners[k]] += across;
        }
    }
    const auto place = [&](std::uint32_t corner) {
        const glm::vec3& position = vertices[corner].position;
        return std::tuple(position.x, position.y, position.z);
    };
    // Brings vertices of one place together, and repeats of one index next to each other, as
    // unique needs them.
    std::ranges::sort(corners, {},
                      [&](std::uint32_t corner) { return std::tuple_cat(place(corner), std::tuple(corner)); });
    corners.erase(std::ranges::unique(corners).begin(), corners.end());
    for (auto from = corners.begin(); from != corners.end();) {
        const auto to =
            std::find_if(from, corners.end(), [&](std::uint32_t other) { return place(other) != place(*from); });
        glm::vec3 sum(0);
        for (auto corner = from; corner != to; ++corner)
            sum += glm::normalize(normals[*corner] + glm::vec3(1e-12f));
        // Where normals cancel out, as on the two sides of a thin sheet, each vertex keeps its own
        // direction.
        for (; from != to; ++from)
            m_outward[*from] = Fold(glm::length(sum) > 1e-5f ? sum : normals[*from] + glm::vec3(1e-12f));
    }
    return m_outward;
}
