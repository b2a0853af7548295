#pragma once

#include <string>
#include <vector>

// What comes back into the program from a disk or a network, and may have been damaged or made up on its way. Each
// target reads an input as the game would, and must live through any.
struct FuzzTarget {
    const char* name;
    void (*read)(const std::string& input);
    std::vector<std::string> (*samples)(); // good inputs, as a start
};

const std::vector<FuzzTarget>& FuzzTargets();
