#include "minigames/blackboard/GPUDrawer.h"

#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "minigames/blackboard/CleanBlackboardEvents.h"
#include "settings/PlayableSettings.h"
#include "toolkit/touch/RoomTouch.h"

namespace {

constexpr float MostCloseness = 0.99f; // that can be asked for: no wiped board is more than clean
const Colour Nothing(1, 1, 1, 0);

} // namespace

void GPUDrawer::OnCreated()
{
    m_mask = Get<PaintLayer>();
    SetColour(m_color);
}

void GPUDrawer::SetColour(const Colour& colour)
{
    m_color = colour;
    m_mask->Fill(Nothing);
    m_mask->Trace(colour);
    m_blackImage = m_mask->Pixels();
    m_mask->Fill(Nothing);
}

void GPUDrawer::OnFrame()
{
    if (!m_canStartCleaning)
        return;
    if (RoomTouch::HasBegun())
        m_undoTexture = m_mask->Pixels();
    if (!RoomTouch::IsHeld())
        m_uvs.clear();
    if (!m_uvs.empty())
        Paint();
}

void GPUDrawer::Paint()
{
    for (std::size_t i = 1; i < m_uvs.size(); ++i)
        m_mask->Stroke(m_uvs[i - 1], m_uvs[i], m_radius, m_color);

    m_comparer.SetUp(m_mask->Pixels(), m_blackImage);
    m_comparer.Compute(1);
    const float wanted = GameManager::Instance()->GameSetting().MiniGameSettings.cleanBlackboardClearThreshold;
    if (m_comparer.GetCloseness() <= NearestPlayable("cleanBlackboardClearThreshold", wanted, 0.0f, MostCloseness))
        return;
    StopCleaning();
    GameplayEvents::CleanBlackboardComplete.Raise();
}

void GPUDrawer::StopCleaning()
{
    m_canStartCleaning = false;
    m_uvs.clear();
}
