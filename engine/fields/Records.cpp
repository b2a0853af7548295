/*
 * Joins JSON text and typed records: the text is parsed whole before the record is touched, then
 * the type's own read or write does the rest.
 */
#include "engine/fields/Records.h"

#include "engine/fields/Json.h"

#include <boost/json.hpp>

namespace json = boost::json;

void fields::ReadText(std::string_view text, void* record, const ValueType& type, std::vector<std::string>* unknown)
{
    // There are no paths here, so whatever needs ReadPath to point to an object is refused.
    Reading reading{nullptr, unknown};
    type.read(ParseJson(text), record, reading);
}

std::string fields::WriteText(const void* record, const ValueType& type)
{
    json::value written;
    type.write(record, written);
    return WriteJson(written);
}
