#pragma once

#include "toolkit/widgets/Presence.h"

// A part of the game screen that is shown and hidden on its own, as one of a class's list.
class PopupElement : public Component {
public:
    virtual void Show() { Presence::Of(*Owner()).Show(); }
    virtual void Hide() { Presence::Of(*Owner()).Hide(); }

private:
    BOOST_DESCRIBE_CLASS(PopupElement, (Component), (), (), ())
};
