/*
 * Stamps request data with the current time and turns it into a JSON table and back; a key that is
 * missing or of another type leaves its field unchanged.
 */
#include "economy/ServerCache.h"

#include "engine/scene/Time.h"

ServerCache::RequestData::RequestData()
    : time(Time::EpochMilliseconds())
{
}

JsonTable ServerCache::RequestData::GenerateHashTable() const
{
    return {{"args", args}, {"time", time}, {"uri", uri}};
}

void ServerCache::RequestData::FromHashtable(const JsonTable& table)
{
    const auto read = [&table]<class T>(const char* key, T& field) {
        const auto found = table.find(key);
        if (const T* const held = found == table.end() ? nullptr : found->second.As<T>())
            field = *held;
    };
    read("args", args);
    read("time", time);
    // emplace gives read a string to fill, so uri is set afterwards even if the table has none.
    read("uri", uri.emplace());
}
