#pragma once

#include "engine/window/Display.h"
#include "toolkit/screens/ScreenSafeAreaScaler.h"

// Keeps a rectangle in the safe part of a screen that is wider than high when it appears, and leaves it alone on
// others.
class UIOrientationConstrainer : public ScreenSafeAreaScaler {
public:
    void OnStarted() override
    {
        if (Display::Get().size.x > Display::Get().size.y)
            ScreenSafeAreaScaler::OnStarted();
    }

private:
    BOOST_DESCRIBE_CLASS(UIOrientationConstrainer, (ScreenSafeAreaScaler), (), (), ())
};
