#pragma once

// Lets a script look into the player's data: "saved BUCKET KEY VALUE".
void AddSavedCommand();
