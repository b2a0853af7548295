#pragma once

// Tells content about the game's component classes.
void ListGameComponents();
