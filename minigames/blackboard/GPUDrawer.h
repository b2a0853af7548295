#pragma once

#include "engine/drawing/PaintLayer.h"
#include "minigames/blackboard/CompareImagesComputeShader.h"

// Paints the track of the eraser over the chalk of a board, and raises CleanBlackboardComplete once hardly any of it is
// left. Only chalk counts: what looks clean is clean, however little of the board was wiped. It stands beside the
// PaintLayer that covers the drawing, and the CompareImagesComputeShader that looks at it.
class GPUDrawer : public Component {
public:
    void StartCleaning() { m_canStartCleaning = true; }
    void StopCleaning();

    // Of the brush. A new colour begins with a board that nobody has wiped. Transparent, the brush takes away what it
    // has painted, whatever its colour, and the chalk is seen again.
    void SetColour(const Colour& colour, bool forceTransparent = false);
    // Where the brush goes in each frame from now on, until the finger lifts: shares of the board.
    void SetPos(std::vector<glm::vec2> points) { m_uvs = std::move(points); }
    void WipeAll() { m_mask->Fill(m_color); }

    bool IsPositionInRect() const; // the finger is on the board
    // The mask as it was when the finger last came down there.
    const Picture& UndoTexture() const { return m_undoTexture; }

    void OnCreated() override;
    void OnFrame() override;

private:
    void Paint();

    float m_radius = 0.1f; // of the brush, as a share of the board's width
    Colour m_color; // of the board where it is still wet

    Ref<PaintLayer> m_mask;
    Ref<CompareImagesComputeShader> m_comparer;
    Picture m_blackImage; // the mask once all chalk is covered
    Picture m_undoTexture;
    std::vector<glm::vec2> m_uvs;
    bool m_canStartCleaning = false;
    bool m_isEraser = false;

    BOOST_DESCRIBE_CLASS(GPUDrawer, (Component), (), (), (m_radius, m_color))
};
