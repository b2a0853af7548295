#pragma once

// Tells content about the component classes of screens.
void ListScreenComponents();
