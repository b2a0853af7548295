/*
 * Paints a list of flat triangles in one pass. The constructor builds three shaders and records
 * how a vertex lies in memory. Draw then uploads all vertices and indices at once and goes through
 * the calls in order, so a later call covers an earlier one. The shaders and the blending work
 * with colours already multiplied by their opacity, and both sides must keep to that.
 */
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

// Shapes and letters are told by how far inside their edge a point is, in any unit.
constexpr const char* ShapeCode = R"(
in vec3 local;
in vec4 colour;
flat in vec4 shape;
out vec4 result;
void main()
{
    float inside;
    if (shape.w >= 0.) {
        // A box. shape: half its size without the corners, the corner, how soft it is; local: from the middle, and the
        // width of a frame
        vec2 beyond = abs(local.xy) - shape.xy;
        inside = shape.z - length(max(beyond, 0.)) - min(max(beyond.x, beyond.y), 0.);
        inside = min(inside, local.z - inside);
    } else {
        inside = local.z - length(local.xy); // from a middle line; z: how far the edge is from there
    }
    float soft = max(shape.w, fwidth(inside) * .6 + 1e-5);
    result = colour * smoothstep(-soft, soft, inside);
}
)";

// For an upright letter at one texture point per pixel, fwidth is (1, 1), so soft is 1.414 * 0.54,
// about 0.76, and the edge fades over some one and a half pixels.
constexpr const char* LetterCode = R"(
in vec3 local;
in vec4 colour;
layout(binding = 0) uniform sampler2D letters;
out vec4 result;
void main()
{
    // local: in points of the texture, whose size may change; z: how much thicker
    float inside = texture(letters, local.xy / vec2(textureSize(letters, 0))).r + local.z;
    // Not from how the distance changes: at the edge of a letter's place that would tell of its neighbour.
    float soft = length(fwidth(local.xy)) * .54 + 1e-5;
    result = colour * smoothstep(-soft, soft, inside);
}
)";

// The tint arrives multiplied by its opacity, and the texture's colours must be too, or half-clear
// edges come out too bright when blended.
constexpr const char* PictureCode = R"(
in vec3 local;
in vec4 colour;
layout(binding = 0) uniform sampler2D picture;
out vec4 result;
void main() { result = texture(picture, local.xy) * colour; }
)";

} // namespace

// The order must be that of FlatCall::Kind, because Draw picks the shader by that number.
FlatRenderer::FlatRenderer()
    : m_shaders{{{"flat shapes", VertexCode, ShapeCode}},
                {{"letters", VertexCode, LetterCode}},
                {{"flat pictures", VertexCode, PictureCode}}}
{
    // The vertex array must be bound first: it remembers the index buffer and, for each field, the
    // vertex buffer bound at that moment.
    glBindVertexArray(m_layout);
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indices);
    const auto field = [](GLuint slot, GLint count, GLenum type, std::size_t offset) {
        glEnableVertexAttribArray(slot);
        // Bytes are scaled to 0 to 1, so 255 reaches the shader as 1.0; floats pass unchanged.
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
    // This brings the index buffer back as well, but not the vertex buffer, which is bound again
    // for the upload.
    glBindVertexArray(m_layout);
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size_bytes()), vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size_bytes()), indices.data(),
                 GL_STREAM_DRAW);
    glDisable(GL_CULL_FACE);
    glDepthMask(GL_FALSE); // shapes of one plane lie over each other by their order
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    for (std::size_t i = 0; i < calls.size(); ++i) {
        // A call ends where the next one begins: with starts at 0 and 30 and 48 indices in all,
        // the calls draw 30 and 18.
        const std::size_t end = i + 1 < calls.size() ? calls[i + 1].firstIndex : indices.size();
        const auto& [kind, picture, sticker, from] = calls[i];
        // A sticker gets its texture when it is first drawn and keeps it for later draws.
        if (sticker && !sticker->texture)
            sticker->texture.emplace(sticker->letter.picture, true);
        // A picture call needs either a sticker or a texture; with neither, this would follow a
        // null pointer.
        if (kind != FlatCall::Shapes)
            (kind == FlatCall::Letters ? letters : sticker ? *sticker->texture : *picture).Bind(0);
        m_shaders[kind].program.Use();
        m_shaders[kind].program.Set(m_shaders[kind].toClipSpace, toClipSpace);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(end - from), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(from * sizeof(std::uint32_t)));
    }
    glDisable(GL_BLEND);
    glDepthMask(GL_TRUE);
}
