#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

// Draws a line under a part of the label on the same object. The part is told by its first and its last character,
// counted in the text as it is written, tags included.
class Underline : public Component {
public:
    int underlineStart = 0, underlineEnd = 0;

    void OnStarted() override;
    void OnLateFrame() override;

private:
    Ref<Label> m_text;
    Ref<Image> m_lineImage;

    BOOST_DESCRIBE_CLASS(Underline, (Component), (underlineStart, underlineEnd), (), ())
};
