#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"

#define AL_ALEXT_PROTOTYPES
#include "tests/Pass.h"

#include <AL/alc.h>
#include <AL/alext.h>
#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>
#include <numbers>

namespace fs = std::filesystem;

namespace {

class Audio : public testing::Test {
protected:
    Audio()
    {
        Time::Reset(true);
        source = SceneObject::Create("Channel")->Add<AudioSource>();
    }

    static void Frames(int count) { Pass(count / 60.0); }

    static Keep<AudioClip> Tone(int seconds = 1)
    {
        constexpr int Rate = 8000;
        std::string wave;
        const auto add = [&](int value, int bytes) {
            for (int i = 0; i < bytes; ++i)
                wave += static_cast<char>(value >> 8 * i & 255);
        };
        const int size = 2 * Rate * seconds;
        wave += "RIFF";
        add(36 + size, 4);
        wave += "WAVEfmt ";
        add(16, 4);
        add(1, 2); // plain samples
        add(1, 2); // of one channel
        add(Rate, 4);
        add(2 * Rate, 4);
        add(2, 2);
        add(16, 2);
        wave += "data";
        add(size, 4);
        for (int i = 0; i < Rate * seconds; ++i)
            add(static_cast<int>(8000 * std::sin(2 * std::numbers::pi * 500 * i / Rate)), 2);
        const fs::path file = fs::temp_directory_path() / ("lectova-tone-" + std::to_string(getpid()) + ".wav");
        Files::Replace(file, wave);
        const Keep<AudioClip> clip = AudioClip::Load(file);
        fs::remove(file);
        return clip;
    }

    World world;
    AudioSource* source;
};

} // namespace

TEST_F(Audio, InSilenceAClipLastsAsLongAsItWouldBeHeard)
{
    source->SetClip(Tone());
    ASSERT_TRUE(source->Clip());
    EXPECT_FLOAT_EQ(source->Clip()->Length(), 1);
    source->Play(44100 / 2);
    Frames(29);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_EQ(source->Position(), 0);
    Frames(31);
    EXPECT_NEAR(source->Position(), 0.5, 1e-3);
    source->Pause();
    Frames(100);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_NEAR(source->Position(), 0.5, 1e-3);
    source->Unpause();
    source->SetPitch(2);
    Frames(14);
    EXPECT_TRUE(source->IsPlaying());
    Frames(2);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(source->Position(), 0);

    source->SetPitch(1);
    source->SetLooping(true);
    source->Play();
    source->PlayOneShot(source->Clip());
    Frames(150);
    EXPECT_NEAR(source->Position(), 0.5, 1e-3);
    source->SetPosition(0.9f);
    source->SetLooping(false);
    Frames(5);
    EXPECT_TRUE(source->IsPlaying());
    Frames(2);
    EXPECT_FALSE(source->IsPlaying());

    source->Play();
    source->Owner()->SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(Audio, OnlyAFileWithSoundIsAClip)
{
    const Keep<AudioClip> bell = AudioClip::Load("resources/Sounds/Bell.ogg");
    ASSERT_TRUE(bell);
    EXPECT_EQ(bell->Name(), "Bell");
    EXPECT_NEAR(bell->Length(), 2.2, 1e-3);
    Log::SetConsole(false);
    EXPECT_FALSE(AudioClip::Load("missing.ogg"));
    EXPECT_FALSE(AudioClip::Load("CMakeLists.txt"));
    Log::SetConsole(true);
}

TEST_F(Audio, SnapshotsBlendAndTheMasterCountsForAllGroups)
{
    const Keep<AudioMixer> mixer =
        new AudioMixer({"Master", "Music", "SFX"}, {{"AllOn", {1, 1, 1}}, {"Low", {0.5f, 1, 0}}});
    EXPECT_EQ(mixer->FindSnapshot("Missing"), nullptr);
    mixer->SwitchTo(*mixer->FindSnapshot("Low"), 1);
    Frames(30);
    EXPECT_NEAR(mixer->Volume(0), 0.75, 1e-3);
    EXPECT_NEAR(mixer->Volume(2), 0.75 * 0.5, 1e-3);
    mixer->SwitchTo(*mixer->FindSnapshot("AllOn"));
    EXPECT_EQ(mixer->Volume(2), 1);
    EXPECT_THROW(AudioMixer({"Master"}, {{"AllOn", {}}}), std::invalid_argument);
}

// What the loudspeakers would give, rendered into memory.
class HeardAudio : public Audio {
protected:
    HeardAudio()
        : m_device(alcLoopbackOpenDeviceSOFT(nullptr))
    {
        const ALCint format[] = {ALC_FORMAT_CHANNELS_SOFT,
                                 ALC_STEREO_SOFT,
                                 ALC_FORMAT_TYPE_SOFT,
                                 ALC_FLOAT_SOFT,
                                 ALC_FREQUENCY,
                                 Rate,
                                 ALC_HRTF_SOFT,
                                 0,
                                 0};
        alcMakeContextCurrent(alcCreateContext(m_device, format));
    }
    ~HeardAudio() override
    {
        source->Stop();
        ALCcontext* const context = alcGetCurrentContext();
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(context);
        alcCloseDevice(m_device);
    }

    // The loudness of the left and the right side over some frames.
    std::pair<double, double> Hear(int frames)
    {
        double left = 0, right = 0;
        int count = 0;
        for (int i = 0; i < frames; ++i) {
            Frames(1);
            float samples[Rate / 60][2];
            alcRenderSamplesSOFT(m_device, samples, Rate / 60);
            for (const auto& sample : samples) {
                left += sample[0] * sample[0];
                right += sample[1] * sample[1];
                ++count;
            }
        }
        return {std::sqrt(left / count), std::sqrt(right / count)};
    }

    static constexpr int Rate = 48000;

private:
    ALCdevice* m_device;
};

TEST_F(HeardAudio, TheLoudspeakersFollow)
{
    const Keep<AudioMixer> mixer = new AudioMixer({"Master"}, {{"AllOn", {1}}, {"AllOff", {0}}});
    source->SetOutput(mixer, 0);
    source->SetClip(Tone());
    EXPECT_EQ(Hear(2).first, 0);
    source->Play();
    const double full = Hear(10).first;
    EXPECT_GT(full, 0.05);
    source->SetVolume(0.5f);
    Hear(2);
    EXPECT_NEAR(Hear(10).first, full / 2, full / 20);
    mixer->SwitchTo(*mixer->FindSnapshot("AllOff"));
    Hear(2);
    EXPECT_NEAR(Hear(5).first, 0, 1e-4);
    mixer->SwitchTo(*mixer->FindSnapshot("AllOn"));
    source->Stop();
    Hear(2);
    EXPECT_NEAR(Hear(5).first, 0, 1e-4);

    source->SetVolume(1);
    source->PlayOneShot(source->Clip(), 3);
    Hear(2);
    EXPECT_NEAR(Hear(10).first, full * 3, full / 5);
    source->Stop();
    Hear(2);
}

TEST_F(HeardAudio, ALongClipIsHeardOnceItIsDecoded)
{
    source->SetClip(Tone(3));
    source->SetLooping(true);
    source->Play();
    while (Hear(1).first == 0) { }
    EXPECT_GT(Hear(10).first, 0.05);
}

TEST_F(HeardAudio, ASoundAtAPointComesFromThereAndLeavesNothingBehind)
{
    SceneObject* const ears = SceneObject::Create("Ears");
    ears->Add<AudioListener>();
    Hear(1);
    AudioSource::PlayAtPoint(Tone(), {3, 0, 0});
    Hear(2);
    const auto [left, right] = Hear(10);
    EXPECT_GT(right, left * 1.5);
    ears->SetEulerAngles({0, 180, 0});
    Hear(5);
    const auto [leftTurned, rightTurned] = Hear(10);
    EXPECT_GT(leftTurned, rightTurned * 1.5);
    EXPECT_TRUE(world.Find("Sound"));
    Hear(40);
    EXPECT_FALSE(world.Find("Sound"));
}
