#pragma once

#include "engine/drawing/PaintLayer.h"
#include "engine/drawing/Program.h"
#include "engine/drawing/RenderQuality.h"
#include "engine/drawing/RenderTarget.h"
#include "engine/drawing/Shape.h"
#include "engine/drawing/SoftRenderer.h"

#include <memory>
#include <optional>
#include <vector>

class Camera;
class FlatPainter;

// Draws the shapes of the world with their light and shadows. All of them lie in one buffer, each vertex with the
// numbers of the parts that move it, so a room takes a handful of draw calls, whatever is in it. A frame in which
// nothing appears, disappears or changes colour sends only the places of the parts.
//
//     room.Draw(*Camera::Main(), painter);
//     ... whatever else stands in the room, with its depth tested
//     room.Show();
class RoomRenderer {
public:
    explicit RoomRenderer(const RenderQuality& quality = RenderQuality::ForPlay());

    // Leaves the target with the room's picture and depth open. The painter makes the pictures that hang on the walls.
    void Draw(const Camera& camera, FlatPainter& painter);
    // Puts the picture on its part of the screen.
    void Show(GLuint framebuffer = 0);

    std::size_t TriangleCount() const { return (m_solid.count + m_clear.count + m_spots.count) / 3; }

private:
    struct Entry {
        Keep<Shape> shape;
        Keep<PaintLayer> paint; // on its pictures
        std::shared_ptr<const Mesh> mesh;
        std::size_t level = 0; // of detail
        std::uint32_t firstVertex = 0, firstPart = 0;
        std::uint32_t poseVersion = 0;
        int colourVersion = 0, piecesVersion = 0;
        Bounds bounds{};
        bool isClear = false;
        bool isMirrored = false; // inside out, unless its triangles are turned
        bool isSeen = false;
        bool isInSun = false;
    };
    struct Range {
        std::size_t first = 0, count = 0;
    };
    struct Painted {
        Resource<Artwork> picture;
        Keep<PaintLayer> paint; // over it
        RenderTarget target;
        Range range;

        bool IsOn(const Entry& entry, const Resource<Artwork>& other) const
        {
            return picture == other && paint == entry.paint;
        }
    };
    struct Frame;

    void FollowWorld();
    float Update(const Frame& frame, float pixelsAtOneMetre);
    bool ChooseMesh(Entry& entry, const glm::vec3& eye, float pixelsAtOneMetre) const;
    void Repack();
    void CopyVertices(const Entry& entry);
    void CopyParts(Entry& entry);
    void PaintPictures(FlatPainter& painter);
    void CopyTriangles(const glm::vec3& eye);
    void DrawRange(const Range& range) const;

    RenderQuality m_quality;
    Program m_light, m_pictureLight, m_shadow, m_spot, m_smooth;
    RenderTarget m_shadows;
    std::unique_ptr<Program> m_paintLight; // from the first paint on
    std::optional<RenderTarget> m_picture, m_smoothed;
    std::optional<SoftRenderer> m_soft; // once there is something soft
    glm::vec4 m_viewport{0, 0, 1, 1};

    GlVertexArray m_layout;
    GlBuffer m_vertices, m_triangles, m_frame, m_parts;
    std::uint32_t m_vertexRoom = 0, m_vertexEnd = 0;
    std::uint32_t m_partRoom, m_partEnd = 0;
    std::vector<glm::vec4> m_partRows; // three for each part

    std::vector<Entry> m_entries;
    std::vector<Painted> m_painted;
    int m_worldVersion = -1;
    bool m_trianglesChanged = true;
    Range m_solid, m_clear, m_spots, m_casting;

    std::vector<Mesh::Vertex> m_vertexCopy; // kept for their memory
    std::vector<std::uint32_t> m_triangleCopy;
};
