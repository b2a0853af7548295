#pragma once

#include "engine/drawing/Bounds.h"
#include "engine/drawing/Program.h"
#include "engine/drawing/RenderTarget.h"
#include "engine/drawing/SoftMass.h"

#include <vector>

class Camera;

// Draws all soft masses. A small picture is taken first of the one surface that many balls make to the eye: how it
// leans and how far away it is, each point a mean of the balls around it. The light of the room then falls on that. So
// it costs what it covers of the screen, and hardly more for a thousand balls than for ten.
//
// A room calls it in the order of the methods, with the uniforms of its frame bound.
class SoftRenderer {
public:
    SoftRenderer();

    // Looks for the balls of this frame, and leaves another target open.
    void Gather(const Camera& camera, glm::ivec2 size);
    // Into the open shadow map.
    void DrawShadows() const;
    // Into the open picture of the room: what is opaque before all else, so that what it hides need not be lit, and the
    // rest after it.
    void Draw(bool isAfterRoom) const;

private:
    // As the shaders know it.
    struct Uniforms {
        glm::mat4 toView;
        glm::vec4 bounds, colour, edgeColour;
        glm::vec2 reach;
        float spread, least, halfway, edge, gloss, mist;
    };
    struct Group {
        SoftStuff stuff;
        std::vector<SoftBall> balls;
        std::size_t first = 0;
        Uniforms uniforms{};
    };

    void FindBalls(const Camera& camera);
    void FindGaps(const glm::vec3& eye);
    void Measure(Group& group, const Camera& camera, glm::ivec2 size) const;
    void Copy();
    void Sum(const Group& group) const;
    void SetUniforms(const Group& group) const;
    void DrawBalls(std::size_t first, std::size_t count) const;

    Program m_core, m_gather, m_gap, m_shadow, m_light;
    GLint m_isAfterRoom;
    GlVertexArray m_layout;
    GlBuffer m_corners, m_triangles, m_uniforms;
    std::size_t m_triangleRoom = 0; // balls

    std::vector<Group> m_groups;
    std::vector<SoftBall> m_gaps;
    std::vector<RenderTarget> m_sums; // one for each group
    std::vector<SoftBall> m_copy; // kept for its memory
};
