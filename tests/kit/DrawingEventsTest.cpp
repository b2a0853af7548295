/*
 * Checks how guesses about a drawing go from JSON to the listeners of DrawGuess, with names
 * changed to the game's own: "van" and "pickup truck" both arrive as "truck".
 */
#include "kit/drawing/DrawingEvents.h"

#include "engine/fields/ValueType.h"

#include <gtest/gtest.h>

namespace {

struct Listener : Counted {
    std::string heard;
    void Hear(const std::vector<DrawingGuess>& guesses)
    {
        for (const DrawingGuess& guess : guesses)
            heard += guess.name + (guess.prob > 0.5f ? "! " : "? ");
    }
};

} // namespace

TEST(DrawingEvents, CallADrawingWhatTheGameCallsIt)
{
    GameplayEvents::SendDrawGuessEvent("no JSON, but nobody looks at it");

    const Keep<Listener> listener = new Listener;
    GameplayEvents::DrawGuess += [listener](const auto& guesses) { listener->Hear(guesses); };
    GameplayEvents::SendDrawGuessEvent(
        R"([{"name": "van", "prob": 0.9, "by": "x"}, {"name": "pickup truck", "prob": 0.1}, {"name": "Face"}])");
    // Face comes without a probability and still arrives, as one not above 0.5.
    EXPECT_EQ(listener->heard, "truck! truck? Face? ");
    EXPECT_THROW(GameplayEvents::SendDrawGuessEvent("no JSON"), ReadError);
    // DrawGuess outlives the test, so the listener must not stay in it.
    GameplayEvents::DrawGuess.Clear();
}
