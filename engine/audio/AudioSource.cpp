#include "engine/audio/AudioSource.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

// OpenAL plays no source louder than 1, but some one-shots are to be louder than recorded. So each source gives a share
// of its volume, and the listener makes up for it.
constexpr float LoudestVolume = 8;

// What OpenAL leaves of a clip with one channel when two loudspeakers share it; one with two keeps all.
constexpr float ShareOfMono = 0.595f;

constexpr double SecondsToFade = 0.04; // longer than the hardware takes to hear of it

constexpr float FullyHeardWithin = 10; // the length of a classroom

} // namespace

// One playing of a clip: it stood at a position at one moment, and has gone on at its pitch since.
struct AudioSource::Voice {
    Keep<const AudioClip> clip;
    bool isOneShot = false;
    float volume = 1;
    bool looping = false;
    bool paused = false;
    float pitch = 1;
    double from = 0; // below 0 while it waits for its start
    double since = Time::RealSinceStart();
    AudioHandle heard; // the OpenAL source, where there are loudspeakers
    float share = 1; // of its volume, that comes out

    ~Voice()
    {
        if (const ALuint source = heard)
            alDeleteSources(1, &source);
    }

    double Position() const
    {
        const double position = paused ? from : from + (Time::RealSinceStart() - since) * pitch;
        return looping && position > 0 ? std::fmod(position, clip->Length()) : position;
    }
    bool HasEnded() const { return Position() >= clip->Length(); }

    void GoOnFrom(double position)
    {
        from = position;
        since = Time::RealSinceStart();
    }

    // The hardware is a little behind the clock: the last of the sound is still to come when the clip has ended.
    bool IsOver() const
    {
        ALint state = AL_STOPPED;
        if (heard)
            alGetSourcei(heard, AL_SOURCE_STATE, &state);
        return HasEnded() && state == AL_STOPPED;
    }
};

AudioSource::AudioSource() = default;
AudioSource::~AudioSource() = default;

void AudioSource::SetOutput(Resource<AudioMixer> mixer, std::string group)
{
    m_mixer = std::move(mixer);
    m_group = std::move(group);
    OnFieldsChanged();
}

void AudioSource::OnFieldsChanged()
{
    SetPitch(m_pitch);
    SetLooping(m_looping);
    const AudioMixer* const mixer = m_mixer.Get();
    if (!mixer)
        return;
    const auto found = std::ranges::find(mixer->Groups(), m_group);
    if (found == mixer->Groups().end())
        Log::Error(Owner()->Path() + ": the mixer " + m_mixer.Path() + " has no group \"" + m_group + "\"");
    else
        m_groupIndex = static_cast<std::size_t>(found - mixer->Groups().begin());
}

void AudioSource::OnEnabled()
{
    if (m_playsAtOnce)
        Play();
}

AudioSource::Voice* AudioSource::Main() const
{
    for (const auto& voice : m_voices)
        if (!voice->isOneShot && !voice->HasEnded())
            return voice.get();
    return nullptr;
}

void AudioSource::PlayDelayed(std::uint64_t samples, float volume)
{
    constexpr double SamplesASecond = 44100;
    const AudioClip* const clip = Clip();
    if (Voice* const before = Main(); before && before->clip != clip && !before->looping && !before->paused)
        before->isOneShot = true; // nobody else's sound is cut short
    Stop();
    if (clip)
        Start(new Voice{.clip = clip,
                        .volume = volume,
                        .looping = m_looping,
                        .from = -static_cast<double>(samples) / SamplesASecond * m_pitch});
}

void AudioSource::PlayOneShot(Keep<const AudioClip> clip, float volume)
{
    if (clip)
        Start(new Voice{.clip = std::move(clip), .isOneShot = true, .volume = volume});
}

void AudioSource::PlayAtPoint(Keep<const AudioClip> clip, const glm::vec3& point, float volume)
{
    if (!clip)
        return;
    SceneObject* const place = SceneObject::Create("Sound");
    place->SetPosition(point);
    auto* const source = place->Add<AudioSource>();
    source->m_atPoint = true;
    source->PlayOneShot(std::move(clip), volume);
}

void AudioSource::Start(Voice* started)
{
    std::unique_ptr<Voice> voice(started);
    if (!IsActive()) {
        Log::Warning(Owner()->Path() + " is switched off and can't play " + voice->clip->Name());
        return;
    }
    voice->pitch = m_pitch;
    Sound(*voice);
    m_voices.push_back(std::move(voice));
}

void AudioSource::Stop()
{
    std::erase_if(m_voices, [this](const auto& voice) {
        if (!voice->isOneShot)
            Silence(*voice);
        return !voice->isOneShot;
    });
}

void AudioSource::OnDisabled()
{
    m_voices.clear();
    m_fading.clear();
}

// A wave that breaks off clicks, so it goes on until nothing is heard of it.
void AudioSource::Silence(Voice& voice)
{
    if (!voice.heard)
        return;
    alSourcef(voice.heard, AL_GAIN, 0);
    m_fading.emplace_back(new Voice{.clip = voice.clip, .heard = std::exchange(voice.heard, 0)});
}

void AudioSource::Pause()
{
    for (const auto& voice : m_voices) {
        voice->GoOnFrom(voice->Position());
        voice->paused = true;
        Silence(*voice);
    }
}

void AudioSource::Unpause()
{
    for (const auto& voice : m_voices) {
        voice->GoOnFrom(voice->Position());
        voice->paused = false;
    }
}

bool AudioSource::IsPlaying() const
{
    const Voice* const main = Main();
    return main && !main->paused;
}

float AudioSource::Position() const
{
    const Voice* const main = Main();
    return main ? static_cast<float>(std::max(main->Position(), 0.0)) : 0;
}

void AudioSource::SetPosition(float seconds)
{
    if (Voice* const main = Main()) {
        main->GoOnFrom(seconds);
        Silence(*main);
    }
}

void AudioSource::SetPitch(float pitch)
{
    m_pitch = std::max(pitch, 0.01f);
    for (const auto& voice : m_voices) {
        voice->GoOnFrom(voice->Position());
        voice->pitch = m_pitch;
    }
}

void AudioSource::SetLooping(bool looping)
{
    m_looping = looping;
    if (Voice* const main = Main()) {
        main->GoOnFrom(main->Position());
        main->looping = looping;
    }
}

void AudioSource::OnLateFrame()
{
    for (const auto& voice : m_voices)
        Sound(*voice);
    std::erase_if(m_voices, [](const auto& voice) { return voice->IsOver(); });
    std::erase_if(m_fading, [](const auto& voice) { return Time::RealSinceStart() > voice->since + SecondsToFade; });
    if (m_atPoint && m_voices.empty())
        Owner()->Destroy();
}

// Lets the loudspeakers follow what the voice does by the clock.
void AudioSource::Sound(Voice& voice) const
{
    if (!alcGetCurrentContext() || voice.paused)
        return;
    const bool isNew = !voice.heard;
    if (isNew) {
        const double position = voice.Position();
        const ALuint buffer = position < 0 || voice.HasEnded() ? 0 : voice.clip->Buffer();
        if (buffer == 0)
            return;
        ALuint source = 0;
        alGenSources(1, &source);
        voice.heard = source;
        alSourcei(voice.heard, AL_BUFFER, static_cast<ALint>(buffer));
        alSourcef(voice.heard, AL_SEC_OFFSET, static_cast<float>(position));
        alSourcef(voice.heard, AL_REFERENCE_DISTANCE, FullyHeardWithin);
        alSourcei(voice.heard, AL_SOURCE_RELATIVE, !m_atPoint);
        alListenerf(AL_GAIN, LoudestVolume);
        ALint channels = 1;
        alGetBufferi(buffer, AL_CHANNELS, &channels);
        voice.share = channels == 1 && !m_atPoint ? ShareOfMono : 1;
    }
    const AudioMixer* const mixer = m_mixer.Get();
    const float group = mixer ? mixer->Volume(m_groupIndex) : 1;
    alSourcef(voice.heard, AL_GAIN, std::min(voice.volume * m_volume * group / voice.share / LoudestVolume, 1.0f));
    alSourcef(voice.heard, AL_PITCH, voice.pitch);
    alSourcei(voice.heard, AL_LOOPING, voice.looping);
    if (m_atPoint) {
        const glm::vec3 point = Owner()->WorldPosition();
        alSource3f(voice.heard, AL_POSITION, point.x, point.y, -point.z); // OpenAL is right-handed
    }
    if (isNew)
        alSourcePlay(voice.heard);
}
