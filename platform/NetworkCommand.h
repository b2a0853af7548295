#pragma once

// Adds the lines "network off" and "network on" to scripts.
void AddNetworkCommand();
