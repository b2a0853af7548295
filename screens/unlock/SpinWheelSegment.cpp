/*
 * Dresses one field for a class and keeps its type, by which SpinWheel finds it again.
 */
#include "screens/unlock/SpinWheelSegment.h"

#include "game/day/MiniGameManager.h"

void SpinWheelSegment::SetData(const MiniGameData::MiniGame& data)
{
    m_type = data.type;
    m_icon->SetPicture(data.sprite.Path());
    m_segment->SetTint(data.segmentColour);
    m_title->SetText(MiniGameManager::GetMiniGameName(m_type));
}
