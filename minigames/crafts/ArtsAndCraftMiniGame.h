/*
 * Gives the craft lesson its own described ClassMiniGame type, adding no behaviour.
 */
#pragma once

#include "minigames/common/ClassMiniGame.h"

class ArtsAndCraftMiniGame : public ClassMiniGame {
    BOOST_DESCRIBE_CLASS(ArtsAndCraftMiniGame, (ClassMiniGame), (), (), ())
};
