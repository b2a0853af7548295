#pragma once

#include <string>
#include <string_view>

// Digests in the forms in which the publisher's servers and the data of installed games hold them. Both count a
// character beyond ASCII as "?".

struct Encryption {
    static std::string CalculateMD5Hash(std::string_view input); // 32 upper-case hexadecimal digits
};

struct Crypto {
    // Proves that whoever sends the data has the key: HMAC-SHA256 in Base64, 44 characters.
    static std::string GetHMAC(std::string_view authCreationKey, std::string_view requestData);
};
