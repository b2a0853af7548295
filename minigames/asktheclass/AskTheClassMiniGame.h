/*
 * Describes the class to Boost.Describe, with ClassMiniGame as its base.
 */
#pragma once

#include "minigames/common/ClassMiniGame.h"

class AskTheClassMiniGame : public ClassMiniGame {
    BOOST_DESCRIBE_CLASS(AskTheClassMiniGame, (ClassMiniGame), (), (), ())
};
