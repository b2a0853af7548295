/*
 * Fixes the text form of saved JSON in both directions. The writer has one exact form for each
 * kind of value, since stored data depends on it, while the reader forgives many slips but refuses
 * texts whose meaning is unclear. Reading and writing are not mirror images: the form of a number
 * decides its type, so a value can come back as another kind than it went in.
 */
#include "savedata/JsonSerializer.h"

#include <gtest/gtest.h>

#include <limits>

namespace {

std::string Encode(const JsonValue& value)
{
    return JsonSerializer::JsonEncode(value);
}

} // namespace

TEST(JsonSerializer, WritesEachKindInItsStoredForm)
{
    const std::pair<JsonValue, std::string> cases[] = {
        {nullptr, "null"},
        {true, "true"},
        {JsonTable{}, "{}"},
        {JsonList{}, "[]"},
        {JsonList{1, "x"}, R"([1, "x"])"},
        {JsonTable{{"a", 1}, {"b", true}}, R"({"a":1, "b":true})"},
        {42, "42"},
        {-2147483647 - 1, "-2147483648"},
        {std::int64_t{123456789012345}, "123456789012345"},
        {std::int64_t{1234567890123456}, "1.23456789012346E+15"},
        {std::int64_t{1000000000000000}, "1E+15"},
        {0.1f, "0.100000001490116"},
        {2.5f, "2.5"},
        {3.0f, "3"},
        {1e10f, "10000000000"},
        {1e20f, "1.00000002004088E+20"},
        {1e-5f, "9.99999974737875E-06"},
        {0.0001, "0.0001"},
        {std::numeric_limits<double>::quiet_NaN(), "NaN"},
        {-std::numeric_limits<float>::infinity(), "-Infinity"},
        {"a\"\\/\b\f\n\r\t\x01\x7f", R"("a\"\\/\b\f\n\r\t\u0001\u007f")"},
        {"é\U0001F600", R"("\u00e9\ud83d\ude00")"},
        {"cut \xC3", R"("cut \ufffd")"},
        {"half \xED\xA0\x80.", R"("half \ufffd\ufffd\ufffd.")"},
    };
    for (const auto& [value, text] : cases)
        EXPECT_EQ(Encode(value), text);
}

TEST(JsonSerializer, BeautifiesTablesButNotLists)
{
    // Tables are indented by three spaces a level and sorted by key, so "app" comes first.
    // Whatever is inside a list stays on one line.
    const JsonTable table{{"vendorID", JsonList{JsonTable{{"x", 1}}}}, {"app", JsonTable{{"id", "7"}}}};
    EXPECT_EQ(JsonSerializer::JsonEncode(table, true),
              "{\n   \"app\": {\n      \"id\": \"7\"\n   },\n"
              "   \"vendorID\": [{\"x\":1}]\n}");
}

TEST(JsonSerializer, TheFormOfANumberDecidesItsKind)
{
    // A dot makes a float. Without one, the lowest int and a 7 with many leading zeros are read as
    // long, although both would fit an int.
    const std::pair<std::string, JsonValue> cases[] = {
        {"2147483647", 2147483647},
        {"-2147483647", -2147483647},
        {"-2147483648", std::int64_t{-2147483648}},
        {"99999999999", std::int64_t{99999999999}},
        {"000000000007", std::int64_t{7}},
        {"0.100000001490116", 0.1f},
        {"1.00000002004088E+20", 1e20f},
        {"-1.", -1.0f},
    };
    for (const auto& [text, value] : cases)
        EXPECT_EQ(JsonSerializer::JsonDecode(text), value) << text;
}

TEST(JsonSerializer, ReadsLooseTexts)
{
    // Missing or doubled commas and words after the end are ignored, and of two equal keys the
    // last one wins. An unknown escape disappears together with its character.
    const std::pair<std::string, std::string> cases[] = {
        {R"({"a":1 "b":2})", R"({"a":1, "b":2})"},
        {R"( {,"a":1,} and more)", R"({"a":1})"},
        {R"([1,,2])", "[1, 2]"},
        {R"({"a":1, "a":[{}]})", R"({"a":[{}]})"},
        {R"({'a":1})", R"({"a":1})"},
        {"truex", "true"},
        {"null", "null"},
        {R"("\/\x\é\u00E9\ud83d\ude00")", R"("/\u00e9\ud83d\ude00")"},
    };
    for (const auto& [text, written] : cases) {
        const auto value = JsonSerializer::JsonDecode(text);
        // The test has to stop here, because the next line reads a value that would not exist.
        ASSERT_TRUE(value) << text;
        EXPECT_EQ(Encode(*value), written);
    }
}

TEST(JsonSerializer, RefusesMalformedTexts)
{
    const std::string deep(300, '[');
    // An exponent is accepted after a dot but not without one, and a number too large for a float
    // is refused, not made infinite. Half of a surrogate pair is refused as well, since it is no
    // character.
    for (const std::string text : {"",
                                   "  ",
                                   "{",
                                   "{1:2}",
                                   R"({"a" 1})",
                                   R"({"a":})",
                                   "[1",
                                   "]",
                                   "x",
                                   "tru",
                                   ".5",
                                   "1E+15",
                                   "1.2.3",
                                   "1-2",
                                   "-",
                                   "99999999999999999999",
                                   "1.0E+39",
                                   "NaN",
                                   "\"open",
                                   "\"open\\",
                                   R"("\u12)",
                                   R"("\u12g4")",
                                   R"("\ude00")",
                                   R"("\ud83d")",
                                   R"("\ud83d\u0041")",
                                   deep.c_str()})
        EXPECT_FALSE(JsonSerializer::JsonDecode(text)) << text;
    // Depth alone is no reason to refuse a text of 200 closed levels.
    EXPECT_TRUE(JsonSerializer::JsonDecode(std::string(200, '[') + std::string(200, ']')));
}
