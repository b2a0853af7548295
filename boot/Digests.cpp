/*
 * Both digests are made by reducing the text to ASCII with ToAscii, hashing that with OpenSSL and
 * writing the resulting bytes out as printable characters.
 */
#include "boot/Digests.h"

#include "boot/Compression.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <new>

namespace {

std::string ToAscii(std::string_view text)
{
    std::string ascii;
    // In UTF-8 "é" is C3 A9: the first byte becomes "?", the second starts with the bits 10 and is
    // left out. So "é" and "è" lead to the same digest.
    for (const char byte : text)
        if ((byte & 0x80) == 0)
            ascii += byte;
        else if ((byte & 0xC0) == 0xC0) // of the bytes of a longer character only the first counts
            ascii += '?';
    return ascii;
}

} // namespace

std::string Encryption::CalculateMD5Hash(std::string_view input)
{
    const std::string ascii = ToAscii(input);
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned int size = 0;
    if (!EVP_Digest(ascii.data(), ascii.size(), digest, &size, EVP_md5(), nullptr))
        throw std::bad_alloc();
    std::string text;
    // The high half comes first and zeros are kept: the byte 0A gives "0A", so 16 bytes always
    // make 32 digits.
    for (unsigned int i = 0; i < size; ++i)
        text += {"0123456789ABCDEF"[digest[i] >> 4], "0123456789ABCDEF"[digest[i] & 15]};
    return text;
}

std::string Crypto::GetHMAC(std::string_view authCreationKey, std::string_view requestData)
{
    const std::string key = ToAscii(authCreationKey);
    const std::string data = ToAscii(requestData);
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned int size = 0;
    if (!HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()),
              reinterpret_cast<const unsigned char*>(data.data()), data.size(), digest, &size))
        throw std::bad_alloc();
    // The size goes along because the digest is raw bytes, among which there may be zeros.
    return Compression::ToBase64({reinterpret_cast<const char*>(digest), size});
}
