/*
 * Plays the hall monitor through its events, with the test as the player. The first test notes for
 * each encounter whether the coming decision will be right, presses the button, and compares these
 * notes with the verdicts that the game gives. The second one checks that the sound of steps ends
 * when cloud data is restored.
 */
#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/audio/AudioSource.h"
#include "game/vocabulary/GameplayEvents.h"
#include "game/vocabulary/GameScreenManager.h"
#include "minigames/hall/HallMonitorEvents.h"
#include "minigames/hall/StudentInformation.h"
#include "social/SocialPlatformEvents.h"
#include "tests/minigames/DayWith.h"
#include "tests/WholeGame.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <set>

// On every other walk the player lets everybody go. On the others he sends the children to the principal, and stuns the
// bully.
TEST(Hall, SendsThoseToThePrincipalOfWhomACardSaysSomethingBad)
{
    const TempFolder data;
    WholeGame game(data, &GiveDayWith<MiniGameTypes::HALL_MONITOR>);
    bool letsGo = true, isOnBully = false;
    std::vector<bool> verdicts, deserved;
    std::ptrdiff_t goodCards = 0;
    const Callback<const std::vector<const StudentInformation*>&> read = [&](const auto& cards) {
        isOnBully = false;
        const auto good =
            std::ranges::count(cards, StudentInformation::Severity::LET_GO, &StudentInformation::severity);
        goodCards += good;
        // Letting go is right with three good cards, sending away with fewer. With two good cards
        // on a walk to the principal this is false == false, so the decision is right.
        deserved.push_back(letsGo == (good == 3));
        EXPECT_EQ(std::set(cards.begin(), cards.end()).size(), 3u);
    };
    const Callback<> seeBully = [&] {
        isOnBully = true;
        deserved.push_back(!letsGo);
    };
    const Callback<bool> hear = [&](bool correct) { verdicts.push_back(correct); };
    GameplayEvents::ShowStudentInfo += read;
    GameplayEvents::ShowBullyPanel += seeBully;
    GameplayEvents::DecisionReaction += hear;
    for (int walk = 1; walk <= 6; ++walk, letsGo = !letsGo) {
        GameScreenManager::ReplaceScreen(GameScreenManager::GAME_SCREEN);
        GameplayEvents::GameStarted.Raise();
        for (int second = 0; second < 90 && std::ssize(verdicts) < 3 * walk; ++second) {
            game.Pass(1);
            // An encounter adds to deserved at once and to verdicts only after the decision. While
            // both are equally long nobody waits for an answer, and no button is pressed.
            if (deserved.size() == verdicts.size())
                continue;
            (letsGo          ? GameplayEvents::LetGoPressed
                 : isOnBully ? GameplayEvents::StunPressed
                             : GameplayEvents::SendToPrinciplePressed)
                .Raise();
            GameplayEvents::StudentTasered.Raise(nullptr); // heard once the film is over
        }
        MiniGameManager::Instance()->Reset(); // before its results
        game.Pass(1);
    }
    // The callbacks refer to locals of this test, so they must be off the events before it
    // returns.
    GameplayEvents::ShowStudentInfo -= read;
    GameplayEvents::ShowBullyPanel -= seeBully;
    GameplayEvents::DecisionReaction -= hear;
    EXPECT_EQ(verdicts.size(), 18u);
    EXPECT_EQ(verdicts, deserved);
    // 18 is half of 36 cards, three each for twelve children, if the other six of the 18
    // encounters are with the bully.
    EXPECT_GT(goodCards, 18); // more than half of them
}

TEST(Hall, IsNotHeardAnyMoreOnceThePlayerWasTakenHome)
{
    const TempFolder data;
    WholeGame game(data, &GiveDayWith<MiniGameTypes::HALL_MONITOR>);
    GameScreenManager::ReplaceScreen(GameScreenManager::GAME_SCREEN);
    GameplayEvents::GameStarted.Raise();
    const auto isWalking = [] {
        const AudioSource& sound = *Riredara::Audio->GetAudioSourceForChannel(AudioAccess::CHANNEL_SFX);
        return sound.IsPlaying() && sound.Clip() == Sounds().concreteFootSteps.audioClip.Get();
    };
    for (int i = 0; i < 100 && !isWalking(); ++i)
        game.Pass(0.1);
    // If no steps were heard within these ten seconds, the last check would pass without proving
    // anything.
    ASSERT_TRUE(isWalking());
    SocialPlatformEvents::OnCloudDataRestored.Raise();
    game.Pass(0.1);
    EXPECT_FALSE(isWalking());
}
