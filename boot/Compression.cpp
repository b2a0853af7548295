/*
 * Packs and unpacks with zlib and turns bytes into Base64 and back with OpenSSL.
 * CompressStringGZip runs GZip and then ToBase64; DecompressStringGZip undoes both steps in
 * reverse and then decodes the text by its byte-order mark. Data that can't be unpacked ends in
 * std::runtime_error, a failed start of zlib in std::bad_alloc.
 */
#include "boot/Compression.h"

#include <boost/locale/encoding_utf.hpp>
#include <openssl/evp.h>
#include <zlib.h>

#include <memory>
#include <new>
#include <stdexcept>

namespace {

constexpr int GzipFormat = 16 + MAX_WBITS; // how zlib is told to write and expect gzip's header

using Stream = std::unique_ptr<z_stream, int (*)(z_stream*)>;

// Both libraries want unsigned bytes, and zlib's input pointer isn't const here. Write through the
// result only where the text is a buffer of one's own.
Bytef* Bytes(std::string_view text)
{
    return reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
}

// A byte-order mark names the encoding; without one it is UTF-8.
std::string DecodeText(std::string bytes)
{
    if (bytes.starts_with("\xEF\xBB\xBF"))
        return bytes.substr(3);
    const bool bigEndian = bytes.starts_with("\xFE\xFF");
    if (!bigEndian && !bytes.starts_with("\xFF\xFE"))
        return bytes;
    std::u16string units;
    // Starts behind the two bytes of the mark and leaves out an odd last byte. After FE FF the
    // bytes 00 41 give 0x0041, an A; after FF FE the same letter is 41 00.
    for (std::size_t i = 2; i + 1 < bytes.size(); i += 2) {
        const auto first = static_cast<unsigned char>(bytes[i]);
        const auto second = static_cast<unsigned char>(bytes[i + 1]);
        units += static_cast<char16_t>(bigEndian ? first << 8 | second : second << 8 | first);
    }
    return boost::locale::conv::utf_to_utf<char>(units);
}

} // namespace

std::string Compression::CompressStringGZip(std::string_view text)
{
    return ToBase64(GZip(text));
}

std::string Compression::DecompressStringGZip(std::string_view base64)
{
    return DecodeText(GUnzip(FromBase64(base64)));
}

std::string Compression::GZip(std::string_view bytes)
{
    z_stream state{};
    if (deflateInit2(&state, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipFormat, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    const Stream end(&state, &deflateEnd);
    // deflateBound gives room for the worst case, so that one call with Z_FINISH can pack
    // everything; the unused rest is cut off afterwards.
    std::string packed(deflateBound(&state, bytes.size()), '\0');
    state.next_in = Bytes(bytes);
    state.avail_in = static_cast<uInt>(bytes.size());
    state.next_out = Bytes(packed);
    state.avail_out = static_cast<uInt>(packed.size());
    deflate(&state, Z_FINISH);
    packed.resize(state.total_out);
    return packed;
}

std::string Compression::GUnzip(std::string_view packed, std::size_t most)
{
    z_stream state{};
    if (inflateInit2(&state, GzipFormat) != Z_OK)
        throw std::bad_alloc();
    const Stream end(&state, &inflateEnd);
    state.next_in = Bytes(packed);
    state.avail_in = static_cast<uInt>(packed.size());

    std::string text;
    char block[16384];
    int result = Z_OK;
    // inflate returns Z_OK while it gets ahead. A stream that breaks off makes it return
    // Z_BUF_ERROR, which ends the loop and is refused below, as damaged bytes are.
    while (result == Z_OK) {
        state.next_out = Bytes({block, sizeof block});
        state.avail_out = sizeof block;
        result = inflate(&state, Z_NO_FLUSH);
        text.append(block, sizeof block - state.avail_out);
        if (text.size() > most)
            throw std::runtime_error("a gzip stream of too much");
        if (result == Z_STREAM_END && state.avail_in > 0)
            result = inflateReset(&state); // a stream may be made of several
    }
    if (result != Z_STREAM_END)
        throw std::runtime_error("not a gzip stream");
    return text;
}

std::string Compression::ToBase64(std::string_view bytes)
{
    // Each three bytes make four letters, rounded up: 4 bytes give 8 letters, and the room is 9.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0'); // the encoder ends with a zero of its own
    text.resize(EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size())));
    return text;
}

std::string Compression::FromBase64(std::string_view text)
{
    text = text.substr(0, text.find_last_not_of(" \t\r\n") + 1); // or the end of a line would hide the padding
    std::string bytes(text.size() / 4 * 3 + 3, '\0');
    const int size = EVP_DecodeBlock(Bytes(bytes), Bytes(text), static_cast<int>(text.size()));
    const int padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0; // decoded as zeros
    // "QQ==" decodes to 3 bytes, 2 of them padding, so 1 is kept. A failed EVP_DecodeBlock returns
    // -1, which is less than any padding.
    if (size < padding)
        throw std::runtime_error("not a Base64 text");
    bytes.resize(size - padding);
    return bytes;
}
