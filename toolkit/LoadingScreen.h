#pragma once

#include "engine/ui/Image.h"

// Stands over everything while the game loads, and shows how far it is: the bar never jumps, nor goes back when more
// turns up to wait for. When all is loaded and the bar is full it leaves, and the game can be touched already.
class LoadingScreen : public Component {
public:
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void Leave();

    Ref<Image> m_bar;
    float m_secondsToFill = 1; // at the fastest
    bool m_isLeaving = false;

    BOOST_DESCRIBE_CLASS(LoadingScreen, (Component), (), (), (m_bar, m_secondsToFill))
};
