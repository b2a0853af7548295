#pragma once

#include "engine/scene/SceneObject.h"
#include "game/GameTypes.h"

// What tells the player how it is done, over a class: a hand that drags, a line of words. It comes and goes softly, and
// goes by itself when any class ends.
class HudHint : public Component {
public:
    void Show();
    void Hide();

    void OnCreated() override;

private:
    void HideAfterClass(MiniGameTypes) { Hide(); }

    BOOST_DESCRIBE_CLASS(HudHint, (Component), (Show, Hide), (), ())
};
