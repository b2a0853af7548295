#pragma once

#include "boot/CoreEvents.h"
#include "engine/input/Input.h"
#include "platform/PhoneScreen.h"
#include "toolkit/popups/PopUpBase.h"

// Stands on the core canvas and tells pop-ups of the back key. While one is open, the key doesn't mean the game behind.
class BackKey : public Component {
public:
    void OnFrame() override
    {
        if (!Input::IsPressed(Key::Back) || PhoneScreen::IsOpen())
            return;
        if (PopUpBase::IsTherePopupActive())
            Input::Use(Key::Back);
        CoreEvents::SystemBackPressed.Raise();
    }

private:
    BOOST_DESCRIBE_CLASS(BackKey, (Component), (), (), ())
};
