/*
 * Gives the fight its own described ClassMiniGame type, adding no behaviour.
 */
#pragma once

#include "minigames/common/ClassMiniGame.h"

class BreakUpFightMiniGame : public ClassMiniGame {
    BOOST_DESCRIBE_CLASS(BreakUpFightMiniGame, (ClassMiniGame), (), (), ())
};
