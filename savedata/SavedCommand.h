#pragma once

// Lets a script look into the player's data, and put something there before the game begins: "saved BUCKET KEY VALUE",
// "give BUCKET KEY VALUE".
void AddSavedCommand();
