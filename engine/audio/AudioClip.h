#pragma once

#include "engine/core/Object.h"

#include <cstdint>
#include <filesystem>
#include <future>
#include <string>
#include <vector>

// A recorded sound, read from an .ogg or .wav file. It is decoded when it is first heard, so that a game which knows a
// hundred sounds still starts at once, and one that runs in silence never decodes any.
class AudioClip : public Counted {
public:
    // Null if there is no such sound; the log says why.
    static Keep<AudioClip> Load(const std::filesystem::path& file);

    const std::string& Name() const { return m_name; }
    float Length() const { return m_length; } // seconds, more than 0

private:
    friend class AudioSource;

    struct Samples {
        int channels = 0;
        int rate = 0;
        std::vector<std::int16_t> values;
    };

    AudioClip() = default;
    ~AudioClip() override;

    static Samples Decode(const std::string& file);
    // The OpenAL buffer, or 0 while a long clip is still being decoded.
    unsigned Buffer();

    std::string m_name;
    std::string m_file;
    float m_length = 0;
    std::future<Samples> m_samples;
    unsigned m_buffer = 0;
};
