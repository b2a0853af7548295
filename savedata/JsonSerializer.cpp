/*
 * Turns JsonValue trees into JSON text and back. Writer walks the tree, picks an overload for each
 * held type and appends to one string; it serves a single Encode, which moves that string out.
 * Reader goes through the text from front to back, choosing how to read each value by its first
 * character and recursing into tables and lists. Text it can't accept makes it throw Malformed,
 * which JsonDecode turns into an empty result, so callers get a whole value or none.
 */
#include "savedata/JsonSerializer.h"

#include "engine/core/ParseNumber.h"

#include <boost/locale/utf.hpp>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <utility>

namespace {

using Utf8 = boost::locale::utf::utf_traits<char>;
using CodePoint = boost::locale::utf::code_point;

// Limits how deep ReadValue recurses, and with it the stack used: 256 nested brackets are read,
// one more makes the text malformed.
constexpr int MaxNesting = 256;

class Writer {
public:
    explicit Writer(bool beautify)
        : m_beautify(beautify)
    {
        m_text.reserve(2000);
    }

    template <class T> std::string Encode(const T& value)
    {
        Write(value, 0);
        return std::move(m_text);
    }

private:
    void Write(const JsonValue& value, int depth)
    {
        std::visit([&](const auto& held) { Write(held, depth); }, static_cast<const JsonValue::variant&>(value));
    }

    void Write(std::nullptr_t, int) { m_text += "null"; }
    void Write(bool value, int) { m_text += value ? "true" : "false"; }
    void Write(std::int32_t value, int) { WriteNumber(value); }
    void Write(std::int64_t value, int) { WriteNumber(static_cast<double>(value)); }
    void Write(float value, int) { WriteNumber(value); }
    void Write(double value, int) { WriteNumber(value); }

    // Each number passes through double with 15 significant digits, so the float 0.1 comes out as
    // 0.100000001490116. Very large or tiny ones get an exponent, with a capital E.
    void WriteNumber(double value)
    {
        if (!std::isfinite(value)) {
            m_text += std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity";
            return;
        }
        char digits[32];
        const auto end = std::to_chars(digits, std::end(digits), value, std::chars_format::general, 15).ptr;
        for (const char* c = digits; c != end; ++c)
            m_text += *c == 'e' ? 'E' : *c;
    }

    void Write(const std::string& text, int)
    {
        m_text += '"';
        for (auto at = text.begin(); at != text.end();) {
            // Only printable ASCII is copied as it stands. Both comparisons are needed: bytes of
            // 128 and up are negative where char is signed and above '~' where it isn't.
            const auto plain =
                std::find_if(at, text.end(), [](char c) { return c < ' ' || c > '~' || c == '"' || c == '\\'; });
            m_text.append(at, plain);
            if (plain == text.end())
                break;
            at = plain;
            CodePoint c = Utf8::decode(at, text.end());
            if (c == boost::locale::utf::illegal || c == boost::locale::utf::incomplete) {
                c = 0xFFFD;
                // decode may have moved past several bytes; going back to just after the bad one
                // keeps the readable characters behind it.
                at = plain + 1;
            }
            WriteEscaped(c);
        }
        m_text += '"';
    }

    void WriteEscaped(CodePoint c)
    {
        switch (c) {
        case '"': m_text += "\\\""; return;
        case '\\': m_text += "\\\\"; return;
        case '\b': m_text += "\\b"; return;
        case '\f': m_text += "\\f"; return;
        case '\n': m_text += "\\n"; return;
        case '\r': m_text += "\\r"; return;
        case '\t': m_text += "\\t"; return;
        }
        // Code points above 16 bits become a surrogate pair: U+1F600 less 0x10000 is 0xF600, whose
        // upper ten bits give d83d and lower ten de00. The subtraction doesn't touch the lower
        // ten, so they are taken from c directly.
        if (c > 0xFFFF) {
            WriteUnit(0xD800 + ((c - 0x10000) >> 10));
            c = 0xDC00 + (c & 0x3FF);
        }
        WriteUnit(c);
    }

    void WriteUnit(CodePoint unit)
    {
        m_text += "\\u";
        // Four bits at a time, highest first, so that 0xE9 gives 00e9 with its leading zeros.
        for (int shift = 12; shift >= 0; shift -= 4)
            m_text += "0123456789abcdef"[unit >> shift & 0xF];
    }

    // Lists are written on one line whatever stands in them.
    void Write(const JsonList& list, int)
    {
        // Switched off for all that is nested, tables included, and put back for the members that
        // follow the list.
        const bool beautify = std::exchange(m_beautify, false);
        m_text += '[';
        for (const auto& element : list) {
            if (&element != &list.front())
                m_text += ", ";
            Write(element, 0);
        }
        m_text += ']';
        m_beautify = beautify;
    }

    void Write(const JsonTable& table, int depth)
    {
        m_text += '{';
        for (bool first = true; const auto& [key, value] : table) {
            // At depth 1 the members get six spaces and the closing brace three.
            if (m_beautify)
                m_text.append(first ? "\n" : ",\n").append(3 * (depth + 1), ' ');
            else if (!first)
                m_text += ", ";
            first = false;
            Write(key, 0);
            m_text += m_beautify ? ": " : ":";
            Write(value, depth + 1);
        }
        if (m_beautify)
            m_text.append("\n").append(3 * depth, ' ');
        m_text += '}';
    }

    std::string m_text;
    bool m_beautify;
};

// Thrown to leave the nested reads of a malformed text; never leaves this file.
struct Malformed { };

class Reader {
public:
    explicit Reader(std::string_view text)
        : m_text(text)
    {
    }

    JsonValue ReadValue(int depth = 0)
    {
        const char c = Next();
        switch (c) {
        case '{': return ReadTable(depth + 1);
        case '[': return ReadList(depth + 1);
        case '"': return ReadString();
        case 't': return ReadWord("true", true);
        case 'f': return ReadWord("false", false);
        case 'n': return ReadWord("null", nullptr);
        default:
            if (c != '-' && (c < '0' || c > '9'))
                throw Malformed();
            return ReadNumber();
        }
    }

private:
    // The first character after white space, which stays to be read.
    char Next()
    {
        m_at = m_text.find_first_not_of(" \t\n\r", m_at);
        if (m_at == std::string_view::npos)
            throw Malformed();
        return m_text[m_at];
    }

    // Takes one character with all its bytes and returns the first.
    char Take()
    {
        if (m_at >= m_text.size())
            throw Malformed();
        const char c = m_text[m_at++];
        // Bytes that continue a UTF-8 character go with it, so an unknown escape of such a
        // character is dropped whole.
        while (m_at < m_text.size() && Utf8::is_trail(m_text[m_at]))
            ++m_at;
        return c;
    }

    JsonValue ReadWord(std::string_view word, JsonValue value)
    {
        if (!m_text.substr(m_at).starts_with(word))
            throw Malformed();
        m_at += word.size();
        return value;
    }

    // Reads what stands between an opening bracket and its closing one; commas between the entries mean nothing.
    template <class ReadEntry> void ReadEntries(char closing, int depth, ReadEntry readEntry)
    {
        if (depth > MaxNesting)
            throw Malformed();
        ++m_at;
        // Next throws at the end of the text, so an unclosed bracket is malformed. Since commas
        // are just skipped, [1,,2 3] holds three elements.
        while (Next() != closing) {
            if (m_text[m_at] == ',')
                ++m_at;
            else
                readEntry();
        }
        ++m_at;
    }

    JsonValue ReadTable(int depth)
    {
        JsonTable table;
        ReadEntries('}', depth, [&] {
            std::string key = ReadString();
            if (Next() != ':')
                throw Malformed();
            ++m_at;
            // A repeated name keeps its last value: {"a":1,"a":2} gives 2.
            table.insert_or_assign(std::move(key), ReadValue(depth));
        });
        return table;
    }

    JsonValue ReadList(int depth)
    {
        JsonList list;
        ReadEntries(']', depth, [&] { list.push_back(ReadValue(depth)); });
        return list;
    }

    std::string ReadString()
    {
        Take(); // the opening quote; before a member's name anything passes for one
        std::string result;
        while (true) {
            std::size_t end = m_at;
            // Runs of ordinary bytes are copied in one go. At the end of the text Take throws, so
            // a string without its closing quote is malformed.
            while (end < m_text.size() && m_text[end] != '"' && m_text[end] != '\\')
                ++end;
            result.append(m_text, m_at, end - m_at);
            m_at = end;
            if (Take() == '"')
                return result;
            ReadEscape(result);
        }
    }

    void ReadEscape(std::string& result)
    {
        switch (const char c = Take()) {
        case '"':
        case '\\':
        case '/': result += c; break;
        case 'b': result += '\b'; break;
        case 'f': result += '\f'; break;
        case 'n': result += '\n'; break;
        case 'r': result += '\r'; break;
        case 't': result += '\t'; break;
        case 'u': Utf8::encode(ReadCodePoint(), std::back_inserter(result)); break;
        default: break; // an unknown escape is dropped
        }
    }

    CodePoint ReadCodePoint()
    {
        const CodePoint unit = ReadUnit();
        // Only surrogates need a partner. d83d and de00 give 0x10000 + 0xF400 + 0x200, which is
        // U+1F600; a half alone or in the wrong order is malformed.
        if (unit < 0xD800 || unit > 0xDFFF)
            return unit;
        Take(); // the second half's own \u
        Take();
        const CodePoint second = ReadUnit();
        if (unit > 0xDBFF || second < 0xDC00 || second > 0xDFFF)
            throw Malformed();
        return 0x10000 + ((unit - 0xD800) << 10) + (second - 0xDC00);
    }

    CodePoint ReadUnit()
    {
        const auto digits = m_text.substr(std::min(m_at, m_text.size()), 4);
        const auto unit = ParseNumber<CodePoint>(digits, 16);
        if (digits.size() < 4 || !unit)
            throw Malformed();
        m_at += 4;
        return *unit;
    }

    JsonValue ReadNumber()
    {
        const auto token = m_text.substr(m_at, m_text.find_first_not_of("0123456789+-.eE", m_at) - m_at);
        m_at += token.size();
        // A decimal point decides the type: 1.0 becomes a float and 1 an integer. A failed parse
        // becomes NAN, so one finite check catches it along with numbers too large for float.
        if (token.find('.') != token.npos) {
            const auto number = static_cast<float>(ParseNumber<double>(token).value_or(NAN));
            if (!std::isfinite(number))
                throw Malformed();
            return number;
        }
        const auto number = ParseNumber<std::int64_t>(token);
        if (!number)
            throw Malformed();
        // Up to 9 characters always fit 32 bits; 11 leave room for ten digits and a sign.
        // 2147483647 becomes int32, while 2147483648 and -2147483648 stay int64. Testing the
        // length first keeps abs away from the smallest int64, whose magnitude doesn't fit.
        if (token.size() <= 9 || (token.size() <= 11 && std::abs(*number) <= INT32_MAX))
            return static_cast<std::int32_t>(*number);
        return *number;
    }

    std::string_view m_text;
    std::size_t m_at = 0;
};

} // namespace

std::string JsonSerializer::JsonEncode(const JsonValue& value, bool beautify)
{
    return Writer(beautify).Encode(value);
}

std::string JsonSerializer::JsonEncode(const JsonTable& table, bool beautify)
{
    return Writer(beautify).Encode(table);
}

std::optional<JsonValue> JsonSerializer::JsonDecode(std::string_view text)
{
    try {
        // Reading stops after the first value; what follows it isn't looked at.
        return Reader(text).ReadValue();
    } catch (const Malformed&) {
        return std::nullopt;
    }
}

std::optional<JsonTable> JsonSerializer::JsonDecodeTable(std::string_view text)
{
    auto value = JsonDecode(text);
    if (!value || !value->As<JsonTable>())
        return std::nullopt;
    return std::get<JsonTable>(std::move(*value));
}

std::optional<std::string> JsonSerializer::ToText(const JsonValue& value)
{
    return std::visit(
        []<class T>(const T& held) -> std::optional<std::string> {
            // bool counts as arithmetic, so it must be caught before that branch.
            if constexpr (std::is_same_v<T, bool>) {
                return held ? "True" : "False";
            } else if constexpr (std::is_arithmetic_v<T>) {
                char digits[32];
                // Without a precision, to_chars writes the shortest text that reads back the same:
                // the float 0.1 gives 0.1 here, unlike in JsonEncode.
                return std::string(digits, std::to_chars(digits, std::end(digits), held).ptr);
            } else if constexpr (std::is_same_v<T, std::string>) {
                return held;
            } else if constexpr (std::is_same_v<T, std::nullptr_t>) {
                // Null has a text, the empty one; lists and tables have none.
                return "";
            } else {
                return {};
            }
        },
        static_cast<const JsonValue::variant&>(value));
}
