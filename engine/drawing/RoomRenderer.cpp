/*
 * Draws a room, with shadows, glass, outlines and the pictures of further cameras, out of one
 * vertex buffer and one index buffer that the shapes share. Draw brings entries and views up to
 * date, choosing detail and marking what each view and the sun see; it rebuilds the indexes only
 * when m_trianglesChanged says so, and then draws the shadow map, the further cameras and the main
 * picture. Show follows Draw and brings the main picture to a framebuffer. Each entry remembers
 * where its vertices and parts lie, and Repack moves them when room runs out.
 */
#include "engine/drawing/RoomRenderer.h"

#include "engine/core/Log.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/RoomShaders.h"
#include "engine/drawing/Sun.h"
#include "engine/window/Display.h"

#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <malloc.h>
#include <ranges>
#include <string>

using namespace std::string_literals;

namespace {

constexpr float ShadowStep = 1.3f; // pixels of their map between two lookups
constexpr int PictureSamples = 4; // of small pictures in the interface, whatever the quality
// Must rise, as LevelFor stops at the first one that is too large; an entry's level is an index
// into these.
constexpr std::array Tolerances{Mesh::Fine / 2, Mesh::Fine, 0.0007f, 0.0014f, 0.0028f, Mesh::Coarse};

std::uint32_t PartRoom()
{
    GLint bytes = 0;
    glGetIntegerv(GL_MAX_UNIFORM_BLOCK_SIZE, &bytes);
    // A part takes three vec4, 48 bytes: a block of 16384 bytes holds 341 parts. More than 2048
    // would not fit the eleven bits that CopyVertices gives a part number.
    return std::min(static_cast<std::uint32_t>(bytes) / static_cast<std::uint32_t>(3 * sizeof(glm::vec4)), 2048u);
}

std::string PlaceCode()
{
    return "#define PART_ROOM "s + std::to_string(PartRoom()) + "\n" + RoomShaders::Frame + RoomShaders::Place;
}

// Whether a box may be inside what a matrix shows.
bool IsInside(const Bounds& bounds, const glm::mat4& toClip)
{
    const glm::vec3 half = bounds.Size() * 0.5f;
    const glm::vec4 center = toClip * glm::vec4(bounds.Center(), 1);
    for (const int axis : {0, 1, 2})
        for (const float side : {-1.0f, 1.0f}) {
            // Inside is where w - side * coordinate > 0.
            float reach = 0;
            // How far the box gets from its centre towards the inside of this plane. With an
            // identity matrix, a centre at x = 1.5 and half a size of 0.6 in x, w - x is -0.5 and
            // the reach 0.6: the sum of 0.1 says that a corner is on the inner side.
            for (const int k : {0, 1, 2})
                reach += std::abs(toClip[k][3] - side * toClip[k][axis]) * half[k];
            if (center.w - side * center[axis] + reach < 0)
                return false;
        }
    return true;
}

// The coarsest detail that is off by no more than that.
std::size_t LevelFor(float allowed)
{
    std::size_t level = 0;
    while (level + 1 < Tolerances.size() && Tolerances[level + 1] <= allowed)
        ++level;
    return level;
}

float ScaleOf(const SceneObject& object)
{
    // The longest axis counts, because an error in the mesh grows with it. The lower limit keeps
    // callers from dividing by zero when a thing is scaled to nothing.
    const glm::mat3 axes(object.WorldMatrix());
    return std::max({glm::length(axes[0]), glm::length(axes[1]), glm::length(axes[2]), 1e-3f});
}

// What the shadow map sees: the part of the room that is in the picture, so that shadows are finer in a close-up, but
// never more than the light reaches. It moves and grows by steps, or the edges of shadows would crawl with the camera.
glm::mat4 ToShadows(const Camera& camera, float depth, const glm::vec3& toSun, const glm::vec3& middle, float reach)
{
    const glm::mat4 look = glm::lookAt(middle + toSun * reach * 2.0f, middle, glm::vec3(0, 0, 1));
    Bounds seen;
    for (const glm::vec2 corner : {glm::vec2(0, 0), glm::vec2(1, 0), glm::vec2(0, 1), glm::vec2(1, 1)})
        for (const float distance : {0.0f, depth})
            seen.Add(glm::vec3(look * glm::vec4(camera.ViewportToWorld({corner, distance}), 1)));
    glm::vec2 center(seen.Center());
    const float needed = std::max({seen.Size().x / 2, seen.Size().y / 2, 0.1f}); // a camera may see nothing at all
    // With a reach of 9 and 3 needed, half goes from 9 to 6 to 4 and stops, as 4 / 1.5 is below 3.
    float half = reach;
    while (half / 1.5f > needed)
        half /= 1.5f;
    const float step = half / 16;
    // Half 4 gives a step of 0.25, so a centre at 1.3 moves to 1.25. At full size the map stays on
    // the middle, which is the origin of this space.
    center = half < reach ? glm::round(center / step) * step : glm::vec2(0);
    return glm::ortho(center.x - half, center.x + half, center.y - half, center.y + half, 0.0f, reach * 4) * look;
}

bool HasGraphicsCard()
{
    return !RenderQuality::IsProgram(reinterpret_cast<const char*>(glGetString(GL_RENDERER)));
}

} // namespace

RenderQuality RenderQuality::ForPlay()
{
    // The processor draws with one sample and at most 960 rows, and keeps the other defaults: on a
    // screen 1920 pixels tall Draw then scales by 0.5.
    return HasGraphicsCard() ? RenderQuality{} : RenderQuality{1, 1, 960};
}

RoomRenderer::RoomRenderer(const RenderQuality& quality)
    : m_quality(quality)
    , m_shadow("the shadows of a room", PlaceCode() + RoomShaders::ShadowVertex, RoomShaders::ShadowFragment)
    , m_spot("the spots under things", PlaceCode() + RoomShaders::SpotVertex, RoomShaders::SpotFragment)
    , m_smooth("the smoothing of a room", RoomShaders::SmoothVertex, RoomShaders::SmoothFragment)
    , m_partRoom(PartRoom())
    , m_partRows(m_partRoom * 3)
{
    if (!HasGraphicsCard()) {
        // The driver then takes some megabytes for every frame and gives them back. To keep them at hand saves a third
        // of the main thread's time.
        mallopt(M_TRIM_THRESHOLD, 128 << 20);
        mallopt(M_MMAP_THRESHOLD, 32 << 20);
    }
    // The vertex array remembers the index buffer and, for each attribute, the vertex buffer bound
    // at the time. Who binds m_layout later therefore has both, and who fills the index buffer
    // must bind it first.
    glBindVertexArray(m_layout);
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_triangles);
    const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    using V = Mesh::Vertex;
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(V), at(offsetof(V, position)));
    glVertexAttribPointer(1, 4, GL_SHORT, GL_TRUE, sizeof(V), at(offsetof(V, normal)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(V), at(offsetof(V, colour)));
    // Stays an integer, since CopyVertices packs two part numbers into its bits; as a float they
    // would be lost.
    glVertexAttribIPointer(3, 1, GL_UNSIGNED_INT, sizeof(V), at(offsetof(V, parts)));
    glVertexAttribPointer(4, 2, GL_UNSIGNED_SHORT, GL_TRUE, sizeof(V), at(offsetof(V, onPicture)));
    for (const GLuint slot : {0u, 1u, 2u, 3u, 4u})
        glEnableVertexAttribArray(slot);
}

// Takes up shapes that have appeared and lets go of those that are gone.
void RoomRenderer::FollowWorld()
{
    if (m_worldVersion == Shape::ActiveVersion())
        return;
    m_worldVersion = Shape::ActiveVersion();
    m_trianglesChanged = true;
    std::erase_if(m_entries, [](const Entry& entry) { return !entry.shape->IsActive(); });

    std::vector<const Shape*> known;
    for (const Entry& entry : m_entries)
        known.push_back(entry.shape.get());
    std::ranges::sort(known);
    for (Shape* const shape : Shape::Active())
        if (!std::ranges::binary_search(known, shape))
            m_entries.push_back({.shape = shape, .paint = shape->Get<PaintLayer>()});
}

// Keeps a view for each camera that draws.
void RoomRenderer::FollowCameras(const Camera& main, float scale)
{
    // The main camera comes first, and others rely on it: view 0 draws into m_picture and is bit 0
    // of seenBy.
    std::vector<const Camera*> cameras{&main};
    cameras.insert(cameras.end(), Camera::WithPictures().begin(), Camera::WithPictures().end());
    if (!std::ranges::equal(m_views, cameras, {}, &View::camera)) {
        m_views.clear();
        for (const Camera* const camera : cameras)
            m_views.push_back({.camera = camera});
        m_trianglesChanged = true;
    }
    const glm::vec2 fit = glm::vec2(Display::Get().size) / glm::vec2(Display::ReferenceSize);
    m_unit = std::min(fit.x, fit.y) * scale;
    for (Camera* const camera : Camera::WithPictures()) {
        const glm::ivec2 size = glm::max(glm::ivec2(camera->PictureSize() * m_unit + 0.5f), 1);
        if (!camera->Picture() || camera->Picture()->Size() != size)
            camera->SetPicture(
                std::make_shared<RenderTarget>(size, RenderTarget::Options{.depth = true, .samples = PictureSamples}));
    }
    for (View& view : m_views) {
        const RenderTarget& target = &view == &m_views.front() ? *m_picture : *view.camera->Picture();
        view.layers = view.camera->SeenLayers();
        // A target 960 pixels tall and a view 1.2 m high at one metre give 800 pixels for each
        // metre there; ChooseMesh divides by it.
        view.pixelsAtOneMetre = static_cast<float>(target.Size().y) / view.camera->HeightAtOneMetre();
        view.frame.toClip = view.camera->ToClipSpace();
        view.frame.eye = glm::vec4(view.camera->Owner()->WorldPosition(), 1);
        view.frame.haze = glm::vec4(view.camera->Focus(), view.camera->Haze(), 0, 0);
    }
}

// Gives a shape the detail that its size in the pictures asks for. It keeps a mesh that is nearly right, so that one at
// the border between two doesn't change all the time.
bool RoomRenderer::ChooseMesh(Entry& entry) const
{
    // If no view has the shape on a layer, this limit stands and it gets the coarsest mesh. So an
    // entry has a mesh after its first call, and Update and Repack count on that.
    float allowed = std::numeric_limits<float>::max();
    for (const View& view : m_views)
        if (view.HasOnLayer(entry)) {
            const glm::vec3 eye(view.frame.eye);
            // The nearest point of the box counts, so that a long thing is fine enough where it
            // passes the eye. Bounds are known only once there is a mesh.
            const glm::vec3 place = entry.mesh ? glm::clamp(eye, entry.bounds.min, entry.bounds.max)
                                               : entry.shape->Owner()->WorldPosition();
            // An error of one pixel, 2 m away with 800 pixels at one metre, is 2 / 800 = 0.0025 m.
            // The view that asks for the most decides.
            allowed = std::min(allowed,
                               m_quality.roundness * std::max(glm::distance(eye, place), 0.1f) / view.pixelsAtOneMetre);
        }
    // From metres to the shape's own units, in which the mesh is made: at twice the size, half the
    // error is allowed.
    allowed /= ScaleOf(*entry.shape->Owner());
    if (entry.mesh) {
        const float now = Tolerances[entry.level];
        const float next = Tolerances[std::min(entry.level + 1, Tolerances.size() - 1)];
        // At 0.0014 a mesh stays while allowed is between 0.00112 and 0.0035, though LevelFor
        // alone would change it at 0.0014 and 0.0028. The coarsest has no next one and stays
        // however large allowed gets.
        if (now < allowed * 1.25f && (next == now || next > allowed * 0.8f))
            return false;
    }
    const std::size_t level = LevelFor(allowed);
    if (entry.mesh && level == entry.level)
        return false;
    entry.level = level;
    entry.mesh = entry.shape->MeshFor(Tolerances[level]);
    return true;
}

// Brings places, colours and detail up to date, and finds out what is seen and how far away the last of it is.
float RoomRenderer::Update()
{
    bool isFull = false;
    float depth = 0;
    for (Entry& entry : m_entries) {
        const Shape& shape = *entry.shape;
        // Without a mesh the entry counts as new below: it gets vertices and parts at the end of
        // the buffers, and the old ones become gaps.
        if (entry.piecesVersion != shape.PiecesVersion()) {
            entry.piecesVersion = shape.PiecesVersion();
            entry.mesh = nullptr;
        }
        const bool isNew = !entry.mesh;
        const bool isOther = ChooseMesh(entry);
        if (isOther) {
            m_trianglesChanged = true;
            entry.caster = nullptr;
            entry.firstVertex = m_vertexEnd;
            m_vertexEnd += static_cast<std::uint32_t>(entry.mesh->vertices.size());
        }
        if (isNew) {
            entry.firstPart = m_partEnd;
            m_partEnd += entry.PartCount();
        }
        // Once set it stays for the rest of the loop; the entries still have to get their meshes
        // before Repack can count them.
        isFull |= isOther && (m_vertexEnd > m_vertexRoom || m_partEnd > m_partRoom);

        const MeshOutline* const outline = MeshOutline::Around(shape);
        const bool isOutlined = outline != entry.outline;
        m_trianglesChanged |= isOutlined;
        entry.outline = outline;

        if (const int version = shape.ColourVersion(); isOther || isOutlined || version != entry.colourVersion) {
            entry.colourVersion = version;
            const Material* const worn = shape.Worn();
            const bool isGlass = worn && worn->kind == Material::Kind::Glass;
            const bool isClear = shape.Tint().a * (worn ? worn->colour.a : 1) < 1;
            m_trianglesChanged |= entry.isClear != isClear || entry.isGlass != isGlass;
            entry.isClear = isClear;
            entry.isGlass = isGlass;
            if (!isFull)
                CopyVertices(entry, *entry.mesh, entry.firstVertex);
        }
        if (const std::uint32_t version = shape.PoseVersion(); isOther || version != entry.poseVersion) {
            entry.poseVersion = version;
            CopyParts(entry);
        }
    }
    if (isFull)
        Repack();
    for (Entry& entry : m_entries) { // now that all have their places
        // A part without a row in the uniform block can't be placed, so its shape is left out of
        // the views altogether.
        const bool hasParts = entry.firstPart + entry.PartCount() <= m_partRoom;
        std::uint32_t seenBy = 0;
        for (std::size_t i = 0; i < m_views.size(); ++i)
            if (hasParts && m_views[i].HasOnLayer(entry) && IsInside(entry.bounds, m_views[i].frame.toClip))
                seenBy |= 1u << i;
        m_trianglesChanged |= seenBy != entry.seenBy;
        entry.seenBy = seenBy;
        // In a perspective w is the distance along the view. It is taken at centres, so boxes may
        // go on somewhat behind the depth that is returned.
        if (seenBy & 1)
            depth = std::max(depth, (m_views.front().frame.toClip * glm::vec4(entry.bounds.Center(), 1)).w);
    }
    return depth;
}

// Finds out what the map of shadows sees, and gives it a mesh for that.
void RoomRenderer::FollowSun(const glm::mat4& toShadows)
{
    // This row of an orthographic matrix has the length 1 / half. With half 4 and 1024 pixels, a
    // pixel is 2 / 0.25 / 1024 = 0.0078 m.
    const float across = glm::length(glm::vec3(glm::transpose(toShadows)[0])); // halves of the map for each metre
    const float pixel = 2 / across / static_cast<float>(m_quality.shadows);
    const bool isOtherMap = std::abs(pixel - m_shadowPixel) > 0.1f * pixel; // not just moved, and rounded otherwise
    if (isOtherMap)
        m_shadowPixel = pixel;
    for (Entry& entry : m_entries) {
        // seenBy is no help here: what is outside the picture may cast a shadow into it.
        const bool isInSun = m_views.front().HasOnLayer(entry) && IsInside(entry.bounds, toShadows);
        m_trianglesChanged |= isInSun != entry.isInSun;
        entry.isInSun = isInSun;
        if (isOtherMap)
            entry.caster = nullptr;
        if (isInSun && !entry.caster)
            ChooseCaster(entry);
    }
    if (m_vertexEnd > m_vertexRoom)
        Repack();
}

void RoomRenderer::ChooseCaster(Entry& entry)
{
    m_trianglesChanged = true;
    entry.caster = entry.mesh;
    entry.firstCasterVertex = entry.firstVertex;
    const std::size_t level = LevelFor(m_shadowPixel / ScaleOf(*entry.shape->Owner()));
    // A coarser mesh is worth its extra vertices only if it really is coarser and the shape has
    // something that casts; otherwise the picture's own mesh does.
    if (level <= entry.level || entry.mesh->triangles[Mesh::Casting].empty())
        return;
    entry.caster = entry.shape->MeshFor(Tolerances[level]);
    entry.firstCasterVertex = m_vertexEnd;
    m_vertexEnd += static_cast<std::uint32_t>(entry.caster->vertices.size());
    // If there is no room, the end still moves on, which tells FollowSun to repack.
    if (m_vertexEnd <= m_vertexRoom)
        CopyVertices(entry, *entry.caster, entry.firstCasterVertex);
}

// Closes the gaps that shapes left in the buffers, and makes them larger if need be.
void RoomRenderer::Repack()
{
    m_vertexEnd = m_partEnd = 0;
    for (Entry& entry : m_entries) {
        entry.firstVertex = m_vertexEnd;
        entry.firstPart = m_partEnd;
        m_vertexEnd += static_cast<std::uint32_t>(entry.mesh->vertices.size());
        m_partEnd += entry.PartCount();
        entry.firstCasterVertex = entry.firstVertex;
        if (entry.caster && entry.caster != entry.mesh) {
            entry.firstCasterVertex = m_vertexEnd;
            m_vertexEnd += static_cast<std::uint32_t>(entry.caster->vertices.size());
        }
    }
    // Appending needs free room, or the next change would repack again: 300000 vertices in a room
    // for 524288 make it grow to 600000. New storage loses the old contents, so the copies below
    // can't be left out.
    if (m_vertexEnd > m_vertexRoom / 2) {
        m_vertexRoom = std::max(m_vertexEnd * 2, 1u << 19); // a flight through a class seldom fills it
        glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(m_vertexRoom * sizeof(Mesh::Vertex)), nullptr,
                     GL_DYNAMIC_DRAW);
    }
    if (m_partEnd > m_partRoom)
        Log::Error("there are more moving parts than the graphics card can place: " + std::to_string(m_partEnd));
    // Also needed if the buffer kept its size, as places have moved and the first part is baked
    // into the vertices.
    for (Entry& entry : m_entries) {
        CopyVertices(entry, *entry.mesh, entry.firstVertex);
        if (entry.firstCasterVertex != entry.firstVertex)
            CopyVertices(entry, *entry.caster, entry.firstCasterVertex);
        CopyParts(entry);
    }
    // The index list holds absolute vertex numbers, which are now others.
    m_trianglesChanged = true;
}

void RoomRenderer::CopyVertices(const Entry& entry, const Mesh& mesh, std::uint32_t first)
{
    std::array<glm::vec4, 256> colours; // as a vertex has them
    for (std::size_t i = 0; i < mesh.colours.size(); ++i) {
        const Colour colour = entry.shape->Resolve(mesh.colours[i]);
        colours[i] = Linear(colour);
    }
    m_vertexCopy = mesh.vertices;
    // Two part numbers of eleven bits each, raised at once. A shape that starts at part 5 adds 5 +
    // 5 * 2048 = 10245; a vertex with its own parts 2 and 3, which is 6146, becomes 16391, that is
    // parts 7 and 8.
    const std::uint32_t parts = entry.firstPart | entry.firstPart << 11;
    const Material* const worn = entry.shape->Worn();
    for (std::size_t i = 0; i < m_vertexCopy.size(); ++i) {
        Mesh::Vertex& vertex = m_vertexCopy[i];
        const Mesh::Paint& paint = mesh.paints[i];
        const glm::vec4 colour =
            glm::mix(colours[paint.colour], colours[paint.edgeColour], static_cast<float>(paint.edgeShare) / 255);
        // The square root gives dark shades more of the 255 steps: 0.04 is stored as 51 rather
        // than 10. The limit of 1 keeps bright colours from wrapping around.
        for (int k = 0; k < 3; ++k)
            vertex.colour[k] = static_cast<std::uint8_t>(std::sqrt(std::min(colour[k], 1.0f)) * 255 + 0.5f);
        vertex.colour[3] = static_cast<std::uint8_t>(static_cast<float>(vertex.colour[3]) * colour.a + 0.5f);
        vertex.parts += parts;
        if (worn)
            vertex.gloss = static_cast<std::int16_t>((worn->kind == Material::Kind::Lit ? worn->gloss : -1) * 32767);
        if (entry.outline)
            std::ranges::copy(mesh.Outward(entry.outline->RecalculatesNormals())[i], vertex.onPicture);
    }
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
    glBufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(first * sizeof(Mesh::Vertex)),
                    static_cast<GLsizeiptr>(m_vertexCopy.size() * sizeof(Mesh::Vertex)), m_vertexCopy.data());
}

void RoomRenderer::CopyParts(Entry& entry)
{
    entry.bounds = {};
    // A negative determinant means that the matrix mirrors, as with one axis scaled by -1. Part 0
    // speaks for the whole shape.
    const bool isMirrored = glm::determinant(glm::mat3(entry.shape->PartMatrix(0))) < 0;
    m_trianglesChanged |= isMirrored != entry.isMirrored;
    entry.isMirrored = isMirrored;
    for (std::uint32_t part = 0; part < entry.PartCount(); ++part) {
        const glm::mat4 matrix = entry.shape->PartMatrix(static_cast<int>(part));
        entry.bounds.Add(entry.mesh->bounds[part].Transformed(matrix));
        const std::size_t number = entry.firstPart + part;
        if (number < m_partRoom) {
            // Transposed, the last row is 0 0 0 1 for a matrix that only moves, turns and scales,
            // so three are enough. Part 7 gets rows 21 to 23.
            const glm::mat4 rows = glm::transpose(matrix);
            std::copy_n(&rows[0], 3, m_partRows.begin() + static_cast<std::ptrdiff_t>(number * 3));
        }
    }
}

// Paints what shapes have brought with them, and lets go of what hangs nowhere any more.
void RoomRenderer::PaintPictures(FlatPainter& painter)
{
    std::erase_if(m_painted, [&](const Painted& painted) {
        return std::ranges::none_of(m_entries, [&](const Entry& entry) {
            return std::ranges::any_of(entry.mesh->pictured,
                                       [&](const auto& pictured) { return painted.IsOn(entry, pictured.picture); });
        });
    });
    // If the artwork isn't there, a target of one pixel stands in, so that the entry has something
    // to bind like the others.
    for (const Entry& entry : m_entries)
        for (const auto& [picture, triangles] : entry.mesh->pictured)
            if (std::ranges::none_of(m_painted, [&](const Painted& painted) { return painted.IsOn(entry, picture); }))
                m_painted.push_back(
                    {picture, entry.paint, picture.Get() ? picture.Get()->Paint(painter) : RenderTarget({1, 1})});
}

void RoomRenderer::Paint(const Resource<Artwork>& picture, FlatPainter& painter)
{
    // Goes to the end because views match m_painted by index: further forward, it would shift the
    // ranges after it.
    if (picture.Get())
        m_painted.push_back({picture, nullptr, picture.Get()->Paint(painter)});
}

void RoomRenderer::CopyTriangles()
{
    m_triangleCopy.clear();
    const auto copy = [&](const Entry& entry, std::uint32_t first, const std::vector<std::uint32_t>& triangles) {
        // A mirrored matrix turns triangles inside out, and culling would take the wrong side.
        // Corners go in as 0, 2, 1 then, instead of 0, 1, 2.
        const std::uint32_t second = entry.isMirrored ? 2 : 1;
        for (std::size_t i = 0; i < triangles.size(); i += 3)
            for (const std::uint32_t corner : {0u, second, 3 - second})
                m_triangleCopy.push_back(first + triangles[i + corner]);
    };
    const auto add = [&](const Entry& entry, Mesh::Layer layer) {
        copy(entry, entry.firstVertex, entry.mesh->triangles[layer]);
    };
    const auto range = [&](auto&& entries, auto&& fill) {
        const std::size_t first = m_triangleCopy.size();
        std::ranges::for_each(entries, fill);
        return Range{first, m_triangleCopy.size() - first};
    };
    const auto addSolid = [&](const Entry& entry) {
        add(entry, Mesh::Casting);
        add(entry, Mesh::Shadowless);
    };
    for (std::size_t i = 0; i < m_views.size(); ++i) {
        View& view = m_views[i];
        const auto isSeen = [&](const Entry& entry) { return entry.seenBy >> i & 1; };
        // What is near comes first, and walls and floors last, so that little is lit in vain.
        std::ranges::sort(m_entries, {}, [&](const Entry& entry) {
            // The length to the farthest corner of the box. With the eye 1.5 m above the middle of
            // a floor of 8 by 8 m it is the root of 16 + 2.25 + 16, about 5.9, so a cup 2 m away
            // goes first.
            return glm::length(glm::abs(entry.bounds.Center() - glm::vec3(view.frame.eye))
                               + entry.bounds.Size() * 0.5f);
        });
        view.solid = range(m_entries, [&](const Entry& entry) {
            if (isSeen(entry) && !entry.isClear && !entry.isGlass)
                addSolid(entry);
        });
        view.painted.clear();
        // One range for each picture, even an empty one, to keep the indexes of both lists the
        // same.
        for (const Painted& painted : m_painted)
            view.painted.push_back(range(m_entries, [&](const Entry& entry) {
                if (isSeen(entry))
                    for (const auto& [picture, triangles] : entry.mesh->pictured)
                        if (painted.IsOn(entry, picture))
                            copy(entry, entry.firstVertex, triangles);
            }));
        // From far to near, or blending would put what is behind over what is in front.
        view.clear = range(std::views::reverse(m_entries), [&](const Entry& entry) {
            if (isSeen(entry) && entry.isClear && !entry.isGlass)
                addSolid(entry);
        });
        view.glass = range(std::views::reverse(m_entries), [&](const Entry& entry) {
            if (isSeen(entry) && entry.isGlass)
                addSolid(entry);
        });
        view.spots = range(m_entries, [&](const Entry& entry) {
            if (isSeen(entry))
                add(entry, Mesh::Spots);
        });
        view.outlined.clear();
        for (const MeshOutline* const outline : MeshOutline::Active())
            view.outlined.emplace_back(outline, range(m_entries, [&](const Entry& entry) {
                                           if (isSeen(entry) && entry.outline == outline)
                                               addSolid(entry);
                                       }));
    }
    m_casting = range(m_entries, [&](const Entry& entry) {
        if (entry.isInSun)
            copy(entry, entry.firstCasterVertex, entry.caster->triangles[Mesh::Casting]);
    });
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(m_triangleCopy.size() * sizeof(std::uint32_t)),
                 m_triangleCopy.data(), GL_DYNAMIC_DRAW);
    m_trianglesChanged = false;
}

// Needs m_layout bound and a program in use. OpenGL wants the start in bytes: index 300 is at
// 1200.
void RoomRenderer::DrawRange(const Range& range) const
{
    if (range.count > 0) // a shader that nothing needs is never made ready
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(range.count), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(range.first * sizeof(std::uint32_t)));
}

void RoomRenderer::Draw(const Camera& camera, FlatPainter& painter)
{
    // Sizes and samples are built into the targets and the softness into the light programs, so
    // they are made anew when next needed.
    if (RenderQuality::Chosen() && *RenderQuality::Chosen() != m_quality) {
        m_quality = *RenderQuality::Chosen();
        m_picture.reset();
        m_shadows.reset();
        m_light.reset();
        m_pictureLight.reset();
        m_paintLight.reset();
        m_glassLight.reset();
    }
    if (!m_shadows)
        m_shadows.emplace(glm::ivec2(m_quality.shadows), RenderTarget::Options{.format = GL_DEPTH_COMPONENT24});
    const glm::vec2 screen(Display::Get().size);
    m_viewport = camera.Viewport();
    const float scale = std::min(m_quality.scale, m_quality.tallest / screen.y);
    const glm::ivec2 size = glm::max(glm::ivec2(screen * glm::vec2(m_viewport.z, m_viewport.w) * scale + 0.5f), 1);
    if (!m_picture || m_picture->Size() != size)
        m_picture.emplace(size, RenderTarget::Options{.depth = true, .samples = m_quality.samples});

    const Sun* const sun = Sun::Active();
    const RoomLight light = sun ? sun->Light() : RoomLight();
    const glm::vec3 toSun = sun ? -sun->Owner()->Forward() : glm::normalize(glm::vec3(0.55f, 0.8f, 0.5f));
    const glm::vec3 middle = sun ? sun->Owner()->WorldPosition() : glm::vec3(0, 0.8f, 0);
    // The order matters: the cameras give layers and pixel sizes to Update, whose bounds and depth
    // make the shadow map, and only then can FollowSun choose casters.
    FollowWorld();
    FollowCameras(camera, scale);
    const float depth = Update();
    const glm::mat4 toShadows = ToShadows(camera, depth, toSun, middle, light.reach);
    FollowSun(toShadows);
    for (View& view : m_views) {
        view.frame.toSun = toShadows;
        view.frame.sun = glm::vec4(toSun, 0);
        view.frame.light = glm::vec4(light.sun, 0);
        view.frame.above = glm::vec4(light.above, 0);
        view.frame.below = glm::vec4(light.below, 0);
        view.frame.panes =
            glm::vec4(light.panes, light.windowWall, ShadowStep / static_cast<float>(m_quality.shadows), 0);
    }
    // Before CopyTriangles, which makes a range for each picture in m_painted. Painting may bind
    // other buffers and arrays, so m_layout is bound after it.
    if (m_trianglesChanged)
        PaintPictures(painter);
    glBindVertexArray(m_layout);
    if (m_trianglesChanged)
        CopyTriangles();
    glBindBuffer(GL_UNIFORM_BUFFER, m_parts);
    glBufferData(GL_UNIFORM_BUFFER, static_cast<GLsizeiptr>(m_partRows.size() * sizeof(glm::vec4)), m_partRows.data(),
                 GL_STREAM_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 1, m_parts);
    UseFrame(m_views.front().frame);

    const bool hasSoft = !SoftMass::Active().empty();
    if (hasSoft) {
        if (!m_soft)
            m_soft.emplace();
        m_soft->Gather(camera, size);
    }

    glDisable(GL_BLEND);
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_TRUE);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW); // in a left-handed world
    m_shadows->Begin();
    glClear(GL_DEPTH_BUFFER_BIT);
    if (hasSoft)
        m_soft->DrawShadows();
    glBindVertexArray(m_layout);
    m_shadow.Use();
    DrawRange(m_casting);

    for (const View& view : m_views | std::views::drop(1)) {
        UseFrame(view.frame);
        DrawView(view, *view.camera->Picture());
        view.camera->Picture()->End();
    }
    // The shadows were drawn with the main frame, and only another view can have replaced it
    // since.
    if (m_views.size() > 1)
        UseFrame(m_views.front().frame);
    DrawView(m_views.front(), *m_picture);

    // Back to what OpenGL begins with; the depth test stays on until Show.
    glDisable(GL_CULL_FACE);
    glFrontFace(GL_CCW);
}

// What it lights is said by the definitions.
void RoomRenderer::UseLight(std::unique_ptr<Program>& program, const char* definitions) const
{
    // The definitions count only when the program is made, so each pointer must always come with
    // the same ones.
    if (!program) {
        const std::string head = definitions + "#define SOFTNESS "s + std::to_string(m_quality.softness) + "\n";
        program =
            std::make_unique<Program>("the light of a room", head + PlaceCode() + RoomShaders::LightVertex,
                                      head + RoomShaders::Frame + RoomShaders::Light + RoomShaders::LightFragment);
    }
    program->Use();
}

void RoomRenderer::UseFrame(const Frame& frame) const
{
    glBindBuffer(GL_UNIFORM_BUFFER, m_frame);
    glBufferData(GL_UNIFORM_BUFFER, sizeof frame, &frame, GL_STREAM_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, m_frame);
}

void RoomRenderer::DrawView(const View& view, const RenderTarget& target)
{
    const Colour& background = view.camera->Background();
    target.Begin();
    glClearColor(background.r, background.g, background.b, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    // Unit 0 is the shadow map, 1 a painted picture and 2 its paint.
    m_shadows->Result().Bind(0);
    const auto drawSoft = [&](bool isAfterRoom) {
        // Only the main view, whose camera and size Gather was given. Draw has made m_soft by now
        // if there is any mass.
        if (&view == &m_views.front() && !SoftMass::Active().empty())
            m_soft->Draw(isAfterRoom);
        glBindVertexArray(m_layout);
    };
    drawSoft(false);
    UseLight(m_light, "");
    DrawRange(view.solid);
    for (std::size_t i = 0; i < view.painted.size(); ++i) { // what was read ahead since is on nothing yet
        const Painted& painted = m_painted[i];
        if (painted.paint)
            UseLight(m_paintLight, "#define PICTURE\n#define PAINT\n");
        else
            UseLight(m_pictureLight, "#define PICTURE\n");
        if (painted.paint)
            painted.paint->Update().Bind(2);
        painted.target.Result().Bind(1);
        DrawRange(view.painted[i]);
    }
    drawSoft(true);
    UseLight(m_light, "");
    glEnable(GL_BLEND);
    glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    DrawRange(view.clear);
    glDepthMask(GL_FALSE); // spots lie in one plane, and where two meet both are seen; one sees through glass anyway
    if (view.glass.count > 0) {
        UseLight(m_glassLight, "#define GLASS\n");
        DrawRange(view.glass);
    }
    m_spot.Use();
    DrawRange(view.spots);
    if (!view.outlined.empty())
        DrawOutlines(view, target);
    // Must be back on before the next view, or its glClear would leave the old depth in place.
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
}

// First the stencil is told where the thing itself is, then its shapes are drawn around that, larger than they are.
void RoomRenderer::DrawOutlines(const View& view, const RenderTarget& target)
{
    struct Tests {
        GLenum mask, line;
    };
    // Indexed by the value of the mode, so the rows have to keep the order of that enum.
    constexpr Tests ByMode[] = {{GL_ALWAYS, GL_ALWAYS},
                                {GL_ALWAYS, GL_LEQUAL},
                                {GL_ALWAYS, GL_GREATER},
                                {GL_LEQUAL, GL_ALWAYS},
                                {GL_LEQUAL, GL_GREATER}};
    if (!m_outline)
        m_outline = std::make_unique<Program>("the line around a thing", PlaceCode() + RoomShaders::OutlineVertex,
                                              RoomShaders::OutlineFragment);
    const GLint width = m_outline->Find("width"), colour = m_outline->Find("colour");
    m_outline->Use();
    glEnable(GL_STENCIL_TEST);
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    glEnable(GL_POLYGON_OFFSET_FILL); // or the thing would hide half of itself
    glPolygonOffset(-1, -1);
    for (const auto& [outline, range] : view.outlined) {
        const auto& [mask, line] = ByMode[static_cast<int>(outline->OutlineMode())];
        // Cleared for each outline, or the mark of one would cut into the next.
        glClear(GL_STENCIL_BUFFER_BIT);
        glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
        glStencilFunc(GL_ALWAYS, 1, 1);
        glDepthFunc(mask);
        m_outline->Set(width, glm::vec2(0));
        DrawRange(range);

        glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
        glStencilFunc(GL_NOTEQUAL, 1, 1); // also where it has been drawn
        glDepthFunc(line);
        // At width 0 the second pass covers the thing itself and colours only what the first left
        // unmarked: with GL_LEQUAL and GL_GREATER, the part behind other things.
        const bool hasLine = outline->OutlineMode() != MeshOutline::Mode::SilhouetteOnly;
        // Clip space is 2 wide: a width of 3 at 2 pixels a unit on a target 600 pixels wide is
        // 0.02, which is 6 pixels.
        m_outline->Set(width, 2 * m_unit * (hasLine ? outline->OutlineWidth() : 0) / glm::vec2(target.Size()));
        m_outline->Set(colour, outline->OutlineColor().Vector());
        DrawRange(range);
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
    glDisable(GL_STENCIL_TEST);
    glDepthFunc(GL_LESS);
}

std::size_t RoomRenderer::TriangleCount() const
{
    // Pictured triangles, outlines and shadow casters are not in the sum; a thing that two views
    // see counts twice.
    std::size_t corners = 0;
    for (const View& view : m_views)
        corners += view.solid.count + view.clear.count + view.glass.count + view.spots.count;
    return corners / 3;
}

void RoomRenderer::Show(GLuint framebuffer)
{
    glDisable(GL_DEPTH_TEST);
    // Resolves the samples first, so Draw must have run: it makes m_picture.
    m_picture->End();
    const glm::vec2 screen(Display::Get().size);
    const glm::ivec2 from(screen * glm::vec2(m_viewport)),
        to(screen * (glm::vec2(m_viewport) + glm::vec2(m_viewport.z, m_viewport.w)));
    if (m_quality.samples > 1) {
        m_picture->CopyTo(framebuffer, from, to);
        return;
    }
    // Any other size takes this way. Draw rounds but the corners are cut off: half of a screen
    // 1001 pixels wide is drawn 501 wide and shown 500 wide, even at a scale of 1.
    const bool isSmaller = m_picture->Size() != to - from; // to smooth it first is less work, and looks better
    if (isSmaller) {
        if (!m_smoothed || m_smoothed->Size() != m_picture->Size())
            m_smoothed.emplace(m_picture->Size());
        m_smoothed->Begin();
    } else {
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
        glViewport(from.x, from.y, to.x - from.x, to.y - from.y);
    }
    glDisable(GL_BLEND);
    m_smooth.Use();
    m_picture->Result().Bind(0);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    if (isSmaller)
        m_smoothed->CopyTo(framebuffer, from, to);
}
