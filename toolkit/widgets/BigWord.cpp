/*
 * Hands over from one word to the next through s_last: the old one fades for 0.1 seconds, while
 * the new one waits as long and then comes in within 0.05.
 */
#include "toolkit/widgets/BigWord.h"

#include <utility>

void BigWord::OnEnabled()
{
    CanvasGroup* const group = Get<CanvasGroup>();
    // An earlier GiveWay may have left it at 0.
    group->SetAlpha(1);
    const Ref<BigWord> before = std::exchange(s_last, this);
    if (!before || before == this || !before->Owner()->IsActive())
        return;
    before->GiveWay();
    group->SetAlpha(0);
    m_fade = Tween::Alpha(group, 1, 0.05f).After(LeaveSeconds);
}

void BigWord::GiveWay()
{
    m_fade.Kill();
    m_fade = Tween::Alpha(Get<CanvasGroup>(), 0, LeaveSeconds);
}
