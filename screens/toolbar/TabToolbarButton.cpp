/*
 * Turns a click on a tab into the toolbar's callback or, while it is locked, into an event and a
 * pop-up. Config has to hand over index and callback before the first click.
 */
#include "screens/toolbar/TabToolbarButton.h"

#include "game/day/GameLevelManager.h"
#include "screens/toolbar/TabToolbarEvents.h"

#include <utility>

void TabToolbarButton::OnCreated()
{
    m_animatorHelper = Owner()->GetInChildren<AnimatorHelper>(true);
    // Kept before ShowIcon can put the lock's picture in its place.
    m_originalSprite = m_icon->Picture();
    m_button->OnClicked += {this, &TabToolbarButton::OnButtonClicked};
}

void TabToolbarButton::Config(int tabIndex, Callback<int> callback)
{
    m_tabIndex = tabIndex;
    m_onButtonPressed = std::move(callback);
}

void TabToolbarButton::OnButtonClicked()
{
    if (m_isLocked) {
        TabToolbarEvents::LockedTabClicked.Raise(m_tabIndex);
        ShowLock();
    } else {
        m_onButtonPressed(m_tabIndex);
    }
}

void TabToolbarButton::ShowLock()
{
    if (m_lockPopUp)
        m_lockPopUp->SetActive(true);
}

void TabToolbarButton::Highlight(bool highlighted)
{
    // Plays a clip only on a change, since ChangeTab calls this for every tab each time.
    if (std::exchange(m_isHighlighted, highlighted) != highlighted && m_animatorHelper)
        m_animatorHelper->Play(highlighted ? "Selected" : "DeSelected");
}

void TabToolbarButton::SetLockStatus(bool locked)
{
    if (std::exchange(m_isLocked, locked) == locked)
        return;
    ShowIcon();
    (locked ? TabToolbarEvents::TabLocked : TabToolbarEvents::TabUnlocked).Raise(m_tabIndex);
}

void TabToolbarButton::ShowIcon()
{
    m_icon->SetPicture(m_isLocked ? m_lockedSprite.Path() : m_originalSprite);
}

bool LockTabUntilDay::MustBeLocked() const
{
    // With m_unlockLevel 5, level number 3 is locked (4 < 5) and 4 is open.
    return GameLevelManager::Instance()->GetLevelNumber() + 1 < m_unlockLevel;
}
