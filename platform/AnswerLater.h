#pragma once

#include "engine/core/Callback.h"

// How the stand-ins of outside services answer: when the next turn starts, like any real service at the earliest, and
// never inside the call that asked.
void AnswerLater(Callback<> answer);
