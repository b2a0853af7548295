#pragma once

// Tells content about the component classes of the kit.
void ListKitComponents();
