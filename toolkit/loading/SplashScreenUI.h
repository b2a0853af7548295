#pragma once

#include "boot/PrefabTypes.h"
#include "toolkit/popups/PopUpBase.h"

// The maker's mark, a step of the start-up. The game waits until the player has seen all of it, however fast the device
// is. How it comes and goes is the animator's state "Splash", which takes as long as the configuration says.
class SplashScreenUI : public AddressablePopup {
public:
    void InitSplash(float durationSeconds);

private:
    bool AllowHardBackButtonPress() const override { return false; } // the steps after it would never begin

    void ShowSplash();
    Routine FadeLogo();

    float m_durationInSeconds = 0;

    BOOST_DESCRIBE_CLASS(SplashScreenUI, (AddressablePopup), (), (), ())
};
