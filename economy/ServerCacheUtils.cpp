/*
 * Finds the balances of one document type in the cache that an older game left in the data folder.
 * GetBalances fills s_serverCache when it is empty: HasCache looks for a file, ReadStream picks
 * one and unpacks it, and ReadCache turns the stream into an object graph. A failure on the way
 * gives an empty optional and, in the end, empty balances. Forget drops the graph, so the next
 * call reads the disk again.
 */
#include "economy/ServerCacheUtils.h"

#include "boot/Compression.h"
#include "boot/Debugger.h"
#include "boot/ObjectGraph.h"
#include "engine/storage/Files.h"
#include "engine/storage/StoredSettings.h"

#include <optional>

namespace {

constexpr const char* SAVE_CACHE_SERIALIZED = "tilba_cache.dat";
constexpr const char* SAVE_CACHE_SERIALIZED_COMPRESSED_BZIP = "tilba_cache.dat.bz"; // a gzip stream all the same
constexpr const char* SAVE_CACHE_SERIALIZED_COMPRESSED_GZIP = "tilba_cache.dat.gz"; // and a number
constexpr const char* FILE_TO_LOAD = "FILE_TO_LOAD"; // a stored setting: the number to begin with

constexpr std::size_t LargestCache = 64 << 20;

// Stays empty after a failed read, so a later GetBalances tries the files again.
std::optional<ObjectGraph> s_serverCache;

void LogCache(const std::string& text)
{
    Debugger::Log(text, SharedSystems::SERVER_CACHE);
}

// The length of the stream in four bytes, then the packed stream.
std::optional<std::string> Unpack(const std::string& file)
{
    const auto packed = Files::Read(Files::DataFolder() / file);
    if (!packed)
        return {};
    try {
        // The length in front is skipped, not checked. The min keeps substr in range for a file
        // shorter than four bytes.
        return Compression::GUnzip(std::string_view(*packed).substr(std::min<std::size_t>(packed->size(), 4)),
                                   LargestCache);
    } catch (const std::exception& error) {
        Debugger::Error(std::string("Failed to deserialize. Reason: ") + error.what());
        return {};
    }
}

bool HasCache()
{
    const std::string packed = SAVE_CACHE_SERIALIZED_COMPRESSED_GZIP;
    for (const std::string& file : {packed + "1", packed + "2", std::string(SAVE_CACHE_SERIALIZED),
                                    std::string(SAVE_CACHE_SERIALIZED_COMPRESSED_BZIP)})
        if (Files::IsThere(Files::DataFolder() / file))
            return true;
    return false;
}

std::optional<std::string> ReadStream()
{
    StoredSettings& store = StoredSettings::Get();
    const int chosen = store.GetInt(FILE_TO_LOAD, -1);
    // Without a stored choice the numbers are 1 and 2; a stored 2 gives 2 and 3. In 64 bits, first
    // + 1 can't overflow even for the largest int.
    const std::int64_t first = chosen == -1 ? 1 : chosen;
    for (const std::int64_t number : {first, first + 1}) {
        if (auto stream = Unpack(SAVE_CACHE_SERIALIZED_COMPRESSED_GZIP + std::to_string(number)))
            return stream;
        LogCache("Failed to load file: " + std::to_string(number));
    }
    // Reached only when both numbers have failed. The next read starts at 1 again, while this one
    // goes on to the files without a number.
    if (chosen != -1) // a good choice holds for later runs too
        store.SetInt(FILE_TO_LOAD, -1);
    if (auto stream = Unpack(SAVE_CACHE_SERIALIZED_COMPRESSED_BZIP))
        return stream;
    return Files::Read(Files::DataFolder() / SAVE_CACHE_SERIALIZED);
}

std::optional<ObjectGraph> ReadCache()
{
    if (!HasCache()) {
        LogCache("Binary cache file was not found");
        return {};
    }
    const auto stream = ReadStream();
    if (!stream) {
        LogCache("Stream was null");
        return {};
    }
    // A stream that unpacks but doesn't parse ends the read; no further file is tried.
    try {
        ObjectGraph graph(*stream);
        LogCache("cache loaded successfully");
        return graph;
    } catch (const std::exception& error) {
        Debugger::Error(std::string("Failed to deserialize. Reason: ") + error.what());
        return {};
    }
}

} // namespace

ServerCacheUtils::Balances ServerCacheUtils::GetBalances(const std::string& objectType)
{
    if (!s_serverCache)
        s_serverCache = ReadCache();
    if (!s_serverCache)
        return {};
    const ObjectGraph& cache = *s_serverCache;
    Balances balances;
    for (const auto& [id, object] : cache.Objects()) {
        const ObjectGraph::Value document = ObjectGraph::Reference{id};
        if (cache.TextOf(cache.MemberOf(document, "objectType")) != objectType)
            continue;
        // Values that are not 64-bit integers are left out. The break below comes even if nothing
        // was taken, as only the first matching document counts.
        for (const auto& [code, balance] : cache.EntriesOf(cache.MemberOf(document, "balances")))
            if (const auto* const number = std::get_if<std::int64_t>(&balance))
                balances[code] = *number;
        break;
    }
    return balances;
}

void ServerCacheUtils::Forget()
{
    s_serverCache.reset();
}
