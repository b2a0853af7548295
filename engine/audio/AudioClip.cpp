/*
 * Keeps the compressed file in memory and turns it into an OpenAL buffer on demand. FromText only
 * opens it to learn its length; Buffer starts the decoding, uploads the result and remembers the
 * number, so a caller that gets 0 has to ask again later.
 */
#include "engine/audio/AudioClip.h"

#include "engine/core/Log.h"

#include <AL/al.h>
#include <stb/stb_vorbis.h>

#include <chrono>
#include <cstdlib>
#include <utility>

namespace {

constexpr float SecondsDecodedAtOnce = 3; // a matter of a few milliseconds

const unsigned char* Bytes(const std::string& file)
{
    return reinterpret_cast<const unsigned char*>(file.data());
}

} // namespace

Keep<const AudioClip> AudioClip::FromText(std::string file, std::string name)
{
    stb_vorbis* const vorbis = stb_vorbis_open_memory(Bytes(file), static_cast<int>(file.size()), nullptr, nullptr);
    const float length = vorbis ? stb_vorbis_stream_length_in_seconds(vorbis) : 0;
    stb_vorbis_close(vorbis);
    if (length <= 0) {
        Log::Error("there is no sound in " + name);
        return nullptr;
    }
    const Keep<AudioClip> clip = new AudioClip;
    clip->m_name = std::move(name);
    clip->m_file = std::move(file);
    clip->m_length = length;
    return clip;
}

AudioClip::~AudioClip()
{
    if (const ALuint buffer = m_buffer)
        alDeleteBuffers(1, &buffer);
}

AudioClip::Samples AudioClip::Decode() const
{
    Samples samples;
    short* values = nullptr;
    const int count = stb_vorbis_decode_memory(Bytes(m_file), static_cast<int>(m_file.size()), &samples.channels,
                                               &samples.rate, &values);
    // The count is per channel: 1000 with two channels are 2000 values. A failure gives a negative
    // count and leaves the samples empty.
    if (count > 0)
        samples.values.assign(values, values + count * samples.channels);
    std::free(values);
    return samples;
}

unsigned AudioClip::Buffer() const
{
    // Reads as 0 again once the device was opened anew; the clip is then decoded afresh, as get()
    // has emptied the future.
    if (m_buffer)
        return m_buffer;
    // A short clip is deferred and decoded by get() below, on the caller's thread. The thread of a
    // long one reads m_file; m_samples is declared after it, so it is destroyed first and waits
    // for that thread.
    if (!m_samples.valid())
        m_samples = std::async(m_length > SecondsDecodedAtOnce ? std::launch::async : std::launch::deferred,
                               &AudioClip::Decode, this);
    if (m_samples.wait_for(std::chrono::seconds(0)) == std::future_status::timeout)
        return 0;
    const Samples samples = m_samples.get();
    ALuint buffer = 0;
    alGenBuffers(1, &buffer);
    alBufferData(buffer, samples.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, samples.values.data(),
                 static_cast<ALsizei>(samples.values.size() * sizeof(std::int16_t)), samples.rate);
    return m_buffer = buffer;
}
