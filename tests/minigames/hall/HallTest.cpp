#include "game/vocabulary/GameplayEvents.h"
#include "game/vocabulary/GameScreenManager.h"
#include "minigames/hall/HallMonitorEvents.h"
#include "minigames/hall/StudentInformation.h"
#include "tests/minigames/DayWith.h"
#include "tests/WholeGame.h"

#include <gmock/gmock.h>

#include <algorithm>

TEST(Hall, LetsNobodyGoWithoutBlameOfWhomACardSaysSomethingBad)
{
    const TempFolder data;
    WholeGame game(data, &GiveDayWith<MiniGameTypes::HALL_MONITOR>);
    std::vector<bool> verdicts, areHarmless;
    const Callback<const std::vector<const StudentInformation*>&> read = [&](const auto& cards) {
        areHarmless.push_back(std::ranges::all_of(
            cards, [](const auto* card) { return card->severity == StudentInformation::Severity::LET_GO; }));
    };
    const Callback<> seeBully = [&] { areHarmless.push_back(false); };
    const Callback<bool> hear = [&](bool correct) { verdicts.push_back(correct); };
    GameplayEvents::ShowStudentInfo += read;
    GameplayEvents::ShowBullyPanel += seeBully;
    GameplayEvents::DecisionReaction += hear;
    for (int walk = 1; walk <= 5; ++walk) {
        GameScreenManager::ReplaceScreen(GameScreenManager::GAME_SCREEN);
        GameplayEvents::GameStarted.Raise();
        for (int second = 0; second < 60 && std::ssize(verdicts) < 3 * walk; ++second) {
            game.Pass(1);
            if (areHarmless.size() > verdicts.size())
                GameplayEvents::LetGoPressed.Raise();
        }
        MiniGameManager::Instance()->Reset(); // before its results
        game.Pass(1);
    }
    GameplayEvents::ShowStudentInfo -= read;
    GameplayEvents::ShowBullyPanel -= seeBully;
    GameplayEvents::DecisionReaction -= hear;
    EXPECT_EQ(verdicts.size(), 15u);
    EXPECT_EQ(verdicts, areHarmless);
}
