/*
 * Blends paint into pixels in memory and notes the rectangle that has changed, so that Update
 * sends an existing texture no more than that. Fill makes the pixels and has to come before the
 * first stroke; Trace turns brush lines into calls of Stroke. Strokes count from the bottom left
 * while the pixels begin with the top row, so Stroke turns the rows over.
 */
#include "engine/drawing/PaintLayer.h"

#include "engine/drawing/Shape.h"
#include "engine/drawing/Texture.h"
#include "engine/scene/SceneObject.h"

#include <glm/geometric.hpp>
#include <glm/packing.hpp>
#include <glm/vec3.hpp>

#include <algorithm>
#include <cstring>

void PaintLayer::Fill(const Colour& colour)
{
    m_pixels = Picture(m_size);
    const std::uint32_t pixel = glm::packUnorm4x8(colour.Vector());
    for (std::size_t i = 0; i < m_pixels.pixels.size(); i += sizeof pixel)
        std::memcpy(&m_pixels.pixels[i], &pixel, sizeof pixel);
    Changed({0, 0}, m_size);
}

void PaintLayer::Stroke(glm::vec2 from, glm::vec2 to, float radius, const Colour& colour)
{
    const glm::vec2 start = from * glm::vec2(m_size), way = to * glm::vec2(m_size) - start;
    const float reach = radius * static_cast<float>(m_size.x);
    const glm::ivec2 low = glm::max(glm::ivec2(glm::min(start, start + way) - reach - 1.0f), 0);
    const glm::ivec2 high = glm::min(glm::ivec2(glm::max(start, start + way) + reach + 2.0f), m_size);
    for (int y = low.y; y < high.y; ++y)
        for (int x = low.x; x < high.x; ++x) {
            const glm::vec2 point = glm::vec2(x, y) + 0.5f - start;
            const float along = glm::clamp(glm::dot(point, way) / std::max(glm::dot(way, way), 1e-6f), 0.0f, 1.0f);
            // The edge fades over one pixel: with a reach of 25.6, a pixel's middle 25.1 away is
            // fully covered, one at 25.6 half, one at 26.1 not at all.
            const float share = glm::clamp(reach - glm::distance(point, way * along) + 0.5f, 0.0f, 1.0f);
            if (share == 0)
                continue;
            std::uint8_t* const pixel =
                &m_pixels.pixels[static_cast<std::size_t>(((m_size.y - 1 - y) * m_size.x + x) * 4)];
            std::uint32_t bytes;
            std::memcpy(&bytes, pixel, sizeof bytes);
            const glm::vec4 old = glm::unpackUnorm4x8(bytes);
            // Half a share of opaque paint on a clear pixel gives opacity 0.5 and weight 1, so the
            // edge has the paint's full colour.
            const float opacity = glm::mix(old.a, colour.a, share);
            // What is clear has no say in the colour of an edge.
            const float weight = opacity > 0 ? share * colour.a / opacity : share;
            bytes = glm::packUnorm4x8(glm::vec4(glm::mix(glm::vec3(old), glm::vec3(colour.Vector()), weight), opacity));
            std::memcpy(pixel, &bytes, sizeof bytes);
        }
    // A stroke wholly outside leaves low beyond high, and such a rectangle would spoil the one
    // that Changed gathers.
    if (low.x < high.x && low.y < high.y)
        Changed(low, high);
}

void PaintLayer::Trace(const Colour& colour)
{
    for (const ShapePiece& piece : Get<Shape>()->Pieces()) {
        const Artwork* const picture = piece.picture.Get();
        if (!picture)
            continue;
        // Brush points count from the picture's middle, so (0, 0) becomes (0.5, 0.5).
        const auto share = [size = picture->Size()](const glm::vec3& point) { return glm::vec2(point) / size + 0.5f; };
        for (const std::vector<glm::vec3>& line : picture->BrushLines())
            for (std::size_t i = 1; i < line.size(); ++i)
                Stroke(share(line[i - 1]), share(line[i]), line[i].z / 2 / picture->Size().x, colour);
    }
}

void PaintLayer::Changed(glm::ivec2 low, glm::ivec2 high)
{
    // Equal corners mean that nothing has changed yet; joining with them would stretch the
    // rectangle to the corner at (0, 0).
    const bool isFirst = m_changedLow == m_changedHigh;
    m_changedLow = isFirst ? low : glm::min(m_changedLow, low);
    m_changedHigh = isFirst ? high : glm::max(m_changedHigh, high);
}

const Texture& PaintLayer::Update()
{
    if (!m_texture)
        m_texture = std::make_shared<Texture>(m_pixels);
    else if (m_changedLow != m_changedHigh)
        m_texture->Write(m_pixels, m_changedLow, m_changedHigh);
    m_changedLow = m_changedHigh = {0, 0};
    return *m_texture;
}
