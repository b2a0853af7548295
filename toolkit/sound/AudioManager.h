#pragma once

#include "boot/AudioAccess.h"
#include "engine/core/Ref.h"
#include "toolkit/sound/AudioChannel.h"

#include <map>
#include <string>
#include <vector>

// All sound of the game: a channel for each group of the mixer, the player's switches for music and effects, and
// silence while an ad fills the screen. Both switches and ads only choose one of the mixer's four snapshots, so that
// what plays goes on unheard and is in its place when it returns.
class AudioManager : public AudioAccess {
public:
    AudioManager();
    ~AudioManager() override;
    AudioManager(const AudioManager&) = delete;
    AudioManager& operator=(const AudioManager&) = delete;

    // A channel that doesn't exist plays the clip once, in the middle of the room.
    void PlaySFX(const AudioClipReference& sound, const PlayOptions& options) override;
    void PlaySFXFromLastPlaybackTime(const AudioClipReference& sound, const PlayOptions& options) override;
    void PlayOneShotSFX(const AudioClipReference& sound, float volume, int channel, float pitch) override;
    void PlayClipAtPoint(const AudioClipReference& sound) override;
    void Stop(int channel) override;
    void StopSFX(const AudioClipReference& sound, int channel) override;
    void PauseChannel(int channel, float seconds) override;
    void UnpauseChannel(int channel, float seconds) override;
    void SetLooping(int channel, bool looping) override;

    void SetChannelVolumeInTime(int channel, float volume, float seconds) override;
    AudioChannel* GetChannel(int channel) const override;
    AudioSource* GetAudioSourceForChannel(int channel) const override;
    float GetPlaybackTime(int channel) const override;
    float GetTrackLength(const AudioClipReference& sound) const override;

    bool SFXEnabled() const override;
    void SetSFXEnabled(bool enabled) override;
    bool MusicEnabled() const override;
    void SetMusicEnabled(bool enabled) override;

private:
    void OnLoadingCompleted();
    void UpdateChannels();
    void Mute();
    void SwitchTo(const char* snapshotName);
    bool HasJustBegun(const AudioClip* clip);
    void OnAdShown(const std::string&) { UpdateChannels(); }

    Resource<AudioMixer> m_mixer;
    std::vector<Ref<AudioChannel>> m_channels; // like the groups of the mixer
    std::map<const AudioClip*, double> m_lastBegun; // of the one-shots
};
