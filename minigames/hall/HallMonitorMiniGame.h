/*
 * Gives the hall a described type of its own beside ClassMiniGame.
 */
#pragma once

#include "minigames/common/ClassMiniGame.h"

class HallMonitorMiniGame : public ClassMiniGame {
    BOOST_DESCRIBE_CLASS(HallMonitorMiniGame, (ClassMiniGame), (), (), ())
};
