/*
 * Adds nothing to ClassMiniGame but a type of its own.
 */
#pragma once

#include "minigames/common/ClassMiniGame.h"

class CheatingMiniGame : public ClassMiniGame {
    BOOST_DESCRIBE_CLASS(CheatingMiniGame, (ClassMiniGame), (), (), ())
};
