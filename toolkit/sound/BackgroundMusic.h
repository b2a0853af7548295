#pragma once

#include "boot/AudioSoundList.h"
#include "engine/scene/Component.h"

// The music of a place. It fades away when the player leaves, and goes on from there when the player is back.
class BackgroundMusic : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    AudioClipReference m_music;
    float m_secondsToFade = 1.5f;

    BOOST_DESCRIBE_CLASS(BackgroundMusic, (Component), (), (), (m_music, m_secondsToFade))
};
