#pragma once

#include "engine/ui/Image.h"

// Stands over everything while the game loads, and shows how far it is: the bar never jumps, nor goes back when more
// turns up to wait for. When all is loaded and the bar is full it leaves, and the game can be touched already.
class LoadingScreen : public Component {
public:
    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

    // There is nothing left to wait for. Answers whether the bar is full.
    bool FillUp();

private:
    void Leave();

    Ref<Image> m_bar;
    float m_secondsToFill = 1; // at the fastest
    float m_secondsToFillUp = 0.3f; // the same once all is loaded
    bool m_isFillingUp = false;

    BOOST_DESCRIBE_CLASS(LoadingScreen, (Component), (), (), (m_bar, m_secondsToFill, m_secondsToFillUp))
};
