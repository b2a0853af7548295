#pragma once

#include "engine/core/Event.h"

#include <string>
#include <vector>

// What a drawing may be, in the eyes of a recogniser.
struct DrawingGuess {
    std::string name;
    float prob = 0;
};

// Draw and guess
namespace GameplayEvents {

inline Event<const std::vector<DrawingGuess>&> DrawGuess;
inline Event<> RobotHasCorrectGuessEvent;
inline Event<const std::string&> RobotSays;
inline Event<> CorrectGuess;
inline Event<> IncorrectGuess;
inline Event<> StartedStroke;
inline Event<> FinishedStroke;
inline Event<> LoadFinished;
inline Event<> GameOver;

// Raises DrawGuess with a recogniser's answer, a JSON list of names and probabilities; some names the game calls
// otherwise. Throws if it can't be read. Without listeners nobody looks at it.
void SendDrawGuessEvent(const std::string& drawGuesses);

} // namespace GameplayEvents
