#include "engine/fields/Records.h"

#include <boost/json.hpp>

namespace json = boost::json;

void fields::ReadText(std::string_view text, void* record, const ValueType& type, std::vector<std::string>* unknown)
{
    json::error_code error;
    const json::value parsed = json::parse(text, error, {}, {.allow_comments = true, .allow_invalid_utf8 = true});
    if (error)
        throw ReadError("this is no JSON: " + error.message());
    Reading reading{nullptr, unknown};
    type.read(parsed, record, reading);
}

std::string fields::WriteText(const void* record, const ValueType& type)
{
    json::value written;
    type.write(record, written);
    return json::serialize(written);
}
