#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

#include <string>

// Draws a line under a part of the label on the same object. The part is told by its first and its last character,
// counted in the text as it is written, tags included.
class Underline : public Component {
public:
    int underlineStart = 0, underlineEnd = 0;

    void OnStarted() override;
    void OnLateFrame() override;

private:
    void Build();

    Ref<Label> m_text;
    Ref<Image> m_lineImage;
    std::string m_lastText;
    int m_lastStart = -1, m_lastEnd = -1;

    BOOST_DESCRIBE_CLASS(Underline, (Component), (underlineStart, underlineEnd), (), ())
};
