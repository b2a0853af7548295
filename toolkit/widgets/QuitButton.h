#pragma once

#include "engine/scene/Component.h"
#include "engine/window/Focus.h"

// Ends the game when it is told to.
class QuitButton : public Component {
public:
    void Quit() { Focus::Quit(); }

private:
    BOOST_DESCRIBE_CLASS(QuitButton, (Component), (Quit), (), ())
};
