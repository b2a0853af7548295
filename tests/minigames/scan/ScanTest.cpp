#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/core/Random.h"
#include "game/people/StudentManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "game/vocabulary/GameScreenManager.h"
#include "minigames/scan/BodyCheckItemController.h"
#include "minigames/scan/ScanEvents.h"
#include "social/SocialPlatformEvents.h"
#include "tests/app/Play.h"
#include "tests/Complaints.h"
#include "tests/minigames/DayWith.h"
#include "tests/Pass.h"
#include "tests/WholeGame.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace {

class PocketsTest : public testing::Test {
protected:
    PocketsTest()
    {
        ListAllComponents();
        Riredara::Audio.Initialise(m_silence);
    }
    ~PocketsTest() override { Riredara::Clear(); }

    // Of a child with so many kinds of things; -1: as chance wants it.
    static BodyCheckItemController& Fill(int kinds)
    {
        auto* const student = Template::FromText(R"({ "name": "Ada", "template": "Prefabs/Students/Ada",
            "components": [ { "type": "Student", "m_bodyScanGoodItemsOverride": )"
                                                 + std::to_string(kinds) + " } ] }")
                                  ->Instantiate()
                                  ->Get<Student>();
        auto& pockets = *Template::Load("Prefabs/Pockets/Pockets")
                             ->Instantiate(student->Owner()->Find("Figure/Body/Hips"))
                             ->Get<BodyCheckItemController>();
        pockets.EnableItems({});
        return pockets;
    }

    World world;
    Complaints complaints;

private:
    AudioAccess m_silence;
};

} // namespace

// Wherever the things are, the search comes to its end: with something forbidden, or with empty pockets.
TEST_F(PocketsTest, HoldOneThingInEachPlaceAndAllCanBeFound)
{
    constexpr int Places = 5;
    for (int seed = 0; seed < 60; ++seed) {
        Random::Seed(static_cast<std::uint64_t>(seed));
        const int kinds = seed % 9; // more than there are places, too
        BodyCheckItemController& pockets = Fill(kinds);
        const auto items = pockets.GetAllItemsForCharacter();
        EXPECT_GE(items.size(), static_cast<std::size_t>(std::min(kinds, 2))) << "seed " << seed;
        EXPECT_LE(items.size(), static_cast<std::size_t>(Places));
        for (const auto& one : items)
            for (const auto& other : items)
                EXPECT_TRUE(one == other || !BodyCheckData::AreSameArea(one->ItemPosition(), other->ItemPosition()))
                    << "seed " << seed;

        pockets.CheckForTurn();
        for (bool isOver = false; !isOver && pockets.HasActiveItemsRemaining();) {
            const auto here = pockets.ItemsOnThisSide();
            ASSERT_FALSE(here.empty()) << "seed " << seed;
            isOver = here.front()->IsForbidden();
            here.front()->FoundItem();
            here.front()->FoundItem(); // a second time changes nothing
        }
        Pass(0.1);
    }
    EXPECT_THAT(complaints, IsEmpty());
}

TEST(Scan, PaysForNobodyWhoGetsAwayWithSomethingForbidden)
{
    const TempFolder data;
    WholeGame game(data, &GiveDayWith<MiniGameTypes::BODY_SCAN>);
    std::vector<bool> verdicts, hadNothingForbidden;
    int timesFinished = 0, hostages = 0;
    const Callback<bool> hear = [&](bool correct) { verdicts.push_back(correct); };
    const Callback<bool> letGo = [&](bool isHostageTaken) {
        hostages += isHostageTaken;
        if (isHostageTaken)
            return;
        bool isHarmless = true;
        StudentManager::Instance()->GetCurrentStudent()->Owner()->ForEachInChildren<BodyCheckItem>(
            false, [&](const BodyCheckItem& item) { isHarmless &= item.ItemData().itemQuality == ItemQuality::GOOD; });
        hadNothingForbidden.push_back(isHarmless);
    };
    const Callback<MiniGameTypes> count = [&](MiniGameTypes) { ++timesFinished; };
    GameplayEvents::DecisionReaction += hear;
    GameplayEvents::BodyScannerAnimationFinished += letGo;
    GameplayEvents::MiniGameFinished += count;

    GameScreenManager::ReplaceScreen(GameScreenManager::GAME_SCREEN);
    GameplayEvents::GameStarted.Raise();
    for (int second = 0; second < 90 && timesFinished == 0; ++second) {
        game.Pass(1);
        if (hadNothingForbidden.size() > verdicts.size()) {
            GameplayEvents::BodyScannerActionPressed.Raise(true);
            GameplayEvents::BodyScannerActionPressed.Raise(true); // a finger that is too quick
            game.Pass(0.1);
        }
    }
    game.Pass(3);
    GameplayEvents::DecisionReaction -= hear;
    GameplayEvents::BodyScannerAnimationFinished -= letGo;
    GameplayEvents::MiniGameFinished -= count;
    EXPECT_EQ(hostages, 1); // by the first in the first scan
    EXPECT_EQ(verdicts.size(), 4u);
    EXPECT_EQ(verdicts, hadNothingForbidden);
    EXPECT_EQ(timesFinished, 1);
    EXPECT_EQ(BucketGameplay::BodyScanMinigameSessionsComplete(), 1); // or the next one would have a hostage, too
}

TEST(Scan, LeavesTheTeacherHisDeskAlsoIfThePlayerIsTakenHomeFromAHostage)
{
    const TempFolder data;
    WholeGame game(data, &GiveDayWith<MiniGameTypes::BODY_SCAN>);
    bool isHostageTaken = false;
    const Callback<> see = [&] { isHostageTaken = true; };
    GameplayEvents::BodyScannerHostageFinishedGrabbingVictim += see;
    GameScreenManager::ReplaceScreen(GameScreenManager::GAME_SCREEN);
    GameplayEvents::GameStarted.Raise();
    for (int second = 0; second < 30 && !isHostageTaken; ++second)
        game.Pass(1);
    GameplayEvents::BodyScannerHostageFinishedGrabbingVictim -= see;
    ASSERT_TRUE(isHostageTaken);
    SocialPlatformEvents::OnCloudDataRestored.Raise();
    game.Pass(1);
    EXPECT_TRUE(World::Get().Find("Stage/MarkingDesk"));
}

TEST(Scan, EndsWhateverItsSettingsSay)
{
    for (const char* const settings :
         {R"("maxStudentsInQueue": 0, "isDetentionAnRV": true)", R"("maxStudentsInQueue": 1000)",
          R"("maxStudentsInQueue": -1, "hostageSettings": { "hostageEveryXLevels": 1, "hostageAppearsFirstInLevelX": -5,
             "taserCountdownTime": 0, "barCountdownTime": 0 })",
          R"("hostageSettings": { "hostageEveryXLevels": 0, "useCountdownTimer": false, "missOutTimer": -1 })"}) {
        const TempFolder player;
        std::ofstream(player / "remote_config.json") << "{ \"ScannerMiniGameSettings\": { " << settings << " } }";
        const Outcome day = Play("give BUCKET_GAMEPLAY body_scan_minigame_sessions_complete 1\nclass BODY_SCAN\n"
                                 "teach 1 anyhow\n",
                                 player / "");
        EXPECT_EQ(day.exitCode, 0) << settings << day.log;
    }
}
