#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// Packs a text into the Base64 of its gzip stream, which fits wherever a text fits; and the two steps of it.
class Compression {
public:
    static std::string CompressStringGZip(std::string_view text);

    // Throws std::runtime_error if the text is no Base64 or no gzip stream stands behind it.
    static std::string DecompressStringGZip(std::string_view base64);

    static std::string GZip(std::string_view bytes);
    // Throws std::runtime_error if there is no gzip stream, or one of more bytes than that: a few can stand for
    // gigabytes.
    static std::string GUnzip(std::string_view packed, std::size_t most = 8 << 20);
    static std::string ToBase64(std::string_view bytes);
    static std::string FromBase64(std::string_view text); // throws std::runtime_error for any other text
};
