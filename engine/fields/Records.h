#pragma once

#include "engine/core/Log.h"
#include "engine/fields/Values.h"

#include <string>
#include <string_view>
#include <vector>

// Plain records in JSON text: settings documents, save records, catalogues. A member is a field's exact name; what the
// text doesn't name keeps its value, at every depth; lists are replaced whole; unknown members are ignored, and told to
// whoever asks. If anything is wrong with the text the record stays as it was, and the error is thrown as ReadError.
namespace fields {

void ReadText(std::string_view json, void* record, const ValueType& type, std::vector<std::string>* unknown);
std::string WriteText(const void* record, const ValueType& type);

} // namespace fields

template <class T> void ReadRecordOrThrow(std::string_view json, T& record, std::vector<std::string>* unknown = nullptr)
{
    T changed = record;
    fields::ReadText(json, &changed, ValueTypeOf<T>(), unknown);
    record = std::move(changed);
}

// For the game's own content: there an unknown member is a mistake like any other.
template <class T> void ReadContentOrThrow(std::string_view json, T& record)
{
    std::vector<std::string> unknown;
    ReadRecordOrThrow(json, record, &unknown);
    if (!unknown.empty())
        throw ReadError("nothing is called " + unknown.front());
}

// False, and an error in the log, if something is wrong with the text.
template <class T> bool ReadRecord(std::string_view json, T& record)
{
    try {
        ReadRecordOrThrow(json, record);
        return true;
    } catch (const ReadError& error) {
        Log::Error(std::string("a record can't be read: ") + error.what());
        return false;
    }
}

template <class T> std::string WriteRecord(const T& record)
{
    return fields::WriteText(&record, ValueTypeOf<T>());
}
