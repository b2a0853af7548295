#pragma once

// Tells content about the toolkit's component classes, and those of the rooms it uses.
void ListToolkitComponents();
