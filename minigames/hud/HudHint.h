#pragma once

#include "game/vocabulary/GameTypes.h"
#include "toolkit/widgets/Presence.h"

// What tells the player how it is done, over a class: a hand that drags, a line of words. It goes by itself when any
// class ends.
class HudHint : public Component {
public:
    void Show() { Presence::Of(*Owner()).Show(); }
    void Hide() { Presence::Of(*Owner()).Hide(); }

    void OnCreated() override;

private:
    void HideAfterClass(MiniGameTypes) { Hide(); }

    BOOST_DESCRIBE_CLASS(HudHint, (Component), (Show, Hide), (), ())
};
