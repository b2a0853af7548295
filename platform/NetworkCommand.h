#pragma once

// Adds the lines "network off", "network on", "world SERVICE MEMBER VALUE" and "publish DOCUMENT MEMBER VALUE" to
// scripts; see OutsideWorld and RemoteConfiguration.
void AddNetworkCommand();
