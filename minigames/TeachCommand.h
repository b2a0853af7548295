#pragma once

// Lets a script play school days as a child would, with nothing but a finger: "teach DAYS well|badly|anyhow". The log
// tells what each class has left the player with.
void AddTeachCommand();
