/*
 * Creates a channel for each mixer group and passes requests on to them by number. GetChannel
 * gives null for a number that doesn't exist: sounds to be played then go to PlayClipAtPoint, and
 * the other requests change nothing. What is heard is decided apart from what plays:
 * UpdateChannels works out a snapshot from the switches, and SwitchTo applies it. The start of an
 * ad mutes everything, and UpdateChannels brings the sound back once the ad is reported as shown
 * or failed.
 */
#include "toolkit/sound/AudioManager.h"

#include "ads/vocabulary/AdEvents.h"
#include "boot/Debugger.h"
#include "boot/QXConfig.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "savedata/SdkBuckets.h"
#include "settings/FirebaseCoreSettingsManager.h"
#include "toolkit/loading/LoadingManager.h"

namespace {

constexpr const char* ALL_ON_SNAPSHOT_NAME = "AllOn";
constexpr const char* ALL_OFF_SNAPSHOT_NAME = "AllOff";
constexpr const char* MUSIC_ONLY_SNAPSHOT = "MusicOnly";
constexpr const char* SFX_ONLY_SNAPSHOT = "SFXOnly";

// What the publisher allows; everything, as long as there are no settings.
QXGameSettings::Audio RemoteSwitches()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    return settings ? settings->audio : QXGameSettings::Audio();
}

} // namespace

AudioManager::AudioManager()
{
    // Mute needs its counterpart in both outcomes: if either AdShown or AdFailedShow were left
    // out, the game would stay silent after that kind of ad until something else called
    // UpdateChannels.
    AdEvents::AdStartedShow += {this, &AudioManager::Mute};
    AdEvents::AdShown += {this, &AudioManager::OnAdShown};
    AdEvents::AdFailedShow += {this, &AudioManager::UpdateChannels};
    LoadingManager::OnLoadingCompleted += {this, &AudioManager::OnLoadingCompleted};

    m_mixer = QXConfig::Audio().m_audioMixer;
    const AudioMixer* const mixer = m_mixer.Get();
    if (!mixer) {
        Debugger::Error("Audio mixer not found. Check configuration or addressables");
        // Without a mixer there are no channels, so SwitchTo does nothing and each sound that is
        // asked for is played at a point. The events are subscribed to by now, which the
        // destructor undoes in this case too.
        return;
    }
    Debugger::Assert(mixer->FindSnapshot(ALL_ON_SNAPSHOT_NAME), "No AllOn snapshot. Will not be able to play Audio");
    Debugger::Assert(mixer->FindSnapshot(SFX_ONLY_SNAPSHOT), "No SFX snapshot. Will not be able to play Audio");
    Debugger::Assert(mixer->FindSnapshot(MUSIC_ONLY_SNAPSHOT), "No Music snapshot. Will not be able to play Audio");
    Debugger::Assert(mixer->FindSnapshot(ALL_OFF_SNAPSHOT_NAME), "No AllOff snapshot. WIll not be able to play Audio");
    Debugger::Assert(!QXConfig::Audio().m_audioSoundList.empty(), "No Audio Sound List supplied. No Audio to play");

    // A channel's number is its group's place in this list. If the groups are reordered in the
    // mixer, the same number means another group, so the numbers that callers use have to follow.
    for (const std::string& group : mixer->Groups()) {
        SceneObject* const object = SceneObject::Create(group + " Channel (" + std::to_string(m_channels.size()) + ")");
        object->SurviveSceneLoads();
        auto* const channel = object->Add<AudioChannel>();
        channel->Init(m_mixer, group);
        m_channels.emplace_back(channel);
    }
    // The mixer has to match the stored switches from the beginning, before an ad, a finished
    // loading or a changed switch calls for it.
    UpdateChannels();
}

AudioManager::~AudioManager()
{
    // The events hold a pointer to this object and would call it after its end. The loading event
    // may still be subscribed to, if no loading has completed so far.
    LoadingManager::OnLoadingCompleted -= {this, &AudioManager::OnLoadingCompleted};
    AdEvents::AdStartedShow -= {this, &AudioManager::Mute};
    AdEvents::AdShown -= {this, &AudioManager::OnAdShown};
    AdEvents::AdFailedShow -= {this, &AudioManager::UpdateChannels};
}

// The publisher's switches may have come meanwhile.
void AudioManager::OnLoadingCompleted()
{
    // Only the first completed loading matters here; later ones don't touch the snapshot.
    LoadingManager::OnLoadingCompleted -= {this, &AudioManager::OnLoadingCompleted};
    UpdateChannels();
}

void AudioManager::UpdateChannels()
{
    const bool music = MusicEnabled();
    const bool effects = SFXEnabled();
    // With music on and effects off this gives MusicOnly; with both off it gives AllOff, the same
    // one that Mute uses.
    SwitchTo(music && effects ? ALL_ON_SNAPSHOT_NAME
                 : music      ? MUSIC_ONLY_SNAPSHOT
                 : effects    ? SFX_ONLY_SNAPSHOT
                              : ALL_OFF_SNAPSHOT_NAME);
}

void AudioManager::Mute()
{
    SwitchTo(ALL_OFF_SNAPSHOT_NAME);
}

void AudioManager::SwitchTo(const char* snapshotName)
{
    const AudioMixer* const mixer = m_mixer.Get();
    // If the mixer or the snapshot is missing, the mixer stays as it is.
    if (const AudioSnapshot* const snapshot = mixer ? mixer->FindSnapshot(snapshotName) : nullptr)
        mixer->SwitchTo(*snapshot);
}

void AudioManager::PlaySFX(const AudioClipReference& sound, const PlayOptions& options)
{
    if (AudioChannel* const channel = GetChannel(options.channel))
        channel->Play(sound, options.delay, options.force, options.looping, options.callback, options.pitch);
    else
        PlayClipAtPoint(sound);
}

void AudioManager::PlaySFXFromLastPlaybackTime(const AudioClipReference& sound, const PlayOptions& options)
{
    // This has to be read before PlaySFX, which may put a new clip on the source. If the channel
    // is busy and force isn't set, the clip that plays only gets back the position it had. A
    // channel that doesn't exist gives 0 here and has no source to move afterwards.
    const float position = GetPlaybackTime(options.channel);
    PlaySFX(sound, options);
    if (AudioSource* const source = GetAudioSourceForChannel(options.channel))
        source->SetPosition(position);
}

// Two of the same at once aren't heard as two: they only sound hollow.
bool AudioManager::HasJustBegun(const AudioClip* clip)
{
    constexpr double LeastSeconds = 0.08;
    const double now = Time::RealSinceStart();
    // A clip that isn't in the map yet is entered with the present time and may play. Later
    // requests are measured against the entry: after a start at 10.00 seconds, one at 10.05 is
    // refused and one at 10.09 is let through.
    const auto [last, isFirst] = m_lastBegun.try_emplace(clip, now);
    if (!isFirst && now - last->second < LeastSeconds)
        return true;
    // Only a start that is let through renews the time. If refused ones did too, a steady stream
    // of requests less than 0.08 seconds apart would be silent after the first.
    last->second = now;
    return false;
}

void AudioManager::PlayOneShotSFX(const AudioClipReference& sound, float volume, int channel, float pitch)
{
    // The check goes by the clip alone, so the same clip on another channel, or with another
    // volume or pitch, is held back too.
    if (HasJustBegun(sound.audioClip.Get()))
        return;
    if (AudioChannel* const found = GetChannel(channel))
        found->PlayOneShot(sound, volume, pitch);
    else
        PlayClipAtPoint(sound);
}

void AudioManager::PlayClipAtPoint(const AudioClipReference& sound)
{
    AudioSource::PlayAtPoint(sound.audioClip.Get(), {});
}

void AudioManager::Stop(int channel)
{
    if (AudioChannel* const found = GetChannel(channel))
        found->Stop();
    else
        Debugger::Warning("Channel index out of range, no channel will stop", SharedSystems::AUDIO);
}

void AudioManager::StopSFX(const AudioClipReference& sound, int channel)
{
    AudioSource* const source = GetAudioSourceForChannel(channel);
    // The channel may have moved on to another clip, which must not be cut off by whoever started
    // the earlier one.
    if (source && source->Clip() == sound.audioClip.Get())
        source->Stop();
}

void AudioManager::PauseChannel(int channel, float seconds)
{
    if (AudioChannel* const found = GetChannel(channel))
        found->Pause(seconds);
}

void AudioManager::UnpauseChannel(int channel, float seconds)
{
    if (AudioChannel* const found = GetChannel(channel))
        found->Unpause(seconds);
}

void AudioManager::SetLooping(int channel, bool looping)
{
    if (AudioChannel* const found = GetChannel(channel))
        found->SetLooping(looping);
}

void AudioManager::SetChannelVolumeInTime(int channel, float volume, float seconds)
{
    if (AudioChannel* const found = GetChannel(channel))
        found->SetSourceVolume(volume, seconds);
}

AudioChannel* AudioManager::GetChannel(int channel) const
{
    const auto index = static_cast<std::size_t>(channel); // a negative one is beyond all
    return index < m_channels.size() ? m_channels[index].Get() : nullptr;
}

AudioSource* AudioManager::GetAudioSourceForChannel(int channel) const
{
    const AudioChannel* const found = GetChannel(channel);
    return found ? found->GetAudioSource() : nullptr;
}

float AudioManager::GetPlaybackTime(int channel) const
{
    const AudioSource* const source = GetAudioSourceForChannel(channel);
    // A missing channel and a clip at its very start both give 0, so callers can't tell them apart
    // by this.
    return source ? source->Position() : 0;
}

float AudioManager::GetTrackLength(const AudioClipReference& sound) const
{
    const AudioClip* const clip = sound.audioClip.Get();
    return clip ? clip->Length() : 0;
}

bool AudioManager::SFXEnabled() const
{
    // Both have to agree: the player can't switch on what the publisher has switched off, and the
    // other way round.
    return BucketAudio::GetSfxEnabled(true) && RemoteSwitches().enableSFX;
}

void AudioManager::SetSFXEnabled(bool enabled)
{
    BucketAudio::SetSfxEnabled(enabled);
    // This comes after the storing, because UpdateChannels reads the switch back through
    // SFXEnabled.
    UpdateChannels();
}

bool AudioManager::MusicEnabled() const
{
    return BucketAudio::GetMusicEnabled(true) && RemoteSwitches().enableMusic;
}

void AudioManager::SetMusicEnabled(bool enabled)
{
    BucketAudio::SetMusicEnabled(enabled);
    // As with the effects, the stored value has to be there first, or the snapshot would be chosen
    // by the old one.
    UpdateChannels();
}
