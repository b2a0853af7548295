/*
 * Tests audio sources, mixers and clips twice over: first by the state they report, then by the
 * samples OpenAL renders. The plain fixture opens no sound device, so its tests check positions,
 * volumes and complaints while game time passes in sixtieths of a second. The derived fixture
 * opens a loopback device and, after each frame, renders the matching stretch of sound into
 * memory, where its loudness and its steepest step are measured. Its device has to be opened
 * before a test listens and closed only after the decoded clips are gone.
 */
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/ComponentTypes.h"
#include "engine/content/Template.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "tests/Complaints.h"
#include "tests/TestResources.h"

#define AL_ALEXT_PROTOTYPES
#include "tests/Pass.h"

#include <AL/alc.h>
#include <AL/alext.h>
#include <gmock/gmock.h>

#include <cmath>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Audio : public testing::Test {
protected:
    Audio()
    {
        Time::Reset(true);
        for (const std::string name : {"Tone", "LongTone"}) // of 1 and 3 seconds
            resources.Add(name, *Files::Read("tests/engine/" + name + AudioClip::Ending), AudioClip::Ending);
        // Volumes stand in the order of the groups, so "Low" halves Master, leaves Music alone and
        // silences SFX.
        resources.Add("Mixer", R"({ "groups": ["Master", "Music", "SFX"], "snapshots": [
            { "name": "AllOn", "volumes": [1, 1, 1] }, { "name": "Low", "volumes": [0.5, 1, 0] } ] })");
        source = SceneObject::Create("Channel")->Add<AudioSource>();
        source->SetClip({"Tone"});
    }

    // Counts in sixtieths of a second, so 30 frames are half a second of game time.
    static void Frames(int count) { Pass(count / 60.0); }

    TestResources resources;
    World world;
    AudioSource* source;
};

} // namespace

TEST_F(Audio, InSilenceAClipLastsAsLongAsItWouldBeHeard)
{
    ASSERT_TRUE(source->Clip());
    EXPECT_FLOAT_EQ(source->Clip()->Length(), 1);
    // The delay is counted in samples at 44100 a second. These 22050 are half a second, or 30
    // frames: nothing has moved after 29, and after 60 the clip stands at 0.5.
    source->PlayDelayed(44100 / 2);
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
    // Half a second of the clip is left, which at double pitch lasts 15 frames. It still plays
    // after 14 and has ended after 16, with the position back at 0.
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
    // 150 frames are 2.5 seconds, so the looping clip of one second is halfway through its third
    // round. The one-shot beside it must not disturb that position.
    Frames(150);
    EXPECT_NEAR(source->Position(), 0.5, 1e-3);
    // From 0.9 a tenth of a second remains, which is 6 frames: playing after 5, over after 7.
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

TEST_F(Audio, TemplatesNameClipsAndMixers)
{
    // The templates below name their component type as text, so the types are listed before one is
    // read.
    ListEngineComponents();
    resources.Add("Clock", R"({ "name": "Clock", "components": [ { "type": "AudioSource",
        "m_clip": "Tone", "m_mixer": "Mixer", "m_group": "SFX", "m_looping": true, "m_playsAtOnce": true } ] })");
    Complaints complaints;
    const auto* const clock = Template::Load("Clock")->Instantiate()->Get<AudioSource>();
    // 1.5 seconds of a looping one-second clip leave it at 0.5, which also shows that it began to
    // play without a call.
    Frames(90);
    EXPECT_NEAR(clock->Position(), 0.5, 1e-3);
    EXPECT_THAT(complaints, IsEmpty());

    resources.Add("Silent", "RIFF", AudioClip::Ending);
    EXPECT_FALSE(AudioClip::Load("Silent"));
    Template::FromText(R"({ "components": [ { "type": "AudioSource", "m_clip": "Missing" } ] })");
    source->SetOutput({"Mixer"}, "Voices");
    EXPECT_THAT(complaints,
                ElementsAre("there is no sound in Silent",
                            HasSubstr("AudioSource.m_clip: there is no resource \"Missing.ogg\""),
                            "Channel: the mixer Mixer has no group \"Voices\""));
}

TEST_F(Audio, SnapshotsBlendAndTheMasterCountsForAllGroups)
{
    const AudioMixer* const mixer = AudioMixer::Load("Mixer");
    EXPECT_EQ(mixer->FindSnapshot("Missing"), nullptr);
    mixer->SwitchTo(*mixer->FindSnapshot("Low"), 1);
    // Halfway through the blend Master has gone from 1 to 0.75 and SFX from 1 to 0.5. A group's
    // volume is multiplied by Master's, so SFX gives 0.375.
    Frames(30);
    EXPECT_NEAR(mixer->Volume(0), 0.75, 1e-3);
    EXPECT_NEAR(mixer->Volume(2), 0.75 * 0.5, 1e-3);
    mixer->SwitchTo(*mixer->FindSnapshot("AllOn"));
    EXPECT_EQ(mixer->Volume(2), 1);

    Complaints complaints;
    EXPECT_FALSE(AudioMixer::FromText(R"({ "groups": ["Master"], "snapshots": [ { "name": "AllOn" } ] })"));
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("the snapshot AllOn needs one volume for each group")));
}

// What the loudspeakers would give, rendered into memory.
class HeardAudio : public Audio {
protected:
    HeardAudio() { Open(); }
    ~HeardAudio() override
    {
        // The order matters: the source lets go of its clip and is destroyed, so that the clip
        // counts as unused when content is forgotten, and only then is the device closed. The base
        // class's members are destroyed after this body, too late for that.
        source->SetClip({});
        source->Owner()->DestroyNow();
        LoadedContent::ForgetUnused(); // what is decoded belongs to the device
        Close();
    }

    void Open()
    {
        // A loopback device plays nothing by itself; it renders samples only when asked, which
        // ties the sound to the test's frames instead of the real clock.
        m_device = alcLoopbackOpenDeviceSOFT(nullptr);
        // Pairs of a name and a value, ended by a single 0. HRTF is switched off so that its
        // filtering doesn't alter the measured loudness.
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
    void Close()
    {
        ALCcontext* const context = alcGetCurrentContext();
        // A context must not be current when it is destroyed, and a device can be closed only once
        // its contexts are gone.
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
            // 48000 / 60 is exactly 800 samples, so the rendered sound keeps pace with game time.
            float samples[Rate / 60][2];
            alcRenderSamplesSOFT(m_device, samples, Rate / 60);
            for (const auto& sample : samples) {
                // Only the left side is watched for clicks. The last sample is kept between calls,
                // so a jump at the border of two blocks counts too.
                steepest = std::max(steepest, std::abs(sample[0] - std::exchange(m_last, sample[0])));
                left += sample[0] * sample[0];
                right += sample[1] * sample[1];
                ++count;
            }
        }
        return {std::sqrt(left / count), std::sqrt(right / count)};
    }

    static constexpr int Rate = 48000;
    float steepest = 0; // step from one sample to the next; a click's is a multiple of a tone's

private:
    ALCdevice* m_device;
    float m_last = 0;
};

TEST_F(HeardAudio, TheLoudspeakersFollow)
{
    const AudioMixer* const mixer = AudioMixer::Load("Mixer");
    source->SetOutput({"Mixer"}, "SFX");
    EXPECT_EQ(Hear(2).first, 0);
    source->Play();
    const double full = Hear(10).first;
    EXPECT_GT(full, 0.05);
    source->SetVolume(0.5f);
    // Two frames are heard and dropped so that the change has settled before the loudness is
    // measured.
    Hear(2);
    EXPECT_NEAR(Hear(10).first, full / 2, full / 20);
    mixer->SwitchTo(*mixer->FindSnapshot("Low"));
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

TEST_F(HeardAudio, StopEndsTheClipAloneAndWithoutAClick)
{
    source->PlayOneShot(source->Clip());
    source->Play();
    Hear(2);
    // The same clip sounds twice in step, so the two waves add up and stopping one must leave half
    // the loudness.
    const double both = Hear(10).first;
    // Keeps the steepest step of undisturbed sound and starts anew, so that the later value covers
    // just the stop and the pause.
    const float wave = std::exchange(steepest, 0);
    source->Stop();
    Hear(2);
    EXPECT_NEAR(Hear(5).first, both / 2, both / 20);
    source->Pause();
    Hear(2);
    EXPECT_EQ(Hear(1).first, 0);
    EXPECT_LT(steepest, wave * 1.05f);
    source->Unpause();
    EXPECT_GT(Hear(5).first, 0);

    // A whole second, enough for the one-shot to run out before the next part.
    Hear(60);
    source->Play();
    source->SetClip({"LongTone"});
    // The new clip waits for a second, so what is heard in the next 5 frames can only be the clip
    // played before.
    source->PlayDelayed(44100);
    EXPECT_GT(Hear(5).first, both / 3); // the one before isn't cut short
    source->Owner()->SetActive(false);
    EXPECT_EQ(Hear(1).first, 0);
}

TEST_F(HeardAudio, ALongClipIsHeardOnceItIsDecoded)
{
    source->SetClip({"LongTone"});
    // Every round of the wait below also lets game time pass; looping keeps the clip from ending
    // meanwhile.
    source->SetLooping(true);
    source->Play();
    while (Hear(1).first == 0) { }
    EXPECT_GT(Hear(10).first, 0.05);
}

TEST_F(HeardAudio, WhatPlaysGoesOnOnceTheLoudspeakersAreOpenedAnew)
{
    source->SetLooping(true);
    source->Play();
    Hear(10);
    Close();
    // Handles from the closed device mean nothing to the next one, so they are dropped between
    // closing and opening.
    AudioHandle::ForgetAll();
    Open();
    EXPECT_GT(Hear(10).first, 0.05);
}

TEST_F(HeardAudio, ASoundAtAPointComesFromThereAndLeavesNothingBehind)
{
    SceneObject* const ears = SceneObject::Create("Ears");
    ears->Add<AudioListener>();
    Hear(1);
    AudioSource::PlayAtPoint(source->Clip(), {3, 0, 0});
    Hear(2);
    const auto [left, right] = Hear(10);
    EXPECT_GT(right, left * 1.5);
    ears->SetEulerAngles({0, 180, 0});
    Hear(5);
    const auto [leftTurned, rightTurned] = Hear(10);
    EXPECT_GT(leftTurned, rightTurned * 1.5);
    EXPECT_TRUE(world.Find("Sound"));
    // The clip lasts 60 frames. 27 have passed when its object is still found, and these 40 bring
    // it to 67, past the end.
    Hear(40);
    EXPECT_FALSE(world.Find("Sound"));
}
