#pragma once

#include "engine/drawing/MeshOutline.h"
#include "engine/drawing/PaintLayer.h"
#include "engine/drawing/Program.h"
#include "engine/drawing/RenderQuality.h"
#include "engine/drawing/RenderTarget.h"
#include "engine/drawing/Shape.h"
#include "engine/drawing/SoftRenderer.h"
#include "engine/scene/SceneObject.h"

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
//
// The pictures of other cameras are drawn along, from the same buffers and with the same shadows.
class RoomRenderer {
public:
    explicit RoomRenderer(const RenderQuality& quality = RenderQuality::ForPlay());

    // Leaves the target with the room's picture and depth open. The painter makes the pictures that hang on the walls.
    void Draw(const Camera& camera, FlatPainter& painter);
    // Makes a picture ready that will hang in the next room.
    void Paint(const Resource<Artwork>& picture, FlatPainter& painter);
    // Puts the picture on its part of the screen.
    void Show(GLuint framebuffer = 0);

    std::size_t TriangleCount() const;

private:
    struct Entry {
        Keep<Shape> shape;
        Keep<PaintLayer> paint; // on its pictures
        std::shared_ptr<const Mesh> mesh;
        std::size_t level = 0; // of detail
        std::uint32_t firstVertex = 0, firstPart = 0;
        std::shared_ptr<const Mesh> caster; // of its shadow: no finer than the map of shadows can show
        std::uint32_t firstCasterVertex = 0;
        std::uint32_t poseVersion = 0;
        int colourVersion = 0, piecesVersion = 0;
        Bounds bounds{};
        const MeshOutline* outline = nullptr; // around it
        bool isClear = false;
        bool isGlass = false;
        bool isMirrored = false; // inside out, unless its triangles are turned
        std::uint32_t seenBy = 0; // a bit for each view
        bool isInSun = false;

        std::uint32_t PartCount() const { return static_cast<std::uint32_t>(mesh->bounds.size()); } // that it uses
    };
    struct Range {
        std::size_t first = 0, count = 0;
    };
    struct Painted {
        Resource<Artwork> picture;
        Keep<PaintLayer> paint; // over it
        RenderTarget target;

        bool IsOn(const Entry& entry, const Resource<Artwork>& other) const
        {
            return picture == other && paint == entry.paint;
        }
    };
    // As the shaders know it.
    struct Frame {
        glm::mat4 toClip, toSun;
        glm::vec4 eye, sun, light, above, below, panes, haze;
    };
    // What a camera sees; the first one is that of the screen.
    struct View {
        const Camera* camera;
        std::uint32_t layers = 0;
        float pixelsAtOneMetre = 0;
        Frame frame{};
        Range solid, clear, glass, spots;
        std::vector<Range> painted; // as m_painted
        std::vector<std::pair<const MeshOutline*, Range>> outlined;

        bool HasOnLayer(const Entry& entry) const { return layers >> entry.shape->Owner()->Layer() & 1; }
    };

    void FollowWorld();
    void FollowCameras(const Camera& main, float scale);
    float Update();
    bool ChooseMesh(Entry& entry) const;
    void FollowSun(const glm::mat4& toShadows);
    void ChooseCaster(Entry& entry);
    void Repack();
    void CopyVertices(const Entry& entry, const Mesh& mesh, std::uint32_t first);
    void CopyParts(Entry& entry);
    void PaintPictures(FlatPainter& painter);
    void CopyTriangles();
    void UseLight(std::unique_ptr<Program>& program, const char* definitions) const;
    void UseFrame(const Frame& frame) const;
    void DrawView(const View& view, const RenderTarget& target);
    void DrawOutlines(const View& view, const RenderTarget& target);
    void DrawRange(const Range& range) const;

    RenderQuality m_quality;
    Program m_shadow, m_spot, m_smooth;
    // Made when they are first needed, for what nobody looks at should cost nothing.
    std::unique_ptr<Program> m_light, m_pictureLight, m_paintLight, m_glassLight, m_outline;
    std::optional<RenderTarget> m_shadows;
    std::optional<RenderTarget> m_picture, m_smoothed;
    std::optional<SoftRenderer> m_soft; // once there is something soft
    glm::vec4 m_viewport{0, 0, 1, 1};
    float m_unit = 1; // pixels of a picture for one of the interface

    GlVertexArray m_layout;
    GlBuffer m_vertices, m_triangles, m_frame, m_parts;
    std::uint32_t m_vertexRoom = 0, m_vertexEnd = 0;
    std::uint32_t m_partRoom, m_partEnd = 0;
    std::vector<glm::vec4> m_partRows; // three for each part

    std::vector<Entry> m_entries;
    std::vector<Painted> m_painted;
    int m_worldVersion = -1;
    bool m_trianglesChanged = true;
    std::vector<View> m_views;
    Range m_casting;
    float m_shadowPixel = 0; // of their map, in metres

    std::vector<Mesh::Vertex> m_vertexCopy; // kept for their memory
    std::vector<std::uint32_t> m_triangleCopy;
};
