#pragma once

#include "engine/scene/Component.h"
#include "engine/window/Window.h"

// For games that show a pointer of their own: while this is active, the system's is hidden.
class HideCursor : public Component {
public:
    void OnFrame() override { Window::ShowCursor(false); }
    void OnDisabled() override { Window::ShowCursor(true); }

private:
    BOOST_DESCRIBE_CLASS(HideCursor, (Component), (), (), ())
};
