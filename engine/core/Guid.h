#pragma once

#include <string>

// A new name that nobody else in the world gives: 36 characters, lower-case hexadecimal with hyphens. It owes nothing
// to the program's Random, for two players who start in the same moment must not get the same; only in a simulated run
// it does, so that every run is the same.
std::string NewGuid();
