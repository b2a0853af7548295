/*
 * Checks that pieces of the kit still work when they are used again in the same run: prefabs are
 * opened twice in one scripted game, and a timer counts down twice.
 */
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/scene/World.h"
#include "kit/AllComponents.h"
#include "kit/progress/ScoreManager.h"
#include "kit/progress/TimerWidget.h"
#include "tests/app/Play.h"
#include "tests/Pass.h"

#include <gtest/gtest.h>

#include <set>

TEST(TheKitASecondTime, Opens)
{
    std::string script =
        "give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1\n"
        "give BUCKET_GAMEPLAY selected_teacher_character_gender male\nwait GameScreen(Clone)\npass 1\n";
    // Of words and levels there is one in a run. An UpgradeButton alone is nothing.
    const std::set<std::string> left{"Collecting", "Guessing", "PlayerLevels", "UpgradeButton", "Words"};
    // A piece is opened twice in a row before the next has its turn. They share one script and one
    // run, so a failure is told by the exit code and found through the log.
    for (const std::string& piece : Resources::All("Prefabs/Kit"))
        if (const std::string open = "open " + piece + "\npass 0.2\n";
            !left.contains(std::filesystem::path(piece).filename()))
            script += open + open;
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
    // The actions add 1 + 10 = 11 in a countdown and have to run again in the second, which makes
    // 22. Passing 4 outlasts the countdown from 3.
    for (const int score : {11, 22}) {
        timer->CountDown(3);
        Pass(4);
        EXPECT_EQ(ScoreManager::Instance()->Score(), score);
    }
}
