#pragma once

#include "screens/toolbar/TabToolbarButton.h"

#include <vector>

// A bar of tabs at the lower edge of a screen, of which one is chosen. It remembers which until the game is closed.
class TabToolbar : public Component {
public:
    void ChangeTab(int index) { ChangeTab(index, true, true); }
    // Only if tabs may be changed now, unless it is forced. A locked one never is.
    void ChangeTab(int index, bool forced, bool immediately = false);
    void SetTabChangingEnabled(bool value);
    void SetTabLocked(int index, bool locked) { GetTab(index)->SetLockStatus(locked); }

    glm::vec3 GetButtonPosition(int buttonIndex) const { return GetTab(buttonIndex)->Owner()->WorldPosition(); }
    int GetTabsCount() const { return static_cast<int>(m_tabButtons.size()); }
    TabToolbarButton* GetTab(int index) const; // null if there is none
    static bool IsAvailable(const TabToolbarButton* tab);
    int SelectedTabIndex() const { return m_selectedTabIndex; }
    int LastSelectedTabIndex() const { return m_lastSelectedTabIndex; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override { StartRoutine(Begin()); }
    void OnDisabled() override;

private:
    Routine Begin();
    void TakePress(int index);
    void TakeSwipe(int direction);

    int m_defaultSelected = 1; // until it starts, with the one that was last chosen
    bool m_tabChangingEnabled = true;
    std::vector<Ref<TabToolbarButton>> m_tabButtons; // without any, those below it
    int m_selectedTabIndex = 0;
    int m_lastSelectedTabIndex = -1;

    BOOST_DESCRIBE_CLASS(TabToolbar, (Component), (), (), (m_defaultSelected, m_tabChangingEnabled, m_tabButtons))
};
