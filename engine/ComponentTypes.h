#pragma once

// Tells content about the engine's own component classes; every program that loads templates calls it first.
void ListEngineComponents();
