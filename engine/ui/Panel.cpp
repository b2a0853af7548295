#include "engine/ui/Panel.h"

void Panel::SetState(float depth, float)
{
    Rect::Need(*Owner()).SetContentOffset({0, -depth * (m_lip - 2)});
}
