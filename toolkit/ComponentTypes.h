#pragma once

// Tells content about the toolkit's component classes.
void ListToolkitComponents();
