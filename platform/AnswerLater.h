#pragma once

#include "engine/core/Callback.h"

// How the stand-ins of outside services answer: when the next turn starts, like any real service at the earliest, and
// never inside the call that asked; or so many seconds later, also while the player is away.
void AnswerLater(Callback<> answer, double seconds = 0);

// The program ends, but what it has begun to send must still arrive. Waits so many seconds at the most.
void AwaitAnswers(double seconds);
// The run is over, and nobody waits any more.
void ForgetAnswers();
