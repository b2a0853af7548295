#pragma once

#include "engine/scene/Component.h"

// The player's ears in the world, for sounds that are played at a point; at home on the main camera.
class AudioListener : public Component {
public:
    void OnLateFrame() override;

private:
    BOOST_DESCRIBE_CLASS(AudioListener, (Component), (), (), ())
};
