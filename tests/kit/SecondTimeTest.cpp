#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/scene/World.h"
#include "kit/AllComponents.h"
#include "kit/drawing/WordsManager.h"
#include "kit/progress/Experience.h"
#include "kit/progress/ScoreManager.h"
#include "kit/progress/TimerWidget.h"
#include "tests/app/Play.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"

#include <gtest/gtest.h>

TEST(TheKitASecondTime, Opens)
{
    std::string script =
        "give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1\n"
        "give BUCKET_GAMEPLAY selected_teacher_character_gender male\nwait GameScreen(Clone)\npass 1\n";
    for (const std::string& piece : Resources::All("Prefabs/Kit"))
        for (int time = piece.ends_with("/UpgradeButton") ? 2 : 0; time < 2; ++time) // alone that is nothing
            script += "open " + piece + "\npass 0.2\n";
    const Outcome played = Play(script);
    EXPECT_EQ(played.exitCode, 0) << played.log;
}

TEST(TheKitASecondTime, CountsDownAsBefore)
{
    ListAllComponents();
    const World world;
    auto* const timer = Template::FromText(R"json({ "name": "Timer", "components": [ { "type": "ScoreWidget" },
        { "type": "TimerWidget",
          "m_timeActions": [ { "time": 1, "action": "AddScore(1)" }, { "time": 2, "action": "AddScore(10)" } ] } ] })json")
                            ->Instantiate()
                            ->Get<TimerWidget>();
    for (const int score : {11, 22}) {
        timer->CountDown(3);
        Pass(4);
        EXPECT_EQ(ScoreManager::Instance()->Score(), score);
    }
}

// The next scene has words and levels of its own; the player is as far as he was.
TEST(TheKitASecondTime, TakesWhatTheSceneBrings)
{
    ListAllComponents();
    const World world;
    const Complaints complaints;
    const auto open = [](const std::string& word, int xp) {
        Template::FromText(R"({ "name": "Scene", "children": [
            { "name": "Words", "components": [ { "type": "WordsManager", "m_easyWords": [ { "m_wordID": ")"
                           + word + R"(" } ] } ] },
            { "name": "Levels", "components": [ { "type": "ExperienceManager" },
                { "type": "Experience", "m_xpData": { "levelData": [ { "nextLevelXP": 10 }, { "nextLevelXP": )"
                           + std::to_string(xp) + " } ] } } ] } ] }")
            ->Instantiate();
    };
    open("house", 30);
    ExperienceManager::Instance()->GiveXP(20);
    open("fish", 50);
    EXPECT_EQ(WordsManager::Instance()->GetRandomDrawing(0), "fish");
    EXPECT_EQ(ExperienceManager::Instance()->Level(), 1);
    EXPECT_EQ(ExperienceManager::Instance()->CurrentXPNormalized(), 0.25f);
    EXPECT_TRUE(complaints.empty());
}
