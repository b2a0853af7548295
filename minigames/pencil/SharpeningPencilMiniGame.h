#pragma once

#include "minigames/common/ClassMiniGame.h"

// The micro game with which many days begin. It starts by itself, without a start screen.
class SharpeningPencilMiniGame : public ClassMiniGame {
public:
    void SetUp() override;
    void Clean() override;
    void AddStartScreen() override;

private:
    Routine Begin();

    RoutineHandle m_begin;

    BOOST_DESCRIBE_CLASS(SharpeningPencilMiniGame, (ClassMiniGame), (), (), ())
};
