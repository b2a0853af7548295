/*
 * A press shows the settings pop-up from its prefab; the button itself keeps no state.
 */
#pragma once

#include "screens/home/SettingsPopUp.h"

// Opens the settings.
class SettingsButton : public Component {
public:
    void OnPress() { PopUpBase::ShowPopup<SettingsPopUp>("Prefabs/Popups/PopUp-Settings", {}, false); }

private:
    BOOST_DESCRIBE_CLASS(SettingsButton, (Component), (OnPress), (), ())
};
