#pragma once

// Tells content about the classes of a school day.
void ListMinigameComponents();
