/*
 * Checks what is heard and when: how the switches and ads set the mixer, how channels replace,
 * fade and pause their clips, and which sound a button makes. The fixture gives each test a new
 * AudioManager, and Source hands out a channel's AudioSource, so that clip, volume and position
 * are read where they take effect. The button test needs no manager: it records the requested
 * sounds and sends touches through input and pointers.
 */
#include "toolkit/sound/AudioManager.h"

#include "ads/vocabulary/AdEvents.h"
#include "engine/content/Template.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointers.h"
#include "engine/window/Display.h"
#include "kit/AllComponents.h"
#include "tests/settings/PublisherSettings.h"
#include "tests/toolkit/PlayedGame.h"
#include "toolkit/sound/AudioAutoButton.h"

#include <gmock/gmock.h>

#include <utility>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

// With the game's own mixer.
class AudioManagerTest : public PlayedGame {
protected:
    void SetUp() override
    {
        PlayedGame::SetUp();
        audio = std::make_unique<AudioManager>();
    }
    ~AudioManagerTest() override { LoadedContent::ForgetUnused(); }

    AudioSource& Source(int channel) { return *audio->GetChannel(channel)->GetAudioSource(); }

    std::unique_ptr<AudioAccess> audio;
    const AudioClipReference tap{{"Sounds/Tap"}}; // less than half a second
    const AudioClipReference bell{{"Sounds/Bell"}}; // more than two seconds
};

} // namespace

TEST_F(AudioManagerTest, SwitchesAndAdsChooseWhatIsHeard)
{
    // Gives the music volume first and that of an effects channel second. A switch that is off
    // compares as 0, one that is on as 1.
    const auto heard = [mixer = AudioMixer::Load(QXConfig::Audio().m_audioMixer)] {
        return std::pair(mixer->Volume(AudioManager::CHANNEL_MUSIC), mixer->Volume(AudioManager::CHANNEL_PROJECT_2));
    };
    EXPECT_THAT(heard(), Pair(1, 1));
    for (const bool music : {false, true})
        for (const bool effects : {false, true}) {
            audio->SetMusicEnabled(music);
            audio->SetSFXEnabled(effects);
            EXPECT_THAT(heard(), Pair(music, effects));
            // An ad silences both whatever the switches say. Afterwards each must return to its
            // switch and not simply to full volume.
            AdEvents::AdStartedShow.Raise();
            EXPECT_THAT(heard(), Pair(0, 0));
            AdEvents::AdFailedShow.Raise();
            EXPECT_THAT(heard(), Pair(music, effects));
        }
    // The loop ended with both switches on, so both must be back at 1 once the ad has been shown.
    AdEvents::AdStartedShow.Raise();
    AdEvents::AdShown.Raise("Shop");
    EXPECT_THAT(heard(), Pair(1, 1));

    const PublisherSettings settings(R"({ "audio": { "enableMusic": false } })");
    EXPECT_FALSE(audio->MusicEnabled());
    EXPECT_TRUE(audio->SFXEnabled());
    // The player's switch can't bring back music that the publisher has turned off. Effects aren't
    // touched by that setting.
    audio->SetMusicEnabled(true);
    EXPECT_THAT(heard(), Pair(0, 1));
}

TEST_F(AudioManagerTest, AChannelPlaysOneClipAtATimeAndTellsOfItsEnd)
{
    std::string told;
    // Makes a callback that appends its word to the common text, so the text shows which callbacks
    // ran and in what order.
    const auto tell = [&told](const char* what) { return [&told, what] { told += what; }; };
    audio->PlaySFX(bell, {.callback = tell("bell ")});
    Pass(1);
    // Without force a busy channel keeps its clip, and the callback of the refused one is dropped
    // with it.
    audio->PlaySFX(tap, {.force = false, .callback = tell("never ")});
    EXPECT_EQ(Source(AudioManager::CHANNEL_SFX).Clip()->Name(), "Sounds/Bell");
    // With force, the default, the tap cuts the bell off and its callback takes the place of the
    // bell's, so "bell " is never told.
    audio->PlaySFX(tap, {.callback = tell("tap ")});
    Pass(0.5f);
    EXPECT_EQ(told, "tap ");
    EXPECT_FALSE(Source(AudioManager::CHANNEL_SFX).IsPlaying());
    Pass(2);
    EXPECT_EQ(told, "tap tap "); // the bell's time is over too, and this is the latest callback

    audio->PlaySFX(bell);
    Pass(0.5f);
    // Half a second has been played, so the clip starts there again and not at 0.
    audio->PlaySFXFromLastPlaybackTime(bell);
    EXPECT_NEAR(audio->GetPlaybackTime(AudioManager::CHANNEL_SFX), 0.5f, 0.02f);
    // The channel's source doesn't belong to the scene, so the sound goes on when the scene is
    // destroyed.
    world.DestroyScene();
    EXPECT_TRUE(Source(AudioManager::CHANNEL_SFX).IsPlaying());

    // This channel plays through an object of its own in the world, named "Sound".
    audio->PlaySFX(tap, {.channel = AudioManager::CHANNEL_ONESHOT});
    EXPECT_TRUE(world.Find("Sound"));
    audio->PlaySFX(bell, {.looping = true});
    audio->StopSFX(tap); // it isn't there any more
    EXPECT_TRUE(Source(AudioManager::CHANNEL_SFX).IsPlaying());
    audio->StopSFX(bell);
    EXPECT_FALSE(Source(AudioManager::CHANNEL_SFX).IsPlaying());
    EXPECT_THAT(complaints, IsEmpty());
    // A channel outside the range stops nothing and is only complained about.
    audio->Stop(AudioManager::CHANNEL_PROJECT_9);
    EXPECT_THAT(complaints, ElementsAre("\nAUDIO :: Channel index out of range, no channel will stop"));
}

TEST_F(AudioManagerTest, TheSameSoundTwiceAtOnceIsHeardOnce)
{
    // Tells whether a call made a new "Sound" object. The object is destroyed at once, or the next
    // call would find the old one and take it for its own.
    const auto isHeard = [this](const AudioClipReference& sound) {
        audio->PlayOneShotSFX(sound, 1, AudioManager::CHANNEL_ONESHOT, 1);
        SceneObject* const heard = world.Find("Sound");
        if (heard)
            heard->DestroyNow();
        return heard != nullptr;
    };
    EXPECT_TRUE(isHeard(tap));
    // The repeat in the same moment is dropped, but only for the same clip, as the bell shows.
    // After 0.1 seconds the tap may sound again.
    EXPECT_FALSE(isHeard(tap));
    EXPECT_TRUE(isHeard(bell));
    Pass(0.1);
    EXPECT_TRUE(isHeard(tap));
}

TEST_F(AudioManagerTest, AChannelFadesIntoItsPauseAndBack)
{
    AudioChannel& channel = *audio->GetChannel(AudioManager::CHANNEL_MUSIC);
    const AudioSource& source = *channel.GetAudioSource();
    audio->PlayMusic(bell, {.looping = true, .channel = AudioManager::CHANNEL_MUSIC});
    // The fade takes 1 second: at 0.5 the volume is half and the clip still runs, and only after
    // the fade, at 1.1, does it stand still.
    channel.Pause(1);
    Pass(0.5f);
    EXPECT_NEAR(source.Volume(), 0.5f, 0.02f);
    EXPECT_TRUE(source.IsPlaying());
    Pass(0.6f);
    EXPECT_FALSE(source.IsPlaying());
    const float position = source.Position();
    Pass(1);
    channel.Unpause(1);
    // The second spent in the pause must not count, so the clip goes on from where it stopped.
    EXPECT_EQ(source.Position(), position);
    Pass(0.5f);
    EXPECT_NEAR(source.Volume(), 0.5f, 0.02f);
    EXPECT_TRUE(source.IsPlaying());

    channel.Pause(1); // before it is back
    // New music must undo the pause that has just begun. Otherwise that fade would run on and stop
    // the new clip within the 2 seconds.
    audio->PlayMusic(tap, {.looping = true, .channel = AudioManager::CHANNEL_MUSIC});
    Pass(2);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_EQ(source.Volume(), 1);
    audio->SetChannelVolumeInTime(AudioManager::CHANNEL_MUSIC, 0, 0.5f);
    Pass(0.25f);
    // The way from 1 to 0 takes 0.5 seconds, so 0.25 is half of it. This fade is twice as fast as
    // those above, so the same error in time makes twice the error in volume.
    EXPECT_NEAR(source.Volume(), 0.5f, 0.04f);
}

TEST_F(AudioManagerTest, TheMusicOfAPlaceGoesOnWhereThePlayerLeftIt)
{
    ListAllComponents();
    Riredara::Audio.Initialise(*audio);
    const Keep<const Template> home = Template::FromText(
        R"({ "components": [ { "type": "BackgroundMusic", "m_music": { "audioClip": "Sounds/HomeMusic" } } ] })");
    const AudioSource& source = Source(AudioManager::CHANNEL_MUSIC);
    home->Instantiate();
    Pass(2);
    EXPECT_TRUE(source.IsPlaying());
    // The component that asked for the music goes with its scene, and the channel must fall silent
    // within 3 seconds.
    world.DestroyScene();
    Pass(3);
    EXPECT_FALSE(source.IsPlaying());
    const float position = source.Position();
    // Two seconds were played before the scene ended, so more than 2 means that the music ran on
    // for a moment while it left.
    EXPECT_GT(position, 2);
    home->Instantiate();
    Pass(2);
    // A fresh start would be at about 2. The music must instead go on from the kept position.
    EXPECT_NEAR(source.Position(), position + 2, 0.1f);
    EXPECT_EQ(source.Volume(), 1);
    Riredara::Audio.Clear();
}

TEST(ButtonSound, YesSoundsUnlikeNoAndNothingSoundsTwice)
{
    // Takes the place of the audio service and writes down the path of each one-shot sound instead
    // of playing it.
    struct Recorder : AudioAccess {
        void PlayOneShotSFX(const AudioClipReference& sound, float, int, float) override
        {
            heard.push_back(sound.audioClip.Path());
        }
        bool SFXEnabled() const override { return true; }
        std::vector<std::string> heard;
    } recorder;
    ListAllComponents();
    Riredara::Audio.Initialise(recorder);
    World world;
    SceneObject* const canvas = SceneObject::Create("Canvas");
    canvas->Add<Canvas>();
    canvas->Add<AudioAutoButton>();
    // Touches the middle of the display and lets go, each in a frame of its own, so the control
    // has to lie there. It is destroyed afterwards so that it can't catch the touch meant for the
    // next one.
    const auto press = [&](SceneObject* control) {
        // Touches are matched against laid out rectangles, and the control has only just been
        // added.
        Canvas::LayOutAll();
        for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
            Input::Report({0, phase, Display::Get().size / 2});
            Input::NextFrame();
            Pointers::Step();
            world.RunStarted();
            world.RunLateFrames();
        }
        control->DestroyNow();
    };
    for (const char* const widget : {"YesButton", "NoButton", "SmallButton"})
        press(Template::Load(std::string("Prefabs/Widgets/") + widget)->Instantiate(canvas));
    // This button brings no sound, so the AudioAutoButton on the canvas has to supply one. The
    // widgets before it have their own and must not get a second: four presses make exactly four
    // sounds.
    SceneObject* const plain = SceneObject::Create("Plain", canvas);
    plain->Add<Rect>();
    plain->Add<Image>();
    plain->Add<Button>();
    press(plain);
    EXPECT_THAT(recorder.heard,
                ElementsAre("Sounds/Yes", "Sounds/No", "Sounds/Tap", Sounds().AutoButton.audioClip.Path()));
    Riredara::Audio.Clear();
    Input::NextFrame();
}
