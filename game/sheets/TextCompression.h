#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// The form in which data sheets lie on the publisher's servers: Base64 of the text's length in bytes, as a 32-bit
// little-endian number, and a gzip stream of the text.
struct TextCompression {
    static constexpr std::size_t MaxSize = 16 << 20; // bytes of text: far more than any sheet has

    static std::string CompressString(std::string_view text);
    static std::string DecompressString(std::string_view compressedText); // throws std::runtime_error
};
