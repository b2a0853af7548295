#pragma once

// Tells content about the component classes of the outside world.
void ListPlatformComponents();
