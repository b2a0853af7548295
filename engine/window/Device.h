#pragma once

#include <string>

// What the game may know of the machine it runs on. A simulated run plays on the made-up phone of the defaults, the
// same everywhere.
struct Device {
    std::string name = "phone";
    std::string model = "Reference phone";
    std::string id = "n/a"; // computers give out no number that apps may know them by
    std::string system = "Linux OS 6.1"; // two words of name and one of version, perhaps more
    std::string language = "en"; // two or three letters, as in ISO 639
    std::string region = "GB"; // as in ISO 3166; empty if the player's settings name none

    std::string processor = "Reference processor";
    int processorCount = 8;
    int processorMegahertz = 2000;
    int memoryMegabytes = 4096;

    // The window fills these in.
    std::string graphics = "Reference graphics";
    std::string graphicsVersion = "OpenGL ES 3.1";
    int graphicsMegabytes = 1024; // of the memory that processor and graphics share

    static Device& Get();

private:
    static Device Look();
};
