#pragma once

// Lets a script play whole school days as a child would, with nothing but a finger: "teach DAYS well|badly|anyhow".
void AddTeachCommand();
