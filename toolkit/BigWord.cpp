/*
 * Keeps one big word on stage: enabling one shows it fully and fades out the one enabled before.
 */
#include "toolkit/BigWord.h"

#include <utility>

void BigWord::OnEnabled()
{
    Get<CanvasGroup>()->SetAlpha(1);
    if (const Ref<BigWord> before = std::exchange(s_last, this); before && before != this)
        before->GiveWay();
}

void BigWord::GiveWay()
{
    m_fade = Tween::Alpha(Get<CanvasGroup>(), 0, 0.1f);
}
