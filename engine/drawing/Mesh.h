#pragma once

#include "engine/core/Colour.h"
#include "engine/drawing/Bounds.h"
#include "engine/drawing/ShapePiece.h"

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// A colour of a shape: one of a palette or one of its own, with so much of another in it.
struct ColourMix {
    struct Part {
        std::string name; // in the palette; empty for a colour of its own
        Colour colour;

        friend bool operator==(const Part&, const Part&) = default;
    };
    Part base, other;
    float share = 0;

    // "#F2555A", "skin" or "skin 42% #F2555A". Throws std::runtime_error for anything else.
    static ColourMix Parse(const std::string& text);

    friend bool operator==(const ColourMix&, const ColourMix&) = default;
};

// The triangles of a shape, ready to be copied to the graphics card for everyone who has it: the copy gets its colours
// and the numbers of its moving parts. All coordinates are those of the shape's object as the template has it.
struct Mesh {
    // As the graphics card reads it.
    struct Vertex {
        glm::vec3 position;
        std::int16_t normal[3];
        std::int16_t gloss; // below 0: shines
        std::uint8_t colour[4]; // the square root of linear light, which is nearly what the eye sees; opacity
        std::uint16_t onPicture[2]; // from its bottom left
        std::uint32_t parts; // the two parts that move it, 11 bits each, and the share of the second, 10 bits
    };
    // Which colour a vertex has, and how far it has faded into another one.
    struct Paint {
        std::uint8_t colour, edgeColour, edgeShare;
    };
    struct Pictured {
        Resource<Artwork> picture;
        std::vector<std::uint32_t> triangles;
    };
    enum Layer { Casting, Shadowless, Spots, LayerCount };

    std::vector<Vertex> vertices;
    std::vector<Paint> paints; // one for each vertex
    std::vector<ColourMix> colours;
    std::array<std::vector<std::uint32_t>, LayerCount> triangles;
    std::vector<Pictured> pictured; // what has a picture on it is in no layer
    std::vector<Bounds> bounds; // of what each part moves

    // Where a line around the shape leaves each vertex: the mean of all normals in the same place, or nothing would
    // join them at an edge. It fits where other vertices have their place on a picture, which keep that. Worked out
    // once, by the first one that asks.
    using Spare = std::array<std::uint16_t, 2>;
    const std::vector<Spare>& Outward(bool recalculateNormals) const;

    // How far an edge may be from where it should be, in metres. Coarse meshes are for what is small on the screen.
    static constexpr float Fine = 0.00035f, Coarse = 0.0056f;

    // A piece that can't be built is left out, with an error in the log.
    static Mesh Build(const std::vector<ShapePiece>& pieces, float tolerance = Fine);
    // The same, built once for all equal pieces, while somebody has it and for some time after.
    static std::shared_ptr<const Mesh> Of(const std::vector<ShapePiece>& pieces, float tolerance = Fine);

private:
    mutable std::vector<Spare> m_outward;
};
