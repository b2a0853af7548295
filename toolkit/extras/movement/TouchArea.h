#pragma once

#include "toolkit/touch/PressArea.h"

namespace QXGameplay {

// The part of the screen on which a finger steers a toy. Only controls hear of it, and nobody who listens to the game's
// own TouchArea. Templates call it "ControlArea".
class TouchArea : public PressArea<TouchArea> {
    BOOST_DESCRIBE_CLASS(TouchArea, (PressArea), (), (), ())
};

} // namespace QXGameplay
