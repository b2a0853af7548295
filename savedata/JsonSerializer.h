#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

struct JsonValue;
using JsonList = std::vector<JsonValue>;
using JsonTable = std::map<std::string, JsonValue, std::less<>>;

// One value of the loose JSON in which the player's data is stored. A whole number and a fraction are different kinds:
// which one comes back is decided by how the number was written, so 3.0f returns as the integer 3.
struct JsonValue
    : std::variant<std::nullptr_t, bool, std::int32_t, std::int64_t, float, double, std::string, JsonList, JsonTable> {
    using variant::variant;
    // Nothing is null.
    template <class T> JsonValue(const std::optional<T>& value)
    {
        if (value)
            *this = *value;
    }

    bool IsNull() const { return index() == 0; }
    template <class T> const T* As() const { return std::get_if<T>(this); }
};

// Writes and reads the text form of save data. Installed games hold years of it, so the forms of numbers, texts and
// separators are fixed: numbers have 15 significant digits, everything beyond plain ASCII is escaped. The reader is
// more forgiving than the writer and never throws: commas are optional, and what follows the first value is ignored.
class JsonSerializer {
public:
    // The beautified form puts each member on a line of its own; lists stay on one line.
    static std::string JsonEncode(const JsonValue& value, bool beautify = false);
    static std::string JsonEncode(const JsonTable& table, bool beautify = false);

    // Nothing when the text is malformed or nested deeper than any real document.
    static std::optional<JsonValue> JsonDecode(std::string_view text);
    // The same for a text that must hold a table: nothing for any other value.
    static std::optional<JsonTable> JsonDecodeTable(std::string_view text);

    // One value as it is shown alone: 0.1, True. Nothing for a list or a table.
    static std::optional<std::string> ToText(const JsonValue& value);
};
