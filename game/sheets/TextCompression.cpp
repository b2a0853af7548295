/*
 * Packs and unpacks the text of a sheet; the length in front lets the reader limit and check what
 * it unpacks.
 */
#include "game/sheets/TextCompression.h"

#include "boot/Compression.h"

#include <cstdint>
#include <stdexcept>

std::string TextCompression::CompressString(std::string_view text)
{
    std::string bytes;
    // Lowest byte first: a length of 300 is stored as 44, 1, 0, 0.
    for (const int shift : {0, 8, 16, 24})
        bytes += static_cast<char>(text.size() >> shift);
    return Compression::ToBase64(bytes + Compression::GZip(text));
}

std::string TextCompression::DecompressString(std::string_view compressedText)
{
    const std::string bytes = Compression::FromBase64(compressedText);
    if (bytes.size() < 4)
        throw std::runtime_error("too short for a sheet");
    std::uint32_t size = 0;
    // From the highest byte down. The cast keeps bytes above 127 from turning negative and
    // spoiling the sum.
    for (const std::size_t i : {3, 2, 1, 0})
        size = size << 8 | static_cast<unsigned char>(bytes[i]);
    // Must come before the unpacking, which is given this size.
    if (size > MaxSize)
        throw std::runtime_error("a sheet of too much");
    std::string text = Compression::GUnzip(std::string_view(bytes).substr(4), size);
    if (text.size() != size)
        throw std::runtime_error("a sheet that is not as long as it says");
    return text;
}
