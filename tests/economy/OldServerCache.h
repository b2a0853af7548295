/*
 * Puts together the bytes of an old cache file for the tests, plain or packed. Int and Text write
 * the basic pieces, Cache strings them into a whole object graph, and PackedCache compresses that
 * graph. Objects refer to each other by number, so the numbers and the order of the pieces belong
 * together.
 */
#pragma once

#include "boot/Compression.h"

#include <cstdint>
#include <string>

// What an old version of the game has left of its server, byte by byte.
namespace OldServerCache {

inline std::string Int(std::int32_t number)
{
    // Copies the bytes in the machine's own order: on a little-endian one, 500 becomes F4 01 00
    // 00. The length is passed because the string would otherwise end at the first zero.
    return {reinterpret_cast<const char*>(&number), sizeof number};
}
inline std::string Text(const std::string& text)
{
    // The length takes a single byte, so "bank" becomes a 4 and four letters. This suits short
    // texts only.
    return static_cast<char>(text.size()) + text;
}

// The cache as the old version wrote it: {"b": Bank{objectType "bank", balances {"coin": coins, "gem": 7}}, "x": null}.
inline std::string Cache(std::int32_t coins = 500)
{
    using namespace std::string_literals;
    const auto pair = [](int id, const char* name, const std::string& valueType) {
        return "\4"s + Int(id) + Text(name) + Int(2) + Text("key") + Text("value") + "\1" + valueType;
    };
    // The suffix s keeps the zeros in the middle of this line, where a plain literal would end at
    // the first.
    const std::string dictionary = Text("Dictionary`2") + Int(3) + Text("Version") + Text("HashSize")
        + Text("KeyValuePairs") + "\0\0\3\x8\x8"s + Text("KeyValuePair`2[]");
    const std::string bank = "\5"s + Int(20) + Text("QXServer.Requests.Bank") + Int(2) + Text("objectType")
        + Text("balances") + "\1\3" + Text("Dictionary`2") + Int(2) + "\6" + Int(21) + Text("bank") + "\x9" + Int(30);
    return "\0"s + Int(1) + Int(-1) + Int(1) + Int(0) + "\xC"s + Int(2) + Text("Server") + "\5"s + Int(1)
        + Text("ServerCache+CacheSerializer") + Int(1) + Text("cacheObjects") + "\3" + Text("Dictionary`2") + Int(2)
        + "\4" + Int(10) + dictionary + Int(1) + Int(2) + "\7"s + Int(11) + "\0"s + Int(1) + Int(2) + "\3"
        + Text("KeyValuePair`2") + pair(-12, "KeyValuePair`2", "\4" + Text("QXServer.Requests.Bank") + Int(2)) + "\6"
        + Int(13) + Text("b") + bank + "\1" + Int(-14) + Int(-12) + "\6" + Int(15) + Text("x") + "\xA" + "\1" + Int(30)
        + Int(10) + Int(2) + Int(2) + "\7"s + Int(31) + "\0"s + Int(1) + Int(2) + "\3" + Text("KeyValuePair`2")
        + pair(-32, "KeyValuePair`2", "\0\x8"s) + "\6" + Int(33) + Text("coin") + Int(coins) + "\1" + Int(-34)
        + Int(-32) + "\6" + Int(35) + Text("gem") + Int(7) + "\xB";
}

inline std::string PackedCache(std::int32_t coins = 500)
{
    const std::string cache = Cache(coins);
    // The number in front is the size before packing, not that of the compressed bytes.
    return Int(static_cast<std::int32_t>(cache.size())) + Compression::GZip(cache);
}

} // namespace OldServerCache
