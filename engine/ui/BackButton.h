#pragma once

#include "engine/input/Input.h"
#include "engine/ui/Button.h"

// The back key presses the button of this object as well.
class BackButton : public Component {
public:
    void OnFrame() override
    {
        const auto* const button = Get<Button>();
        if (!Input::IsPressed(Key::Back) || !button->IsInteractable())
            return;
        Input::Use(Key::Back);
        button->OnClicked.Raise();
    }

private:
    BOOST_DESCRIBE_CLASS(BackButton, (Component), (), (), ())
};
