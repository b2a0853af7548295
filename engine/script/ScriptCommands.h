#pragma once

#include <string>

// The lines that every script knows: what a finger and the player's device can do, and what can be seen.
void AddScriptCommands();

// Names and texts of what a player sees now, one a line.
std::string DescribeScreen();
