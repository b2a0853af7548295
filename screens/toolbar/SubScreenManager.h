#pragma once

#include "engine/animation/Tween.h"
#include "engine/ui/Rect.h"

#include <vector>

// The pages of a toolbar's tabs, side by side on one sheet that is pushed to the chosen one.
class SubScreenManager : public Component {
public:
    void MoveTo(int index, bool immediately);
    static float CalculatePageOffset(int i, int pageCount, float screenWidth);

    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

private:
    int Count() const { return static_cast<int>(m_subScreens.size()); }
    bool IsShown(int index) const;
    void LayOut();
    void TakeChange(int index, bool immediately);
    void TakeDrag(float amount);
    void GoBack();
    void TakeLock(int index) { SetLocked(index, true); }
    void TakeUnlock(int index) { SetLocked(index, false); }
    void SetLocked(int index, bool locked);

    std::vector<Ref<Rect>> m_subScreens; // by tab
    bool m_dontShowLockedScreens = true;
    Ref<Rect> m_extraScreenLeft, m_extraScreenRight; // beyond the ends; may be missing

    int m_selectedTabIndex = 0;
    std::vector<bool> m_tabsLockStatus;
    Tween m_move;

    BOOST_DESCRIBE_CLASS(SubScreenManager, (Component), (), (),
                         (m_subScreens, m_dontShowLockedScreens, m_extraScreenLeft, m_extraScreenRight))
};
