#pragma once

#include "engine/fields/Records.h"
#include "engine/storage/Files.h"

#include <filesystem>
#include <optional>

// What the games service has written down of a player; a fresh record if that is nothing yet. No record at all if the
// file can't be read: it may still be good, and nobody may write over it.
template <class Record> std::optional<Record> ReadServiceRecord(const std::filesystem::path& file)
{
    Record record;
    if (const auto text = Files::Read(file))
        ReadRecord(*text, record);
    else if (Files::IsThere(file))
        return {};
    return record;
}
