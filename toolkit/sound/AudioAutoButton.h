#pragma once

#include "engine/scene/Component.h"

// Lets every control click when it is pressed, but for those with the tag.
class AudioAutoButton : public Component {
public:
    static constexpr const char* DONT_TRIGGER_AUTO_SOUND_TAG = "DontTriggerAutoButtonSound";

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnSelected(SceneObject& control);

    BOOST_DESCRIBE_CLASS(AudioAutoButton, (Component), (), (), ())
};
