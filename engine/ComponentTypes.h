#pragma once

// Tells content about the engine's own component classes. Each room above the engine has such a list, which begins with
// that of the room below; so a program calls the one of its uppermost room, before it loads templates.
void ListEngineComponents();
