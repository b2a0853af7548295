#pragma once

#include "engine/content/Template.h"

#include <string>

// Hides the change from one scene to another: it closes, lets the next scene be made and drawn for the first time
// behind it, however long that takes, and opens again. Meanwhile the player's fingers and keys do nothing.
//
// How it looks is content: a template whose animator knows the states "Close" and "Open".
class Curtain : public Component {
public:
    // Does nothing while one is drawn.
    static void Change(const Template& look, std::string scene);

    void OnDestroyed() override;

private:
    Routine Play(std::string scene);
    Wait Played(const char* state) const;

    static inline Ref<Curtain> s_drawn;

    BOOST_DESCRIBE_CLASS(Curtain, (Component), (), (), ())
};
