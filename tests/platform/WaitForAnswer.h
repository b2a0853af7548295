#pragma once

#include "engine/Engine.h"

#include <gtest/gtest.h>

#include <optional>
#include <thread>

// Gives a callback to something that asks the real network, and turns until the answer is here.
template <class Answer> Answer WaitForAnswer(auto ask)
{
    std::optional<Answer> answer;
    ask([&answer](const Answer& heard) { answer = heard; });
    EXPECT_FALSE(answer);
    while (!answer) {
        Engine::OnTurn.Raise();
        std::this_thread::yield();
    }
    return *answer;
}
