#pragma once

#include "minigames/common/ClassMiniGame.h"

// Every kind of question is marked in this class; only the papers differ.
class MarkingMiniGame : public ClassMiniGame {
private:
    MiniGameTypes Kind() const override;

    BOOST_DESCRIBE_CLASS(MarkingMiniGame, (ClassMiniGame), (), (), ())
};
