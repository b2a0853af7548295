/*
 * Tells listeners of real changes only, and of none between Quit and Reset.
 */
#include "engine/window/Focus.h"

#include "engine/input/Input.h"

void Focus::Set(bool here)
{
    if (here == s_here || s_quitting)
        return;
    s_here = here;
    if (!here)
        Input::Reset();
    OnChanged.Raise(here);
}

void Focus::Quit()
{
    // The loss has to come first, as Set does nothing once s_quitting is true.
    Set(false);
    s_quitting = true;
}
