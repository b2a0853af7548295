#pragma once

#include "engine/drawing/GlName.h"
#include "engine/drawing/LetterAtlas.h"
#include "engine/drawing/Program.h"

#include <glm/mat4x4.hpp>

#include <span>

// A corner of a flat shape. How much of a pixel the shape covers follows from its distance to the edge, which the
// graphics card works out from `local` and `shape`; FlatRenderer.cpp says how for each kind.
struct FlatVertex {
    glm::vec2 position;
    glm::vec3 local;
    std::uint32_t colour; // red in the lowest byte
    glm::vec4 shape; // the same for all corners of a shape
};

// Triangles that are drawn at once, up to where the next call begins. Each kind has a shader of its own: without a
// graphics card, one that does everything takes almost twice as long.
struct FlatCall {
    enum Kind { Shapes, Letters, Pictures };

    Kind kind = Shapes;
    const Texture* texture = nullptr; // of a picture
    Sticker* sticker = nullptr; // or whose texture it is
    std::uint32_t firstIndex = 0;

    friend bool operator==(const FlatCall&, const FlatCall&) = default;
};

// The part of a FlatPainter that needs a graphics card.
class FlatRenderer {
public:
    FlatRenderer();

    void Draw(const glm::mat4& toClipSpace, std::span<const FlatVertex> vertices,
              std::span<const std::uint32_t> indices, std::span<const FlatCall> calls, const Texture& letters);

private:
    struct Shader {
        Program program;
        GLint toClipSpace = program.Find("toClipSpace");
    };

    Shader m_shaders[3]; // by the kind of call
    GlVertexArray m_layout;
    GlBuffer m_vertices, m_indices;
};
