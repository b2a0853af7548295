/*
 * Draws strokes into a mask while the finger is held, and compares the mask after each painting
 * with a picture of the finished one. SetColour makes that picture, SetPos supplies the points,
 * and OnFrame paints them once StartCleaning was called. Reaching the wanted closeness stops the
 * painting and raises the event.
 */
#include "minigames/blackboard/GPUDrawer.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Shape.h"
#include "engine/input/Input.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "minigames/blackboard/CleanBlackboardEvents.h"
#include "settings/PlayableSettings.h"
#include "toolkit/touch/RoomTouch.h"

#include <glm/common.hpp>

namespace {

constexpr float MostCloseness = 0.99f; // that can be asked for: no wiped board is more than clean
const Colour Nothing(1, 1, 1, 0);

} // namespace

void GPUDrawer::OnCreated()
{
    m_mask = Get<PaintLayer>();
    m_comparer = Get<CompareImagesComputeShader>();
    SetColour(m_color);
}

void GPUDrawer::SetColour(const Colour& colour, bool forceTransparent)
{
    m_isEraser = forceTransparent;
    // The first call from OnCreated passes m_color itself, and gets through only because
    // m_blackImage is still empty.
    if (m_isEraser || (colour == m_color && !m_blackImage.IsEmpty()))
        return;
    m_color = colour;
    m_mask->Fill(Nothing);
    m_mask->Trace(colour);
    m_blackImage = m_mask->Pixels();
    m_mask->Fill(Nothing);
}

bool GPUDrawer::IsPositionInRect() const
{
    const Bounds board = Get<Shape>()->WorldBounds();
    const glm::vec2 one(Camera::Main()->WorldToScreen(board.min)), other(Camera::Main()->WorldToScreen(board.max));
    const glm::vec2 finger = Input::PointerPosition();
    // Clamping leaves a point as it is only inside the rectangle. The corners are sorted first, as
    // they may change sides on the screen.
    return finger == glm::clamp(finger, glm::min(one, other), glm::max(one, other));
}

void GPUDrawer::OnFrame()
{
    if (!m_canStartCleaning)
        return;
    if (RoomTouch::HasBegun() && IsPositionInRect())
        m_undoTexture = m_mask->Pixels();
    // Cleared before the check below, so a lifted finger paints nothing more.
    if (!RoomTouch::IsHeld())
        m_uvs.clear();
    if (!m_uvs.empty())
        Paint();
}

void GPUDrawer::Paint()
{
    for (std::size_t i = 1; i < m_uvs.size(); ++i)
        m_mask->Stroke(m_uvs[i - 1], m_uvs[i], m_radius, m_isEraser ? Nothing : m_color);

    m_comparer->SetUp(m_mask->Pixels(), m_blackImage);
    m_comparer->Compute(1);
    const float wanted = GameManager::Instance()->GameSetting().MiniGameSettings.cleanBlackboardClearThreshold;
    if (m_comparer->GetCloseness() <= NearestPlayable("cleanBlackboardClearThreshold", wanted, 0.0f, MostCloseness))
        return;
    // Stopped before the event is raised, so the next frame can't paint and raise it again.
    StopCleaning();
    GameplayEvents::CleanBlackboardComplete.Raise();
}

void GPUDrawer::StopCleaning()
{
    m_canStartCleaning = false;
    m_uvs.clear();
}
