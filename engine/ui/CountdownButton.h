#pragma once

#include "engine/ui/Rect.h"

class Image;

// Stands beside a button that works only after a while. Until then it shows the seconds that are left, and a ring that
// runs out; then the button's icon. The children have to be called "CountdownText", "ProgressRing" and
// "ProgressRingBackground".
//
//     { "type": "Button", "m_interactable": false }, { "type": "CountdownButton", "m_icon": "SkipIcon" }
class CountdownButton : public Component {
public:
    void Lock(); // for the next wait
    void Show(float secondsLeft, float share); // of the ring
    void Unlock();

private:
    void ShowWait(const std::string& text, float share);

    Ref<Image> m_icon;

    BOOST_DESCRIBE_CLASS(CountdownButton, (Component), (), (), (m_icon))
};
