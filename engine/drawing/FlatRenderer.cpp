#include "engine/drawing/FlatRenderer.h"

#include <cstddef>

namespace {

constexpr const char* VertexCode = R"(
layout(location = 0) in vec2 position;
layout(location = 1) in vec3 localIn;
layout(location = 2) in vec4 colourIn;
layout(location = 3) in vec4 shapeIn;
uniform mat4 toClipSpace;
out vec3 local;
out vec4 colour;
flat out vec4 shape;
void main()
{
    local = localIn;
    colour = vec4(colourIn.rgb * colourIn.a, colourIn.a);
    shape = shapeIn;
    gl_Position = toClipSpace * vec4(position, 0, 1);
}
)";

// shape.w: how soft a box is; -1 for what has a middle line; -2 for letters
constexpr const char* ShapeCode = R"(
in vec3 local;
in vec4 colour;
flat in vec4 shape;
layout(binding = 0) uniform sampler2D letters;
out vec4 result;
void main()
{
    float inside; // how far, in units of the shape
    if (shape.w >= 0.) {
        // xy: half the size without the corners; z: the corner; local.xy: from the middle; local.z: width of a frame
        vec2 beyond = abs(local.xy) - shape.xy;
        inside = shape.z - length(max(beyond, 0.)) - min(max(beyond.x, beyond.y), 0.);
        inside = min(inside, local.z - inside);
    } else if (shape.w > -1.5) {
        inside = local.z - length(local.xy); // from the middle line; z: how far the edge is from there
    } else {
        inside = (textureLod(letters, local.xy, 0.).r - .5) * shape.x + local.z; // z: how much thicker
    }
    float soft = max(shape.w, fwidth(inside) * .6 + 1e-5);
    result = colour * smoothstep(-soft, soft, inside);
}
)";

constexpr const char* PictureCode = R"(
in vec3 local;
in vec4 colour;
layout(binding = 0) uniform sampler2D picture;
out vec4 result;
void main() { result = texture(picture, local.xy) * colour; }
)";

} // namespace

FlatRenderer::FlatRenderer()
    : m_shapes("flat shapes", VertexCode, ShapeCode)
    , m_pictures("flat pictures", VertexCode, PictureCode)
    , m_placeOfShapes(m_shapes.Find("toClipSpace"))
    , m_placeOfPictures(m_pictures.Find("toClipSpace"))
{
    glBindVertexArray(m_layout);
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indices);
    const auto field = [](GLuint slot, GLint count, GLenum type, std::size_t offset) {
        glEnableVertexAttribArray(slot);
        glVertexAttribPointer(slot, count, type, type == GL_UNSIGNED_BYTE, sizeof(FlatVertex),
                              reinterpret_cast<const void*>(offset));
    };
    field(0, 2, GL_FLOAT, offsetof(FlatVertex, position));
    field(1, 3, GL_FLOAT, offsetof(FlatVertex, local));
    field(2, 4, GL_UNSIGNED_BYTE, offsetof(FlatVertex, colour));
    field(3, 4, GL_FLOAT, offsetof(FlatVertex, shape));
}

void FlatRenderer::Draw(const glm::mat4& toClipSpace, std::span<const FlatVertex> vertices,
                        std::span<const std::uint32_t> indices, std::span<const FlatCall> calls, const Texture& letters)
{
    glBindVertexArray(m_layout);
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size_bytes()), vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size_bytes()), indices.data(),
                 GL_STREAM_DRAW);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    for (std::size_t i = 0; i < calls.size(); ++i) {
        const std::size_t first = calls[i].firstIndex;
        const std::size_t end = i + 1 < calls.size() ? calls[i + 1].firstIndex : indices.size();
        if (Sticker* const sticker = calls[i].sticker; sticker && !sticker->texture)
            sticker->texture.emplace(sticker->letter.picture, true);
        const Texture* const texture = calls[i].sticker ? &*calls[i].sticker->texture : calls[i].texture;
        const Program& program = texture ? m_pictures : m_shapes;
        program.Use();
        program.Set(texture ? m_placeOfPictures : m_placeOfShapes, toClipSpace);
        (texture ? *texture : letters).Bind(0);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(end - first), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(first * sizeof(std::uint32_t)));
    }
    glDisable(GL_BLEND);
}
