/*
 * Parses a text that holds exactly one JSON value, and reports what goes wrong as a ReadError with
 * the line reached.
 */
#include "engine/fields/ParseJson.h"

#include "engine/fields/ValueType.h"

#include <boost/json.hpp>

#include <algorithm>

namespace json = boost::json;

json::value ParseJson(std::string_view text)
{
    json::stream_parser parser({}, {.max_depth = 200, .allow_comments = true, .allow_invalid_utf8 = true});
    json::error_code error;
    const std::size_t read = parser.write_some(text, error);
    if (!error && read < text.size())
        error = json::error::extra_data;
    if (!error)
        parser.finish(error);
    if (error) {
        const auto end = text.begin() + static_cast<std::ptrdiff_t>(std::min(read, text.size()));
        const auto line = std::count(text.begin(), end, '\n') + 1;
        throw ReadError("this is no JSON: " + error.message() + " in line " + std::to_string(line));
    }
    return parser.release();
}
