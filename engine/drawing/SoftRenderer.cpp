/*
 * Sorts the balls of active masses into groups of equal stuff, copies them with the gaps into one
 * vertex buffer, and takes a half-size picture of sums for each group. The groups, their places in
 * the buffer and their uniforms stay in the members for DrawShadows and Draw, so Gather has to
 * come first in a frame. Draw then covers the bounds of each group with one rectangle and lights
 * the sums it finds there.
 */
#include "engine/drawing/SoftRenderer.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/RoomShaders.h"
#include "engine/drawing/SoftGap.h"
#include "engine/drawing/SoftShaders.h"
#include "engine/drawing/Sun.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

using namespace std::string_literals;

namespace {

// The shader knows a corner by the two lowest bits of gl_VertexID, its end by the first and its
// side by the second, so each ball has to start at a multiple of four.
constexpr int Corners = 4; // of a ball

std::string CornersOf(const char* pass)
{
    return "#define "s + pass + "\n#define NEAREST " + std::to_string(SoftShaders::Nearest) + "\n" + RoomShaders::Frame
        + SoftShaders::Stuff + SoftShaders::Corners;
}

} // namespace

SoftRenderer::SoftRenderer()
    : m_core("the nearest of a soft mass", CornersOf("CORE"),
             SoftShaders::Lean + std::string(SoftShaders::DiscFragment))
    , m_gather("the surface of a soft mass", CornersOf("GATHER"),
               SoftShaders::Stuff + std::string(SoftShaders::Lean) + SoftShaders::GatherFragment)
    , m_gap("the gaps in a soft mass", CornersOf("GAP"),
            SoftShaders::Stuff + std::string(SoftShaders::Lean) + SoftShaders::GapFragment)
    , m_shadow("the shadow of a soft mass", CornersOf("SUN"),
               SoftShaders::Lean + std::string(SoftShaders::DiscFragment))
    , m_light("the light on a soft mass", SoftShaders::Stuff + std::string(SoftShaders::LightVertex),
              RoomShaders::Frame + std::string(SoftShaders::Stuff) + RoomShaders::Light + SoftShaders::LightFragment)
    , m_isAfterRoom(m_light.Find("isAfterRoom"))
{
    glBindVertexArray(m_layout);
    glBindBuffer(GL_ARRAY_BUFFER, m_corners);
    // The vertex array remembers this binding, so binding m_layout is enough later to draw with
    // the triangles.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_triangles);
    for (const GLuint slot : {0u, 1u}) {
        glVertexAttribPointer(slot, 4, GL_FLOAT, GL_FALSE, sizeof(SoftBall),
                              reinterpret_cast<const void*>(slot * sizeof(glm::vec4)));
        glEnableVertexAttribArray(slot);
    }
}

void SoftRenderer::Gather(const Camera& camera, glm::ivec2 size)
{
    FindBalls(camera);
    FindGaps(camera.Owner()->WorldPosition());
    Copy();

    const glm::ivec2 half = glm::max(size / 2, 1); // what leans softly needs few points
    if (!m_sums.empty() && m_sums.front().Size() != half)
        m_sums.clear();
    // Targets belong to groups by index alone; spare ones stay for frames with more groups.
    while (m_sums.size() < m_groups.size())
        m_sums.emplace_back(half, RenderTarget::Options{.depth = true, .format = GL_RGBA16F});
    glDisable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    for (std::size_t i = 0; i < m_groups.size(); ++i) {
        Measure(m_groups[i], camera, half);
        SetUniforms(m_groups[i]);
        m_sums[i].Begin();
        Sum(m_groups[i]);
    }
    glDisable(GL_BLEND);
}

void SoftRenderer::FindBalls(const Camera& camera)
{
    for (Group& group : m_groups)
        group.balls.clear();
    for (const SoftMass* const mass : SoftMass::Active()) {
        if (!(camera.SeenLayers() >> mass->Owner()->Layer() & 1))
            continue;
        auto group = std::ranges::find(m_groups, mass->Stuff(), &Group::stuff);
        if (group == m_groups.end())
            group = m_groups.insert(group, {.stuff = mass->Stuff(), .balls = {}});
        mass->CopyBalls(group->balls);
    }
    // The shader widens each ball to the least radius that can be seen, so even a radius of 0
    // would show.
    for (Group& group : m_groups) // what has no size yet would be a dot
        std::erase_if(group.balls, [](const SoftBall& ball) { return std::max(ball.from.w, ball.to.w) < 0.0005f; });
    std::erase_if(m_groups, [](const Group& group) { return group.balls.empty(); });
}

// Those that look at the eye.
void SoftRenderer::FindGaps(const glm::vec3& eye)
{
    m_gaps.clear();
    for (const SoftGap* const gap : SoftGap::Active()) {
        const SceneObject& object = *gap->Owner();
        // Beyond about 84 degrees from the way its object looks, a gap no longer counts, or eyes
        // would cut holes into the back of a head.
        if (glm::dot(object.Forward(), glm::normalize(eye - object.WorldPosition())) < 0.1f)
            continue;
        for (const glm::vec4& place : gap->Places()) {
            const glm::vec4 inWorld(glm::vec3(object.WorldMatrix() * glm::vec4(glm::vec3(place), 1)), place.w);
            m_gaps.push_back({inWorld, inWorld});
        }
    }
}

void SoftRenderer::Measure(Group& group, const Camera& camera, glm::ivec2 size) const
{
    const SoftStuff& stuff = group.stuff;
    const float spread = 1.25f + 0.5f * stuff.melt;
    const glm::mat4 toView = camera.ToViewSpace();
    Bounds seen;
    for (const SoftBall& ball : group.balls)
        for (const glm::vec4& end : {ball.from, ball.to}) {
            const glm::vec3 place(toView * glm::vec4(glm::vec3(end), 1));
            // The shader drops a ball with an end this near; skipping it also keeps the division
            // below away from zero.
            if (place.z < SoftShaders::Nearest)
                continue;
            // Only x and y are divided by the distance; z stays in metres, for halfway. With melt
            // 0.5, a radius of 0.04 two metres away reaches 0.04 * 1.5 / 2 = 0.03 around its
            // middle.
            const glm::vec3 inPicture(glm::vec2(place) / place.z, place.z), around(end.w * spread / place.z);
            seen.Add({inPicture - around, inPicture + around});
        }
    // At its own radius a ball's say is 1 - 1 / (spread * spread), and the shader sums the square
    // of that. Melt 0.5 makes the spread 1.5, edge 0.556 and its square 0.309, where a lone ball
    // ends at its true radius.
    const float height = camera.HeightAtOneMetre() / 2, edge = 1 - 1 / (spread * spread);
    group.uniforms = {
        .toView = toView,
        .bounds = seen.IsEmpty() ? glm::vec4(0) : glm::vec4(seen.min.x, seen.min.y, seen.max.x, seen.max.y),
        .colour = Linear(stuff.colour),
        .edgeColour = Linear(stuff.edgeColour),
        .reach = {height * camera.Aspect(), height},
        .spread = spread,
        .least = 1.2f * height / static_cast<float>(size.y),
        .halfway = seen.Center().z,
        .edge = edge * edge, // what a ball alone says at its own
        .gloss = stuff.gloss,
        .mist = stuff.mist,
    };
}

void SoftRenderer::Copy()
{
    m_copy.clear();
    for (Group& group : m_groups) {
        group.first = m_copy.size() / Corners;
        for (const SoftBall& ball : group.balls)
            m_copy.insert(m_copy.end(), Corners, ball);
    }
    // Gaps come last, where Sum finds them by counting back from the end.
    for (const SoftBall& gap : m_gaps)
        m_copy.insert(m_copy.end(), Corners, gap);
    glBindVertexArray(m_layout);
    glBindBuffer(GL_ARRAY_BUFFER, m_corners);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(m_copy.size() * sizeof(SoftBall)), m_copy.data(),
                 GL_STREAM_DRAW);
    const std::size_t count = m_copy.size() / Corners;
    if (count <= m_triangleRoom)
        return;
    // The indices don't depend on what the balls are, so they are written again only when room
    // runs out: 300 balls make room for 600, 10 for 512.
    m_triangleRoom = std::max<std::size_t>(2 * count, 512);
    std::vector<std::uint32_t> triangles;
    for (std::uint32_t ball = 0; ball < m_triangleRoom; ++ball)
        for (const std::uint32_t corner : {0, 1, 2, 2, 1, 3})
            triangles.push_back(ball * Corners + corner);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(triangles.size() * sizeof(std::uint32_t)),
                 triangles.data(), GL_STATIC_DRAW);
}

void SoftRenderer::SetUniforms(const Group& group) const
{
    glBindBuffer(GL_UNIFORM_BUFFER, m_uniforms);
    // Sent as it lies in memory, so the fields have to keep the order and the std140 offsets of
    // the shader's block.
    glBufferData(GL_UNIFORM_BUFFER, sizeof group.uniforms, &group.uniforms, GL_STREAM_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 2, m_uniforms);
}

void SoftRenderer::Sum(const Group& group) const
{
    // glClear heeds the depth mask, which the group before left off.
    glDepthMask(GL_TRUE);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    glDisable(GL_BLEND);
    // Depth alone first: the shader sets each disc back a little, so that the next pass loses only
    // balls well behind the nearest.
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    m_core.Use();
    DrawBalls(group.first, group.balls.size());

    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    // Depth is still tested but not written, or a ball would shut out those behind it that have a
    // say.
    glDepthMask(GL_FALSE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE);
    m_gather.Use();
    DrawBalls(group.first, group.balls.size());
    // Scales all four sums alike: the means, which are divided by the fourth, stay as they are
    // while the weight falls below the edge.
    glBlendFunc(GL_ZERO, GL_ONE_MINUS_SRC_ALPHA);
    m_gap.Use();
    DrawBalls(m_copy.size() / Corners - m_gaps.size(), m_gaps.size());
}

void SoftRenderer::DrawBalls(std::size_t first, std::size_t count) const
{
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count * 6), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(first * 6 * sizeof(std::uint32_t)));
}

void SoftRenderer::DrawShadows() const
{
    glBindVertexArray(m_layout);
    glDisable(GL_CULL_FACE);
    m_shadow.Use();
    for (const Group& group : m_groups)
        if (group.stuff.mist < 0.5f)
            DrawBalls(group.first, group.balls.size());
    glEnable(GL_CULL_FACE);
}

void SoftRenderer::Draw(bool isAfterRoom) const
{
    glBindVertexArray(m_layout);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    m_light.Set(m_isAfterRoom, isAfterRoom ? 1.0f : 0.0f);
    m_light.Use();
    for (std::size_t i = 0; i < m_groups.size(); ++i) {
        SetUniforms(m_groups[i]);
        m_sums[i].Result().Bind(1);
        // LightVertex takes only gl_VertexID from these and sets the corners from the bounds;
        // where a whole group is too near, they are all 0 and nothing is drawn.
        glDrawElements(GL_TRIANGLES, 6, GL_UNSIGNED_INT, nullptr); // all corners of the first ball
    }
    glDisable(GL_BLEND);
    glEnable(GL_CULL_FACE);
}
