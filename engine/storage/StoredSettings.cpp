/*
 * Keeps settings in a sorted map and stores them as one JSON object, sealed with a checksum, in a
 * file and its copy. Load picks the better of the two, puts damaged ones aside and ends with a
 * Flush that makes both equal again. Setters only change the map and mark it; Flush writes the
 * file first and the copy after it. Once m_isInReach is false, Flush refuses to write changes
 * until another Load.
 */
#include "engine/storage/StoredSettings.h"

#include "engine/core/Log.h"
#include "engine/storage/Files.h"

#include <boost/json.hpp>
#include <zlib.h>

#include <cmath>
#include <optional>
#include <utility>

namespace json = boost::json;
namespace fs = std::filesystem;

namespace {

// The last member of a file, over all that stands before its number. Sorted by name it would be the first: that is
// where a version without checksums leaves an old one, which counts for nothing.
constexpr std::string_view Checksum = "\"#checksum\":";

// Written as a signed number, so that it fits 32 bits like the other whole numbers: 4294967295
// becomes -1.
std::string ChecksumOf(std::string_view text)
{
    const uLong checksum = crc32_z(0, reinterpret_cast<const Bytef*>(text.data()), text.size());
    return std::to_string(static_cast<std::int32_t>(checksum));
}

std::string Seal(const json::object& all)
{
    std::string content = json::serialize(all);
    // Drops the closing brace to append one more member. {"a":1} becomes {"a":1,"#checksum":N},
    // where N covers everything before itself, its own key included.
    content.pop_back();
    content.append(all.empty() ? "" : ",").append(Checksum);
    return content + ChecksumOf(content) + "}";
}

bool IsBroken(std::string_view content)
{
    const std::size_t at = content.rfind(Checksum);
    // A comma further on means that other members follow, so this is not the seal of the present
    // content.
    if (at == content.npos || content.find(',', at) != content.npos)
        return false; // written without
    const std::size_t end = at + Checksum.size();
    // Compared as text up to the last brace, so anything appended after it also counts as damage.
    return content.substr(end) != ChecksumOf(content.substr(0, end)) + "}";
}

// What a file holds as far as it can be read, and whether that is all that was written.
std::pair<json::object, bool> Parse(const std::optional<std::string>& content)
{
    json::parse_options options;
    options.allow_invalid_utf8 = true; // texts are kept as they came
    boost::system::error_code failed;
    json::value all = json::parse(content.value_or(""), failed, {}, options);
    if (failed || !all.is_object())
        return {};
    // Cuts the quote in front and the quote and colon behind, leaving the bare key, which must not
    // turn up among the settings.
    all.get_object().erase(Checksum.substr(1, Checksum.size() - 3));
    return {std::move(all.get_object()), !IsBroken(*content)};
}

} // namespace

StoredSettings::StoredSettings(fs::path file)
    : m_file(std::move(file))
    , m_copy(m_file.string() + ".copy")
{
    Load();
}

StoredSettings& StoredSettings::Get()
{
    static std::optional<StoredSettings> s_settings;
    const fs::path file = Files::DataFolder() / "settings.json";
    // Another data folder replaces the store in place; changes that the former one had not flushed
    // go with it.
    if (!s_settings || s_settings->m_file != file)
        s_settings.emplace(file);
    return *s_settings;
}

void StoredSettings::Load()
{
    m_values.clear();
    m_changed = false;
    const auto content = Files::Read(m_file);
    // Read returns nothing for a missing file and for an unreadable one; IsThere tells them apart.
    m_isInReach = content || !Files::IsThere(m_file);
    if (!m_isInReach) {
        Log::Error(m_file.string() + " can't be opened; it is left as it is, and nothing will be saved");
        return;
    }
    const auto copy = Files::Read(m_copy);
    auto [all, isWhole] = Parse(content);
    if (!content && copy)
        Log::Warning(m_file.string() + " is gone; its copy is read");
    // A whole copy wins over the readable part of a damaged file. If neither is whole, that part
    // is kept and the copy put aside; should that fail, nothing may be saved, since Flush would
    // overwrite it.
    if (!isWhole && Files::IsThere(m_copy)) {
        auto [saved, isCopyWhole] = Parse(copy);
        if (isCopyWhole)
            all = std::move(saved);
        else
            m_isInReach &= Files::PutAside(m_copy);
    }
    for (const auto& [key, value] : all) {
        if (value.is_string())
            m_values[key] = std::string(value.get_string());
        else if (value.is_double())
            m_values[key] = static_cast<float>(value.get_double());
        else if (value.is_int64() && std::in_range<std::int32_t>(value.get_int64()))
            m_values[key] = static_cast<std::int32_t>(value.get_int64());
        else
            isWhole = false;
    }
    if (content && !isWhole)
        m_isInReach &= Files::PutAside(m_file);
    m_changed = content != copy; // what this run begins with must stand there twice, too
    Flush();
}

void StoredSettings::SetValue(std::string_view key, Value value)
{
    m_values.insert_or_assign(std::string(key), std::move(value));
    m_changed = true;
}

std::vector<std::string> StoredSettings::KeysFrom(std::string_view beginning) const
{
    std::vector<std::string> keys;
    // Keys with the same beginning are neighbours in the sorted map, so the walk stops at the
    // first that differs.
    for (auto at = m_values.lower_bound(beginning); at != m_values.end() && at->first.starts_with(beginning); ++at)
        keys.push_back(at->first);
    return keys;
}

void StoredSettings::DeleteKey(std::string_view key)
{
    if (const auto found = m_values.find(key); found != m_values.end()) {
        m_values.erase(found);
        m_changed = true;
    }
}

void StoredSettings::DeleteAll()
{
    m_values.clear();
    m_changed = true;
}

bool StoredSettings::Flush()
{
    // With nothing to write this succeeds even when the file is out of reach.
    if (!m_changed)
        return true;
    if (!m_isInReach)
        return false;

    json::object all;
    for (const auto& [key, value] : m_values) {
        if (const auto* const whole = std::get_if<std::int32_t>(&value))
            all[key] = *whole;
        else if (const auto* const text = std::get_if<std::string>(&value))
            all[key] = *text;
        else if (const float fraction = std::get<float>(value); std::isfinite(fraction))
            all[key] = fraction; // JSON has no word for the others, and one of them would spoil the file
    }
    const std::string content = Seal(all);
    // If the file fails, the copy isn't touched and keeps the earlier state. m_changed stays set,
    // so the next flush tries both again.
    m_changed = !Files::Replace(m_file, content) || !Files::Replace(m_copy, content);
    // Raised only when success turns to failure: three failed flushes in a row raise it once.
    const bool hadFailed = std::exchange(m_hasFailed, m_changed);
    if (m_hasFailed && !hadFailed)
        OnNotKept.Raise();
    return !m_changed;
}
