#pragma once

#include "analytics/vocabulary/BaseSchema.h"
#include "analytics/vocabulary/GameFacts.h"
#include "engine/scene/Time.h"
#include "tests/Complaints.h"

#include <gtest/gtest.h>

// A game whose events a test can look at, with analytics switched on and a validator that lets everything pass.
class RunningGame : public testing::Test {
protected:
    RunningGame()
    {
        Time::Reset(true);
        game.analyticsEnabled = true;
        GameFacts::Source = [this] { return game; };
        BaseSchema::IsValidEvent = [](auto&&...) { return true; };
    }
    ~RunningGame() override
    {
        BaseSchema::IsValidEvent = nullptr;
        GameFacts::Source = nullptr;
    }

    Complaints complaints;
    GameFacts game;
};
