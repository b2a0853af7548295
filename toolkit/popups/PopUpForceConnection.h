#pragma once

#include "toolkit/popups/PopUpBase.h"

// Asks the player to connect, and goes by itself as soon as there is a network.
class PopUpForceConnection : public AddressablePopup {
public:
    void OnFrame() override;

private:
    static constexpr float CHECK_TIME = 1; // seconds of the game

    bool AllowHardBackButtonPress() const override { return false; }

    float m_timer = CHECK_TIME;

    BOOST_DESCRIBE_CLASS(PopUpForceConnection, (AddressablePopup), (), (), ())
};
