/*
 * Keeps a row of pages on one sheet and slides the sheet until the selected page is in view.
 * LayOut gives the pages their places and MoveTo reads them, so the layout has to come first.
 * Toolbar events drive the rest: tab changes and drags select a page, and locks lay the row out
 * anew if locked pages are hidden.
 */
#include "screens/toolbar/SubScreenManager.h"

#include "game/startup/GameManager.h"
#include "screens/toolbar/TabToolbarConfig.h"
#include "screens/toolbar/TabToolbarEvents.h"

#include <algorithm>
#include <utility>

void SubScreenManager::OnEnabled()
{
    // Sized before subscribing, since a lock event writes into it by index. Enabling starts again
    // with no tab locked.
    m_tabsLockStatus.assign(m_subScreens.size(), false);
    TabToolbarEvents::TabChange += {this, &SubScreenManager::TakeChange};
    TabToolbarEvents::Dragged += {this, &SubScreenManager::TakeDrag};
    TabToolbarEvents::SwipeCancelled += {this, &SubScreenManager::GoBack};
    TabToolbarEvents::TabLocked += {this, &SubScreenManager::TakeLock};
    TabToolbarEvents::TabUnlocked += {this, &SubScreenManager::TakeUnlock};
}

void SubScreenManager::OnDisabled()
{
    TabToolbarEvents::TabChange -= {this, &SubScreenManager::TakeChange};
    TabToolbarEvents::Dragged -= {this, &SubScreenManager::TakeDrag};
    TabToolbarEvents::SwipeCancelled -= {this, &SubScreenManager::GoBack};
    TabToolbarEvents::TabLocked -= {this, &SubScreenManager::TakeLock};
    TabToolbarEvents::TabUnlocked -= {this, &SubScreenManager::TakeUnlock};
}

void SubScreenManager::OnStarted()
{
    LayOut();
    MoveTo(GameManager::Instance()->ToolBarHandler, true);
}

float SubScreenManager::CalculatePageOffset(int i, int pageCount, float screenWidth)
{
    // Centres the row: three pages 1000 wide lie at -1000, 0 and 1000, and the extra ones,
    // numbered -1 and 3, at -2000 and 2000.
    return (static_cast<float>(i) - static_cast<float>(pageCount - 1) / 2) * screenWidth;
}

bool SubScreenManager::IsShown(int index) const
{
    return !m_dontShowLockedScreens || !m_tabsLockStatus[static_cast<std::size_t>(index)];
}

void SubScreenManager::LayOut()
{
    const float width = Rect::Of(Owner())->Size().x;
    const auto place = [&](const Ref<Rect>& page, int number) {
        if (page)
            page->SetPosition({CalculatePageOffset(number, Count(), width), 0});
    };
    // Hidden pages take up no number: with tab 1 of three locked, tabs 0 and 2 get places 0 and 1.
    int shown = 0;
    for (int i = 0; i < Count(); ++i)
        if (IsShown(i)) {
            m_subScreens[static_cast<std::size_t>(i)]->Owner()->SetActive(i == m_selectedTabIndex);
            place(m_subScreens[static_cast<std::size_t>(i)], shown++);
        }
    place(m_extraScreenLeft, -1);
    place(m_extraScreenRight, Count());
}

// To where the page is, for locked ones before it leave no gap. The old one goes once it can't be seen any more.
void SubScreenManager::MoveTo(int index, bool immediately)
{
    // With no pages the upper bound below would be -1, which std::clamp can't take with a lower
    // one of 0.
    if (m_subScreens.empty())
        return;
    const int now = std::clamp(index, 0, Count() - 1);
    Rect* const page = m_subScreens[static_cast<std::size_t>(now)].Get();
    // The index changes at once, not when the slide ends.
    Rect* const before = m_subScreens[static_cast<std::size_t>(std::exchange(m_selectedTabIndex, now))].Get();
    page->Owner()->SetActive(true);
    Rect* const sheet = Rect::Of(Owner());
    // The sheet goes the opposite way: a page at 1000 needs it at -1000.
    const glm::vec2 from = sheet->Position(), to{-page->Position().x, 0};
    const auto push = [=](float share) {
        sheet->SetPosition(glm::mix(from, to, share));
        // When the selected page is chosen again, as can happen in OnStarted, it must not be
        // switched off.
        if (share >= 1 && before != page)
            before->Owner()->SetActive(false);
    };
    m_move.Kill();
    if (immediately)
        push(1);
    else
        m_move = Tween::Custom(this, TabToolbarConfig::Instance().highlightAnimDuration, push)
                     .Ease(TabToolbarConfig::Instance().highlightEase);
}

void SubScreenManager::TakeChange(int index, bool immediately)
{
    if (index != m_selectedTabIndex)
        MoveTo(index, immediately);
}

void SubScreenManager::TakeDrag(float amount)
{
    // The cast drops the fraction: from page 1, a drag of 0.9 stays there, and 1.1 leads to page 2
    // if there is one.
    TakeChange(std::clamp(m_selectedTabIndex + static_cast<int>(amount), 0, Count() - 1), false);
}

// A mouse can be dragged over more than the whole screen, and a page has followed it.
void SubScreenManager::GoBack()
{
    TakeChange(GameManager::Instance()->ToolBarHandler, false);
}

void SubScreenManager::SetLocked(int index, bool locked)
{
    if (index < 0 || index >= Count())
        return;
    m_tabsLockStatus[static_cast<std::size_t>(index)] = locked;
    // Where locked pages stay in the row, a lock moves nothing.
    if (m_dontShowLockedScreens)
        LayOut();
}
