/*
 * Keeps the pieces, bones and colours of something solid, and works out from them where its parts
 * are and what colour they show. Setters raise a version for what they change, which tells whoever
 * draws what is out of date. The palette and coat are looked up when the shape is enabled, and the
 * rest pose is taken in OnCreated(), which has to come before PartMatrix() is asked for a bone.
 */
#include "engine/drawing/Shape.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

void Shape::SetPieces(std::vector<ShapePiece> pieces)
{
    m_pieces = std::move(pieces);
    ++m_piecesVersion;
    // New bones have to be set before pieces that name them, or those pieces lose their lists
    // here.
    CheckPieces();
}

void Shape::SetBones(std::vector<Ref<SceneObject>> bones)
{
    m_bones = std::move(bones);
    ++m_piecesVersion;
    OnCreated();
}

void Shape::SetTint(const Colour& tint)
{
    // An equal tint leaves the version alone, so it may be set in every frame.
    if (tint == m_tint)
        return;
    m_tint = tint;
    ++m_colourVersion;
}

void Shape::SetHighlight(const Colour& colour, float share)
{
    if (colour == m_highlight && share == m_highlightShare)
        return;
    m_highlight = colour;
    m_highlightShare = share;
    ++m_colourVersion;
}

Bounds Shape::WorldBounds(const glm::mat4& fromWorld) const
{
    const auto mesh = MeshFor(Mesh::Coarse); // its corners lie on the true surface all the same
    Bounds bounds;
    // The mesh may know fewer parts than the shape has, so the smaller number counts.
    for (int part = 0; part < std::min(PartCount(), static_cast<int>(mesh->bounds.size())); ++part)
        bounds.Add(mesh->bounds[static_cast<std::size_t>(part)].Transformed(fromWorld * PartMatrix(part)));
    return bounds;
}

glm::mat4 Shape::PartMatrix(int part) const
{
    if (part == 0)
        return Owner()->WorldMatrix();
    const auto bone = static_cast<std::size_t>(part - 1);
    // In the rest pose the two matrices cancel out to the object's own, which is also what stands
    // in for an empty bone.
    return m_bones[bone] ? m_bones[bone]->WorldMatrix() * m_toBone[bone] : Owner()->WorldMatrix();
}

std::uint32_t Shape::PoseVersion() const
{
    std::uint32_t version = Owner()->PoseVersion();
    for (const auto& bone : m_bones)
        if (bone)
            version += bone->PoseVersion();
    return version;
}

Colour Shape::Resolve(const ColourMix& mix) const
{
    const auto find = [&](const ColourMix::Part& part) {
        if (part.name.empty())
            return part.colour;
        if (const Colour* const found = m_palette ? m_palette->Find(part.name) : nullptr)
            return *found;
        Log::Error("\"" + Owner()->Path() + "\" has no colour \"" + part.name + "\" in its palette");
        return Colour(0xFF00FF);
    };
    const Material* const worn = Worn();
    // The other colour is looked up only if it has a share, so an unused name logs no error. A
    // worn material replaces the mix, and of the tint only the alpha stays.
    const Colour own =
        worn ? worn->colour : find(mix.base).Mixed(mix.share > 0 ? find(mix.other) : Colour(), mix.share);
    const Colour tinted = own.Tinted(worn ? Colour().Faded(m_tint.a) : m_tint);
    // Takes the alpha from the tinted colour, so a highlight never changes how opaque the shape
    // is.
    return tinted.Mixed(Colour(m_highlight.r, m_highlight.g, m_highlight.b, tinted.a), m_highlightShare);
}

void Shape::OnCreated()
{
    const glm::mat4 toWorld = Owner()->WorldMatrix();
    m_toBone.clear();
    for (const auto& bone : m_bones)
        m_toBone.push_back(bone ? glm::inverse(bone->WorldMatrix()) * toWorld : glm::mat4(1));
    CheckPieces();
}

void Shape::CheckPieces()
{
    // With two bones the numbers 0 to 2 are valid; a single 3 empties the whole list.
    for (ShapePiece& piece : m_pieces)
        for (std::vector<int>* const bones : {&piece.bones, &piece.mirroredBones})
            if (std::ranges::any_of(*bones, [&](int bone) { return bone < 0 || bone >= PartCount(); })) {
                Log::Error("a piece of \"" + Owner()->Path() + "\" follows a bone that the shape doesn't have");
                bones->clear();
            }
}

void Shape::OnEnabled()
{
    m_palette = Owner()->GetInParents<Palette>();
    m_coat = Owner()->GetInParents<Coat>();
    s_active.push_back(this);
    ++s_activeVersion;
}

void Shape::OnDisabled()
{
    std::erase(s_active, this);
    ++s_activeVersion;
}
