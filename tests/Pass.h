#pragma once

#include "engine/Engine.h"

// Lets the game go on as if it were played: answers come and frames run, but nothing is drawn.
inline void Pass(double seconds)
{
    for (int frames = static_cast<int>(seconds * 60 + 0.5); frames > 0; --frames) {
        Engine::OnTurn.Raise();
        Engine::RunFrame(1 / 60.0);
    }
}
