/*
 * Shows a hint when a locked tab is clicked: it moves from m_startPos to m_finalPos, waits, then
 * fades out or just vanishes, depending on m_doFade and on whether there is a canvas group.
 */
#include "screens/toolbar/LockedPopUp.h"

#include "screens/toolbar/TabToolbarEvents.h"

void LockedPopUp::OnCreated()
{
    if (!m_tab)
        m_tab = Owner()->GetInParents<TabToolbarButton>();
}

void LockedPopUp::OnEnabled()
{
    TabToolbarEvents::LockedTabClicked += {this, &LockedPopUp::Show};
    // However it was left, the hint starts out hidden.
    Hide();
}

void LockedPopUp::OnDisabled()
{
    TabToolbarEvents::LockedTabClicked -= {this, &LockedPopUp::Show};
}

void LockedPopUp::Show(int tab)
{
    // A click while the hint is up doesn't restart it. Without a tab it answers to a click on any
    // locked one.
    if (m_transform->Owner()->IsActiveSelf() || (m_tab && m_tab->TabIndex() != tab))
        return;
    m_transform->SetPosition(m_startPos);
    m_transform->Owner()->SetActive(true);
    if (m_doFade && m_canvasGroup) {
        m_canvasGroup->SetAlpha(0);
        Tween::Alpha(m_canvasGroup.Get(), 1, m_fadeInTime);
    }
    Tween::Custom(m_transform.Get(), m_animationTime,
                  [this](float share) { m_transform->SetPosition(glm::mix(m_startPos, m_finalPos, share)); })
        .Ease(m_ease)
        .Then(Tween::Delay(m_transform.Get(), m_delayAfterAnimation).Then({this, &LockedPopUp::FadeAway}));
}

void LockedPopUp::FadeAway()
{
    if (m_doFade && m_canvasGroup)
        Tween::Alpha(m_canvasGroup.Get(), 0, m_fadeOutTime).Then({this, &LockedPopUp::Hide});
    else
        Hide();
}
