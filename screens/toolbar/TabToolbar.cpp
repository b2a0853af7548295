/*
 * Numbers the tab buttons and turns presses and swipes into one chosen tab. Both end in TakePress,
 * which stores the index in GameManager and goes on to ChangeTab; that marks the buttons and
 * raises TabChange for the listeners. Begin starts from the stored index once the frame has ended.
 */
#include "screens/toolbar/TabToolbar.h"

#include "game/startup/GameManager.h"
#include "screens/toolbar/SelectionRect.h"
#include "screens/toolbar/TabToolbarEvents.h"

#include <utility>

void TabToolbar::OnCreated()
{
    if (m_tabButtons.empty())
        Owner()->ForEachInChildren<TabToolbarButton>(true, [this](auto& tab) { m_tabButtons.emplace_back(&tab); });
    for (int i = 0; i < GetTabsCount(); ++i)
        GetTab(i)->Config(i, {this, &TabToolbar::TakePress});
}

void TabToolbar::OnEnabled()
{
    TabToolbarEvents::Swiped += {this, &TabToolbar::TakeSwipe};
}

void TabToolbar::OnDisabled()
{
    TabToolbarEvents::Swiped -= {this, &TabToolbar::TakeSwipe};
}

Routine TabToolbar::Begin()
{
    co_await EndOfFrame();
    Rect& bar = *Rect::Of(Owner());
    // A bar 1000 wide with 5 tabs has slots of 200.
    const float slot = bar.Size().x / static_cast<float>(GetTabsCount());
    Owner()->ForEachInChildren<SelectionRect>(true, [&](auto& selection) { selection.Config(bar, slot, slot); });
    // Tells listeners such as the swipe detector which value the toolbar starts with.
    TabToolbarEvents::TabChangingEnabledChanged.Raise(m_tabChangingEnabled);
    m_defaultSelected = GameManager::Instance()->ToolBarHandler;
    ChangeTab(m_defaultSelected);
    GetTab(m_defaultSelected)->PressButton();
}

void TabToolbar::ChangeTab(int index, bool forced, bool immediately)
{
    if (!forced && !m_tabChangingEnabled) {
        TabToolbarEvents::SwipeCancelled.Raise();
        return;
    }
    const TabToolbarButton* const tab = GetTab(index);
    // A missing or locked tab changes nothing and, unlike the refusal above, raises no
    // SwipeCancelled.
    if (!tab || tab->IsLocked())
        return;
    m_lastSelectedTabIndex = std::exchange(m_selectedTabIndex, index);
    for (int i = 0; i < GetTabsCount(); ++i)
        if (GetTab(i))
            GetTab(i)->Highlight(i == index);
    TabToolbarEvents::TabChange.Raise(index, immediately);
}

void TabToolbar::SetTabChangingEnabled(bool value)
{
    m_tabChangingEnabled = value;
    TabToolbarEvents::TabChangingEnabledChanged.Raise(value);
}

TabToolbarButton* TabToolbar::GetTab(int index) const
{
    return index >= 0 && index < GetTabsCount() ? m_tabButtons[static_cast<std::size_t>(index)].Get() : nullptr;
}

bool TabToolbar::IsAvailable(const TabToolbarButton* tab)
{
    return tab && !tab->IsLocked() && tab->Owner()->IsActive();
}

void TabToolbar::TakePress(int index)
{
    GameManager::Instance()->ToolBarHandler = index;
    ChangeTab(index);
}

void TabToolbar::TakeSwipe(int direction)
{
    // Steps over unavailable tabs: from 1 with direction 1 and tab 2 locked it comes to 3. Past
    // either end GetTab gives null and the swipe is cancelled. The direction must not be 0, or the
    // loop could stand still.
    int index = m_selectedTabIndex + direction;
    while (index >= 0 && index < GetTabsCount() && !IsAvailable(GetTab(index)))
        index += direction;
    if (GetTab(index))
        TakePress(index);
    else
        TabToolbarEvents::SwipeCancelled.Raise();
}
