#pragma once

#include "engine/ui/Label.h"
#include "game/vocabulary/ClassScreens.h"
#include "screens/home/NewMiniGameUnlockButton.h"
#include "screens/home/OpenCosmeticShopButton.h"
#include "screens/unlock/MiniGameUnlock.h"
#include "screens/unlock/SpinWheel.h"

// Between two days: the teacher at home, the money, and the button that leads to the next day.
class HomeScreen : public HomeScreenBase {
public:
    void Config(bool loadLevelSelect) override;
    void StartGame();
    void UpdateCosmeticButton(); // there may be a choice of outfits by now

    void HandleMiniGameUnlockSequence(MiniGameTypes won); // turns the wheel
    void ReConfigNewMiniGameUnlockButton() { m_newMiniGameUnlockButton->Config(); }
    void ReconfigShopButtons();
    bool IsSpinWheelActive() const { return m_spinWheel->IsActive(); }
    bool IsBeingForcedToUnlockMiniGame() const { return m_newMiniGameUnlockButton->IsForceUpgradeActive(); }
    bool IsBeingLedToShop() const { return m_shopShade->IsActiveSelf(); }

    void OnStarted() override;

private:
    Ref<MiniGameUnlock> m_miniGameUnlock;
    Ref<SpinWheel> m_spinWheel;
    Ref<NewMiniGameUnlockButton> m_newMiniGameUnlockButton;
    Ref<OpenCosmeticShopButton> m_teacherShopButton, m_studentShopButton, m_classroomShopButton;
    Ref<Label> m_playButtonText;
    Ref<SceneObject> m_swapButtonUI;
    Ref<SceneObject> m_menu; // a place for each of the buttons below play
    Ref<SceneObject> m_shopShade; // over all but the shop to which a hand leads

    BOOST_DESCRIBE_CLASS(HomeScreen, (HomeScreenBase), (), (),
                         (m_miniGameUnlock, m_spinWheel, m_newMiniGameUnlockButton, m_teacherShopButton,
                          m_studentShopButton, m_classroomShopButton, m_playButtonText, m_swapButtonUI, m_menu,
                          m_shopShade))
};

// The page of a toolbar that is the home screen.
class HomeTab : public Component {
    Ref<HomeScreen> m_homeScreen;

    BOOST_DESCRIBE_CLASS(HomeTab, (Component), (), (), (m_homeScreen))
};
