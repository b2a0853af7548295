/*
 * Each step, every enabled caption gives its words the room the icon leaves, measures the text and
 * centres the pair; without the icon the words get their own place back.
 */
#include "engine/ui/Caption.h"

#include "engine/scene/Guard.h"

void Caption::StepAll()
{
    for (std::size_t i = 0; i < s_active.size(); ++i)
        Guard(*s_active[i], [&caption = *s_active[i]] { caption.Arrange(); });
}

void Caption::Arrange()
{
    Rect& words = *Rect::Of(m_label->Owner());
    const auto place = [](Rect& part, float x) {
        if (x != part.Position().x)
            part.SetPosition({x, part.Position().y});
    };
    if (!m_icon->Owner()->IsActiveSelf() || !m_label->Owner()->IsActiveSelf()) {
        if (m_alone) {
            words.SetWidth(m_alone->width);
            place(words, m_alone->x);
            m_alone.reset();
        }
        return;
    }
    if (!m_alone)
        m_alone = {words.Position().x, words.Size().x};
    const float icon = m_icon->Size().x + m_gap;
    const float room = Rect::Of(Owner())->Size().x - 2 * m_margin - icon;
    if (room != words.Size().x)
        words.SetWidth(room);
    // An icon 40 wide, a gap of 12 and text 100 wide put the icon at -56 and the words at 26, so
    // the pair reaches from -76 to 76.
    place(*m_icon, -(m_label->Layout().Size().x + m_gap) / 2);
    place(words, icon / 2);
}
