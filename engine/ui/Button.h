/*
 * Raises OnClicked whenever its Selectable base calls Press, so listeners need no subclass.
 */
#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Selectable.h"

class Button : public Selectable {
public:
    Event<> OnClicked;

private:
    void Press() override { OnClicked.Raise(); }

    BOOST_DESCRIBE_CLASS(Button, (Selectable), (OnClicked), (), ())
};
