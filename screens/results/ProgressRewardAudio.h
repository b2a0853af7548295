#pragma once

#include "boot/AudioAccess.h"
#include "boot/Debugger.h"
#include "boot/Riredara.h"
#include "screens/results/ProgressRewardManager.h"

// What is heard while the bar of a present grows.
class ProgressRewardAudio : public Component {
public:
    void OnCreated() override
    {
        ProgressRewardManager::ItemFillStartedEvent += {this, &ProgressRewardAudio::Play};
        ProgressRewardManager::ItemFillEndedEvent += {this, &ProgressRewardAudio::Stop};
    }
    void OnDestroyed() override { Riredara::Audio->StopSFX(m_fillSound); }

private:
    void Play()
    {
        Debugger::Assert(m_fillSound.audioClip.Get(), "audio clip is null");
        Riredara::Audio->PlaySFX(m_fillSound, {.looping = true});
    }
    void Stop(const std::string&, bool) { Riredara::Audio->StopSFX(m_fillSound); }

    AudioClipReference m_fillSound;

    BOOST_DESCRIBE_CLASS(ProgressRewardAudio, (Component), (), (), (m_fillSound))
};

// The same for a bar that brings its own sound.
class ProgressRewardItemAudio : public ProgressRewardAudio {
    BOOST_DESCRIBE_CLASS(ProgressRewardItemAudio, (ProgressRewardAudio), (), (), ())
};
