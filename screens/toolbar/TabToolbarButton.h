#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "toolkit/widgets/AnimatorHelper.h"

// One tab of a toolbar. A locked one shows it, and says so when it is pressed.
class TabToolbarButton : public Component {
public:
    virtual void Config(int tabIndex, Callback<int> callback);
    virtual void OnButtonClicked();
    virtual void ShowLock();
    virtual void Highlight(bool highlighted);

    int TabIndex() const { return m_tabIndex; }
    bool IsLocked() const { return m_isLocked; }
    void SetLockStatus(bool locked);
    void PressButton() { m_button->OnClicked.Raise(); }

    void OnCreated() override;
    void OnStarted() override { ShowIcon(); }

private:
    void ShowIcon();

    Ref<Button> m_button;
    bool m_isLocked = false;
    Ref<Image> m_icon;
    Resource<Artwork> m_lockedSprite;
    Ref<SceneObject> m_lockPopUp; // may be missing

    Ref<AnimatorHelper> m_animatorHelper; // below it
    int m_tabIndex = 0;
    Callback<int> m_onButtonPressed;
    bool m_isHighlighted = false;
    std::string m_originalSprite;

    BOOST_DESCRIBE_CLASS(TabToolbarButton, (Component), (), (),
                         (m_button, m_isLocked, m_icon, m_lockedSprite, m_lockPopUp))
};

// Beside a tab that is open from a certain level on. Which level is meant says a class derived from it.
class LockTabUntilLevel : public Component {
public:
    void Refresh() { Get<TabToolbarButton>()->SetLockStatus(MustBeLocked()); }
    void OnStarted() override { Refresh(); }

protected:
    virtual bool MustBeLocked() const { return true; }

    int m_unlockLevel = 5;

private:
    BOOST_DESCRIBE_CLASS(LockTabUntilLevel, (Component), (), (m_unlockLevel), ())
};

// Here it is the day, counted from 1.
class LockTabUntilDay : public LockTabUntilLevel {
    bool MustBeLocked() const override;

    BOOST_DESCRIBE_CLASS(LockTabUntilDay, (LockTabUntilLevel), (), (), ())
};
