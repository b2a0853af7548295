#pragma once

// Adds two lines for the head of a script: "class CHEATING" lets the game begin with the start screen of that kind of
// class, whatever the player has unlocked, and "unlock classes" gives him every kind.
void AddClassCommand();
