#pragma once

#include "engine/scene/SceneObject.h"

// Sounds for buttons and clips that call them by name: "OnClicked": "AudioScript.PlayHapticSound".
class AudioScript : public Component {
public:
    void PlayNeutralButtonSFX();
    void PlayHapticSound(); // how the switch of vibrations sounds
    void PlaySfxToggle();
    void AnimEvent_PlaySelectedTeacher();
    void CorrectButtonSfx();
    void WrongButtonSfx();
    void PlayEarnedSalarySfx();

private:
    bool m_isMale = false; // whose voice it is

    BOOST_DESCRIBE_CLASS(AudioScript, (Component),
                         (PlayNeutralButtonSFX, PlayHapticSound, PlaySfxToggle, AnimEvent_PlaySelectedTeacher,
                          CorrectButtonSfx, WrongButtonSfx, PlayEarnedSalarySfx),
                         (), (m_isMale))
};
