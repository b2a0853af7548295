#pragma once

#include "engine/scene/Component.h"
#include "engine/window/Focus.h"

// Ends the game when it is told to.
class QuitButton : public Component {
public:
    void Quit()
    {
        s_wasPressed = true;
        Focus::Quit();
    }
    static bool WasPressed() { return s_wasPressed; } // or the window was closed

private:
    static inline bool s_wasPressed = false;

    BOOST_DESCRIBE_CLASS(QuitButton, (Component), (Quit), (), ())
};
