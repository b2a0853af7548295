#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Scene objects stand on layers, so that a ray or a camera can be asked for some of them only. Content and code name
// them; "Default" is number 0. There are no more than 32.
class Layers {
public:
    // A name that was never heard gets the next number.
    static int Number(std::string_view name);
    static std::uint32_t Mask(std::string_view name) { return 1u << Number(name); }
    static const std::string& Name(int number);
};
