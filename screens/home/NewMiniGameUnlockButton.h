#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "screens/home/FrontButton.h"
#include "toolkit/widgets/AnimatorHelper.h"

class HomeScreen;

// At home: what the next kind of class costs, or when one is free. Once it can be had the button comes to the front and
// sparkles; the first time on a day the rest of the screen steps back for it.
class NewMiniGameUnlockButton : public FrontButton {
public:
    void Config() { UpdateUnlockButton(); }
    void OnButtonPressed();
    void OnLockedPressed(); // too early, or too dear
    void ToggleVFX(bool enable) { m_starsVFX->SetActive(enable); }
    bool IsForceUpgradeActive() const { return m_forceUpgrade->IsActive(); }
    void OnForceUpgradePressed(); // the player looks at something else

private:
    void UpdateUnlockButton();
    bool IsAvailable(int index);
    Routine EndForcedUpgrade(); // once the shade has faded, a hand may lead on

    Ref<Button> m_unlockButton;
    Ref<Label> m_unlockPrice;
    Ref<AnimatorHelper> m_animator;
    Ref<SceneObject> m_forceUpgrade; // lies over the rest of the screen
    Ref<SceneObject> m_starsVFX;
    Ref<AnimatorHelper> m_lockedOverlay; // with a padlock

    int m_cost = 0; // 0 for a free one

    BOOST_DESCRIBE_CLASS(NewMiniGameUnlockButton, (FrontButton),
                         (OnButtonPressed, OnLockedPressed, OnForceUpgradePressed), (),
                         (m_unlockButton, m_unlockPrice, m_animator, m_forceUpgrade, m_starsVFX, m_lockedOverlay))
};
