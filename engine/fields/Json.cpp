/*
 * Reads JSON text into Boost values and writes them back. WriteJson walks a value recursively
 * through Append, which spells objects, lists and finite doubles itself and leaves the rest to
 * Boost; ParseJson takes exactly one value and turns a failure into a ReadError with the line.
 */
#include "engine/fields/Json.h"

#include "engine/fields/ValueType.h"

#include <boost/json.hpp>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace json = boost::json;

namespace {

void Append(std::string& text, const json::value& value)
{
    if (const json::object* const object = value.if_object()) {
        text += '{';
        for (const auto& member : *object) {
            if (&member != object->begin())
                text += ',';
            text += json::serialize(member.key()) + ":";
            Append(text, member.value());
        }
        text += '}';
    } else if (const json::array* const list = value.if_array()) {
        text += '[';
        for (const json::value& element : *list) {
            if (&element != list->begin())
                text += ',';
            Append(text, element);
        }
        text += ']';
    } else if (const double* const number = value.if_double(); number && std::isfinite(*number)) {
        char digits[32];
        // These are the fewest digits that read back as the same double, at most 24 characters, so
        // 32 are enough. A whole 5.0 comes out as 5 and is read back as an integer.
        text.append(digits, std::to_chars(digits, std::end(digits), *number).ptr);
    } else {
        text += json::serialize(value);
    }
}

} // namespace

json::value ParseJson(std::string_view text)
{
    json::stream_parser parser({}, {.max_depth = 200, .allow_comments = true, .allow_invalid_utf8 = true});
    json::error_code error;
    const std::size_t read = parser.write_some(text, error);
    // write_some stops after the first complete value, so anything left, as in {} {}, has to be
    // refused here.
    if (!error && read < text.size())
        error = json::error::extra_data;
    // Text that ends too early, such as [1, is no error until finish is called.
    if (!error)
        parser.finish(error);
    if (error) {
        const auto end = text.begin() + static_cast<std::ptrdiff_t>(std::min(read, text.size()));
        const auto line = std::count(text.begin(), end, '\n') + 1;
        throw ReadError("this is no JSON: " + error.message() + " in line " + std::to_string(line));
    }
    return parser.release();
}

std::string WriteJson(const json::value& value)
{
    std::string text;
    Append(text, value);
    return text;
}
