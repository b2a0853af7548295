#pragma once

// Adds the lines "network off", "network on" and "world SERVICE MEMBER VALUE" to scripts; see OutsideWorld.
void AddNetworkCommand();
