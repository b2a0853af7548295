#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

// What is known of a child in the hall, on a card whose colour says whether it may go.
class StudentInfoPanel : public Component {
public:
    void Setup(const std::string& text, bool letGo);

private:
    Ref<Image> m_background;
    Ref<Label> m_infoText;
    Colour m_letGoBackgroundColour, m_sprayBackgroundColour;

    BOOST_DESCRIBE_CLASS(StudentInfoPanel, (Component), (), (),
                         (m_background, m_infoText, m_letGoBackgroundColour, m_sprayBackgroundColour))
};
