#pragma once

#include "boot/AudioSoundList.h"
#include "engine/scene/Component.h"

#include <vector>

// A sound for what content tells it to: a press, a moment of an animation. It is heard to its end, whatever becomes of
// this object.
//
//     { "type": "Button", "OnTouched": "Play" },
//     { "type": "PlayOneShotAudio", "m_audio": { "audioClip": "Sounds/Tap" } }
//
// Switched off it is silent: so a button keeps still whose press has a sound of its own.
class PlayOneShotAudio : public Component {
public:
    void Play();
    void PlayRandom();
    void PlayInTurn(); // for what is heard so often that one would notice the same twice in a row

private:
    AudioClipReference m_audio;
    std::vector<AudioClipReference> m_audioArray;

    BOOST_DESCRIBE_CLASS(PlayOneShotAudio, (Component), (Play, PlayRandom, PlayInTurn), (), (m_audio, m_audioArray))
};
