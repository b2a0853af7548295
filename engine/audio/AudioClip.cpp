#include "engine/audio/AudioClip.h"

#include "engine/core/Log.h"
#include "engine/storage/Files.h"

#include <AL/al.h>
#include <SDL.h>
#include <stb/stb_vorbis.h>

#include <algorithm>
#include <chrono>
#include <functional>
#include <memory>

namespace {

constexpr float SecondsDecodedAtOnce = 2; // a matter of a few milliseconds

bool IsWave(const std::string& file)
{
    return file.starts_with("RIFF");
}

} // namespace

Keep<AudioClip> AudioClip::Load(const std::filesystem::path& path)
{
    const Keep<AudioClip> clip = new AudioClip;
    clip->m_name = path.stem();
    clip->m_file = Files::Read(path).value_or("");
    if (IsWave(clip->m_file)) {
        const Samples samples = Decode(clip->m_file);
        if (!samples.values.empty())
            clip->m_length =
                static_cast<float>(samples.values.size()) / static_cast<float>(samples.channels * samples.rate);
    } else {
        const auto* const bytes = reinterpret_cast<const unsigned char*>(clip->m_file.data());
        if (stb_vorbis* const vorbis =
                stb_vorbis_open_memory(bytes, static_cast<int>(clip->m_file.size()), nullptr, nullptr)) {
            clip->m_length = stb_vorbis_stream_length_in_seconds(vorbis);
            stb_vorbis_close(vorbis);
        }
    }
    if (clip->m_length > 0)
        return clip;
    Log::Error("There is no sound in " + path.string());
    return nullptr;
}

AudioClip::~AudioClip()
{
    if (m_buffer)
        alDeleteBuffers(1, &m_buffer);
}

AudioClip::Samples AudioClip::Decode(const std::string& file)
{
    Samples samples;
    if (IsWave(file)) {
        SDL_AudioSpec spec;
        std::uint8_t* bytes = nullptr;
        std::uint32_t size = 0;
        if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1, &spec, &bytes, &size))
            return samples;
        samples.channels = std::min<int>(spec.channels, 2);
        samples.rate = spec.freq;
        const std::unique_ptr<SDL_AudioStream, void (*)(SDL_AudioStream*)> stream(
            SDL_NewAudioStream(spec.format, spec.channels, spec.freq, AUDIO_S16SYS,
                               static_cast<std::uint8_t>(samples.channels), spec.freq),
            &SDL_FreeAudioStream);
        SDL_AudioStreamPut(stream.get(), bytes, static_cast<int>(size));
        SDL_AudioStreamFlush(stream.get());
        SDL_FreeWAV(bytes);
        samples.values.resize(static_cast<std::size_t>(SDL_AudioStreamAvailable(stream.get())) / sizeof(std::int16_t));
        SDL_AudioStreamGet(stream.get(), samples.values.data(),
                           static_cast<int>(samples.values.size() * sizeof(std::int16_t)));
    } else {
        short* values = nullptr;
        const int count =
            stb_vorbis_decode_memory(reinterpret_cast<const unsigned char*>(file.data()), static_cast<int>(file.size()),
                                     &samples.channels, &samples.rate, &values);
        if (count > 0)
            samples.values.assign(values, values + count * samples.channels);
        std::free(values);
    }
    return samples;
}

unsigned AudioClip::Buffer()
{
    if (m_buffer)
        return m_buffer;
    if (!m_samples.valid())
        m_samples = std::async(m_length > SecondsDecodedAtOnce ? std::launch::async : std::launch::deferred, &Decode,
                               std::cref(m_file));
    if (m_samples.wait_for(std::chrono::seconds(0)) == std::future_status::timeout)
        return 0;
    const Samples samples = m_samples.get();
    alGenBuffers(1, &m_buffer);
    alBufferData(m_buffer, samples.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, samples.values.data(),
                 static_cast<ALsizei>(samples.values.size() * sizeof(std::int16_t)), samples.rate);
    return m_buffer;
}
