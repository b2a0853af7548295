#pragma once

#include "engine/drawing/Bounds.h"
#include "engine/drawing/Coat.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/Palette.h"

#include <span>
#include <vector>

// Something solid to see: soft pieces that move with the object, and bend with others where they name bones. A desk is
// one shape; a figure is one for each part that moves by itself.
//
// The pose that the object and its bones have when they are created is the one that the pieces describe.
class Shape : public Component {
public:
    static std::span<Shape* const> Active() { return s_active; }
    // Grows whenever a shape appears or disappears.
    static int ActiveVersion() { return s_activeVersion; }

    // What it is made of, in the pose that its bones had in the beginning.
    const std::vector<ShapePiece>& Pieces() const { return m_pieces; }
    void SetPieces(std::vector<ShapePiece> pieces);
    const std::vector<Ref<SceneObject>>& Bones() const { return m_bones; }
    // Their poses at this moment are those that the pieces describe.
    void SetBones(std::vector<Ref<SceneObject>> bones);

    // All colours are multiplied with it. What is not opaque lets others through.
    const Colour& Tint() const { return m_tint; }
    void SetTint(const Colour& tint);
    // Mixes a colour into all of the shape's, to make it stand out or fade away.
    void SetHighlight(const Colour& colour, float share);

    // In the world, or along the axes of something else, to whose space the matrix leads from the world.
    Bounds WorldBounds(const glm::mat4& fromWorld = glm::mat4(1)) const;

    // The rest is for whoever draws.

    std::shared_ptr<const Mesh> MeshFor(float tolerance) const { return Mesh::Of(m_pieces, tolerance); }
    // Grows when the pieces are replaced.
    int PiecesVersion() const { return m_piecesVersion; }
    int PartCount() const { return 1 + static_cast<int>(m_bones.size()); }
    // From the coordinates of the mesh to the world: part 0 is the object, the bones follow.
    glm::mat4 PartMatrix(int part) const;
    // Differs whenever a part has moved.
    std::uint32_t PoseVersion() const;

    // Grows with every change of a colour.
    int ColourVersion() const
    {
        return m_colourVersion + (m_palette ? m_palette->Version() : 0) + (m_coat ? m_coat->Version() : 0);
    }
    // What covers it, or null.
    const Material* Worn() const { return m_coat && m_coat->IsActive() ? &m_coat->GetMaterial() : nullptr; }
    // What the tint leaves of a colour of the mesh.
    Colour Resolve(const ColourMix& mix) const;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldsChanged() override { ++m_colourVersion; }

private:
    void CheckPieces();

    static inline std::vector<Shape*> s_active;
    static inline int s_activeVersion = 0;

    std::vector<ShapePiece> m_pieces;
    std::vector<Ref<SceneObject>> m_bones;
    Colour m_tint;
    Colour m_highlight;
    float m_highlightShare = 0;

    std::vector<glm::mat4> m_toBone; // from the coordinates of the mesh
    Ref<Palette> m_palette;
    Ref<Coat> m_coat;
    int m_colourVersion = 0;
    int m_piecesVersion = 0;

    BOOST_DESCRIBE_CLASS(Shape, (Component), (), (), (m_pieces, m_bones, m_tint, m_highlight, m_highlightShare))
};
