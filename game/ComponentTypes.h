#pragma once

// Tells content about the game's component classes, and those of all rooms below: every one there is.
void ListGameComponents();
