#pragma once

#include "engine/audio/AudioHandle.h"
#include "engine/content/Content.h"

#include <cstdint>
#include <future>
#include <string>
#include <vector>

// A recorded sound, such as "Sounds/Bell": an .ogg file. It is decoded when it is first heard, so that a game which
// knows a hundred sounds still starts at once, and one that runs in silence never decodes any.
class AudioClip : public Content<AudioClip> {
public:
    static constexpr const char* Ending = ".ogg";
    static Keep<const AudioClip> FromText(std::string file, std::string name);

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

    Samples Decode() const;
    // The OpenAL buffer, or 0 while a long clip is still being decoded.
    unsigned Buffer() const;

    std::string m_name;
    std::string m_file;
    float m_length = 0;
    mutable std::future<Samples> m_samples;
    mutable AudioHandle m_buffer;
};
