#pragma once

#include <cstdint>
#include <string_view>

// The same number for the same text in every run and on every machine (FNV-1a), unlike std::hash.
constexpr std::uint32_t StableHash(std::string_view text)
{
    std::uint32_t hash = 2166136261;
    for (const char letter : text)
        hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619;
    return hash;
}
