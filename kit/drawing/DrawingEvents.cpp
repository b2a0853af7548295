/*
 * Reads a recogniser's answer, puts the game's own names in place of some of its names, and passes
 * the list on in the same order.
 */
#include "kit/drawing/DrawingEvents.h"

#include "engine/fields/Records.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

BOOST_DESCRIBE_STRUCT(DrawingGuess, (), (name, prob))

namespace {

constexpr std::pair<const char*, const char*> NamesInTheGame[] = {
    {"birthday cake", "cake"}, {"face", "smiley face"}, {"coffee cup", "cup"},
    {"hurricane", "tornado"},  {"van", "truck"},        {"pickup truck", "truck"},
};

} // namespace

void GameplayEvents::SendDrawGuessEvent(const std::string& drawGuesses)
{
    if (DrawGuess.Count() == 0)
        return;
    std::vector<DrawingGuess> guesses;
    ReadRecordOrThrow(drawGuesses, guesses);
    for (DrawingGuess& guess : guesses) {
        // Looked up once, by the exact name. Two guesses may end up alike: "van" and "pickup
        // truck" both become "truck".
        const auto known = std::ranges::find(NamesInTheGame, guess.name, &std::pair<const char*, const char*>::first);
        if (known != std::end(NamesInTheGame))
            guess.name = known->second;
    }
    DrawGuess.Raise(guesses);
}
