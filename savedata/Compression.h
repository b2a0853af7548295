#pragma once

#include <string>
#include <string_view>

// Packs a text into the Base64 of its gzip stream, which fits wherever a text fits.
class Compression {
public:
    static std::string CompressStringGZip(std::string_view text);

    // Throws std::runtime_error if the text is no Base64 or no gzip stream stands behind it.
    static std::string DecompressStringGZip(std::string_view base64);
};
