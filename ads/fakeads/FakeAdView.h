#pragma once

#include "engine/scene/Component.h"
#include "engine/script/Moves.h"

// A simulated ad on the screen. Whoever plays by script and does right watches it to its end.
class FakeAdView : public Component, public Playable {
public:
    void OfferMoves(Moves& moves) const override
    {
        if (moves.DoesRight())
            moves.Avoid("RewardVideoSkipButton");
    }

private:
    BOOST_DESCRIBE_CLASS(FakeAdView, (Component), (), (), ())
};
