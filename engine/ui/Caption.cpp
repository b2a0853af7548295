#include "engine/ui/Caption.h"

void Caption::OnLateFrame()
{
    if (!m_icon->Owner()->IsActiveSelf() || !m_label->Owner()->IsActiveSelf())
        return;
    Rect& words = *Rect::Of(m_label->Owner());
    const float icon = m_icon->Size().x + m_gap;
    const float room = Rect::Of(Owner())->Size().x - 2 * m_margin - icon;
    if (room != words.Size().x)
        words.SetWidth(room);
    const auto place = [](Rect& part, float x) {
        if (x != part.Position().x)
            part.SetPosition({x, part.Position().y});
    };
    place(*m_icon, -(m_label->Layout().Size().x + m_gap) / 2);
    place(words, icon / 2);
}
