#pragma once

// Tells content about the engine's own component classes, before any templates are loaded. Each room above the engine
// has such a list too.
void ListEngineComponents();
