/*
 * Keeps a bucket's table in m_data and carries it between typed reads and writes and the one text
 * kept in the manager's store. A read looks in m_data first and then, through FindLegacy, among
 * the old settings. The typed setters end in SetValue, which marks the bucket as changed, and
 * SaveToDisk packs and writes it later. LoadFromDisk goes the other way and needs m_manager to be
 * set, whereas the setters and SaveToDisk also work without it.
 */
#include "savedata/BucketBase.h"

#include "boot/Compression.h"
#include "boot/Debugger.h"
#include "engine/core/ParseNumber.h"
#include "engine/storage/StoredSettings.h"
#include "savedata/SaveDataManager.h"

#include <boost/algorithm/string/replace.hpp>

#include <cmath>
#include <optional>
#include <stdexcept>

namespace {

constexpr const char* KEY_APP_VERSION = "version";
// Names in the stored envelope. If the one for "compressed" changed, Unpack would take an existing
// envelope for the plain table, and the bucket would load the envelope's own fields as its values.
constexpr const char* KEY_DATA = "data";
constexpr const char* KEY_COMPRESSED = "compressed";
constexpr const char* SAVE_TO_SERVER_DIRTY = "save_to_server_dirty";

// Reads a whole text as one number, as people write them: white space around it and a plus sign do no harm.
template <class T> std::optional<T> Parse(std::string_view text)
{
    constexpr std::string_view Blanks = " \t\n\v\f\r";
    // A text of nothing but blanks gives npos here, which the minimum cuts down to the whole
    // length. In the next line npos + 1 wraps to 0, so nothing is left to remove.
    text.remove_prefix(std::min(text.find_first_not_of(Blanks), text.size()));
    text.remove_suffix(text.size() - (text.find_last_not_of(Blanks) + 1));
    // "+5" becomes "5", but "+-5" keeps its plus, or it would pass for -5.
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.remove_prefix(1);
    return ParseNumber<T>(text);
}

// Texts, nulls and tables have no number here. The callers deal with texts first, and true counts
// as 1.
std::optional<double> ToNumber(const JsonValue& held)
{
    if (const auto* const whole = held.As<int>())
        return *whole;
    if (const auto* const whole = held.As<std::int64_t>())
        return *whole;
    if (const auto* const fraction = held.As<float>())
        return *fraction;
    if (const auto* const yes = held.As<bool>())
        return *yes;
    return {};
}

std::optional<int> ToInt(const JsonValue& held)
{
    if (const auto* const text = held.As<std::string>())
        return Parse<int>(*text);
    const double number = std::nearbyint(ToNumber(held).value_or(NAN)); // halves go to the even neighbour
    // NAN fails both comparisons, so a value without a number ends as no result. The range has to
    // be checked before the cast, which is undefined for a double that doesn't fit: 2147483647.4
    // has been rounded down and passes, 2147483648 doesn't.
    return number >= INT32_MIN && number <= INT32_MAX ? std::optional(static_cast<int>(number)) : std::nullopt;
}

std::optional<float> ToFloat(const JsonValue& held)
{
    if (const auto* const text = held.As<std::string>())
        return Parse<float>(*text);
    return ToNumber(held);
}

// Only for keys that the bucket holds: a missing key is normal and stays silent, while a value of
// the wrong kind is logged before the default is used.
template <class T> T Known(const std::optional<T>& read, const T& missing, std::string_view key)
{
    if (!read)
        Debugger::Error("'" + std::string(key) + "' holds no value of the kind that is asked for");
    return read.value_or(missing);
}

// Turns a failed decoding into an exception, so that Load handles it like the other kinds of
// damage.
JsonTable ReadTable(std::string_view text)
{
    auto table = JsonSerializer::JsonDecodeTable(text);
    if (!table)
        throw std::runtime_error("no JSON table");
    return std::move(*table);
}

} // namespace

int BucketBase::GetInt(std::string_view key, int missing, std::string_view subkey) const
{
    if (const JsonValue* const held = GetValue(key, subkey))
        return Known(ToInt(*held), missing, key);
    const StoredSettings* const legacy = FindLegacy(key);
    return legacy ? legacy->GetInt(ComposeFullKey(key, subkey), missing) : missing;
}

bool BucketBase::GetBool(std::string_view key, bool missing, std::string_view subkey) const
{
    // Goes through ToInt, so the text "2" is true, and 0.4 is false because it rounds to 0.
    if (const JsonValue* const held = GetValue(key, subkey))
        return Known(ToInt(*held), int{missing}, key) != 0;
    const StoredSettings* const legacy = FindLegacy(key);
    return legacy ? legacy->GetInt(ComposeFullKey(key, subkey)) != 0 : missing;
}

float BucketBase::GetFloat(std::string_view key, float missing, std::string_view subkey) const
{
    if (const JsonValue* const held = GetValue(key, subkey))
        return Known(ToFloat(*held), missing, key);
    const StoredSettings* const legacy = FindLegacy(key);
    return legacy ? legacy->GetFloat(ComposeFullKey(key, subkey), missing) : missing;
}

std::string BucketBase::GetString(std::string_view key, std::string_view missing, std::string_view subkey) const
{
    // Whatever the kind, the value is turned into text, so a number stored with SetInt can be read
    // here too.
    if (const JsonValue* const held = GetValue(key, subkey))
        return JsonSerializer::ToText(*held).value_or(std::string(missing));
    const StoredSettings* const legacy = FindLegacy(key);
    return legacy ? legacy->GetString(ComposeFullKey(key, subkey), missing) : std::string(missing);
}

std::int64_t BucketBase::GetLong(std::string_view key, std::int64_t missing, std::string_view subkey) const
{
    const JsonValue* const held = GetValue(key, subkey);
    if (!held || held->As<std::nullptr_t>())
        return missing;
    // The way through text keeps all 64 bits. ToNumber's double would turn 9007199254740993 into
    // 9007199254740992.
    const auto text = JsonSerializer::ToText(*held);
    return text ? Known(Parse<std::int64_t>(*text), std::int64_t{0}, key) : missing;
}

void BucketBase::SetInt(std::string_view key, int value, std::string_view subkey)
{
    SetValue(ComposeFullKey(key, subkey), value);
}

void BucketBase::SetBool(std::string_view key, bool value, std::string_view subkey)
{
    SetInt(key, value, subkey);
}

// A value that isn't finite leaves the key as it was.
void BucketBase::SetFloat(std::string_view key, float value, std::string_view subkey)
{
    if (std::isfinite(value))
        SetValue(ComposeFullKey(key, subkey), value);
    else // JSON has no such number: stored, it would make the whole bucket unreadable
        Debugger::Error("'" + ComposeFullKey(key, subkey) + "' can't hold " + std::to_string(value));
}

void BucketBase::SetString(std::string_view key, std::string_view value, std::string_view subkey)
{
    SetValue(ComposeFullKey(key, subkey), std::string(value));
}

void BucketBase::SetLong(std::string_view key, std::int64_t value, std::string_view subkey)
{
    SetString(key, std::to_string(value), subkey);
}

int BucketBase::IncrementAndSetInt(std::string_view key, int increment, std::string_view subkey)
{
    // Added as unsigned because signed overflow is undefined: 2147483647 + 1 gives -2147483648.
    // The start value may come from an old setting; once the sum is stored, the bucket's own value
    // hides that setting.
    const auto sum = static_cast<int>(static_cast<unsigned>(GetInt(key, 0, subkey)) + static_cast<unsigned>(increment));
    SetInt(key, sum, subkey);
    return sum;
}

// Looks only at the bucket's own table, so it can be false for a key that GetInt still finds among
// the old settings.
bool BucketBase::Contains(std::string_view key, std::string_view subkey) const
{
    return GetValue(key, subkey) != nullptr;
}

std::vector<std::string> BucketBase::GetSubkeys(std::string_view key) const
{
    std::vector<std::string> subkeys;
    // The table is sorted, so keys with the same beginning stand together and the loop can stop at
    // the first other one. For "star", the keys "star", "star7" and "stars_max" give "", "7" and
    // "s_max".
    for (auto at = m_data.lower_bound(key); at != m_data.end() && at->first.starts_with(key); ++at)
        subkeys.push_back(at->first.substr(key.size()));
    return subkeys;
}

std::string BucketBase::ComposeFullKey(std::string_view key, std::string_view subkey)
{
    // Nothing separates the two parts: "a" with "bc" is the same entry as "ab" with "c".
    return std::string(key).append(subkey);
}

// The pointer leads into m_data, so don't hold on to it across a change to the bucket.
const JsonValue* BucketBase::GetValue(std::string_view key, std::string_view subkey) const
{
    const auto found = subkey.empty() ? m_data.find(key) : m_data.find(ComposeFullKey(key, subkey));
    return found == m_data.end() ? nullptr : &found->second;
}

const StoredSettings* BucketBase::FindLegacy(std::string_view key) const
{
    return m_manager && m_manager->Store().HasKey(key) ? &m_manager->Store() : nullptr;
}

void BucketBase::SetValue(std::string fullKey, JsonValue value)
{
    m_data.insert_or_assign(std::move(fullKey), std::move(value));
    m_saveToDiskDirty = true;
    // The flag stands in the store under a name of its own for each bucket, apart from
    // m_saveToDiskDirty, which SaveToDisk clears.
    if (m_manager && IsStoredInCloud())
        m_manager->Store().SetInt(SAVE_TO_SERVER_DIRTY + GetBucketKey(), 1);
}

bool BucketBase::DeleteKey(std::string_view key, std::string_view subkey)
{
    // The old setting has to go as well, or FindLegacy would find it and the next read would bring
    // it back. The result tells only whether the bucket itself had the entry.
    if (m_manager)
        m_manager->Store().DeleteKey(key);
    const bool deleted = m_data.erase(ComposeFullKey(key, subkey)) > 0;
    m_saveToDiskDirty |= deleted;
    return deleted;
}

void BucketBase::DeleteKeyAndSubkeys(std::string_view key)
{
    // Done apart from the loop, because an old setting may exist under this key without any entry
    // in the bucket.
    DeleteKey(key);
    for (auto at = m_data.lower_bound(key); at != m_data.end() && at->first.starts_with(key);) {
        if (m_manager)
            m_manager->Store().DeleteKey(at->first);
        // Erasing gives the next entry, which is why the loop head has no step of its own.
        at = m_data.erase(at);
        m_saveToDiskDirty = true;
    }
}

void BucketBase::DeleteAll()
{
    m_data.clear();
    if (m_manager)
        m_manager->Store().DeleteKey(GetBucketKey());
    // The stored text is already gone; the mark makes the next save write an empty table.
    m_saveToDiskDirty = true;
}

// Within one bucket the new key mustn't begin with the old one: the loop would meet its own
// results, and the deletion at the end would take them.
void BucketBase::TransferKeyAndSubkeys(std::string_view oldKey, std::string_view newKey, BucketBase& target)
{
    for (auto at = m_data.lower_bound(oldKey); at != m_data.end() && at->first.starts_with(oldKey); ++at) {
        const std::string targetKey = boost::replace_all_copy(at->first, oldKey, newKey);
        target.SetValue(targetKey, at->second);
        Debugger::Log("Transferred key '" + at->first + "' to '" + targetKey + "' with value '"
                          + JsonSerializer::ToText(at->second).value_or("") + "'",
                      SharedSystems::SAVE_DATA);
    }
    DeleteKeyAndSubkeys(oldKey);
}

void BucketBase::SaveToDisk(bool force)
{
    // Pack uses m_manager, so it must be checked first. A copy without a manager just loses its
    // mark.
    if (m_manager && (force || m_saveToDiskDirty)) {
        const std::string text = Pack();
        m_manager->Store().SetString(GetBucketKey(), text);
        if (!IsSecret())
            Debugger::Log("Bucket '" + GetBucketKey() + "' saved to disk: " + text, SharedSystems::SAVE_DATA);
    }
    m_saveToDiskDirty = false;
}

std::string BucketBase::Pack() const
{
    const std::string table = ToJson();
    try {
        return JsonSerializer::JsonEncode(JsonTable{{KEY_APP_VERSION, m_manager->ApplicationVersion()},
                                                    {KEY_COMPRESSED, true},
                                                    {KEY_DATA, Compression::CompressStringGZip(table)}});
    } catch (const std::exception& error) {
        // The plain table is stored instead, so a failed compression loses nothing: without the
        // "compressed" field, Unpack returns such a text as it is.
        Debugger::Exception(
            std::runtime_error("Saving bucket '" + GetBucketKey() + "' to disk failed: " + error.what()));
        return table;
    }
}

void BucketBase::LoadFromDisk()
{
    StoredSettings& store = m_manager->Store();
    const std::string key = GetBucketKey(), waiting = ComposeFullKey(FROM_NEWER_VERSION, key);
    // A text that waited for this version replaces the bucket's own. It is then deleted, or it
    // would overwrite later progress at the next start.
    if (store.HasKey(waiting)) {
        store.SetString(key, store.GetString(waiting));
        store.DeleteKey(waiting);
    }
    if (const std::string text = store.GetString(key); !text.empty())
        Load(text);
    // Runs even if nothing was stored or the text was unreadable, so overrides must cope with an
    // empty table.
    ProcessDataFromDisk();
}

void BucketBase::Load(const std::string& text)
{
    // A text without a table, a field of the wrong kind, missing data and a broken stream all
    // throw and end in the one catch. m_data is assigned only after decoding has worked.
    try {
        const std::string table = Unpack(text);
        m_data = ReadTable(table);
        if (!IsSecret())
            Debugger::Log("Bucket '" + GetBucketKey() + "', decompressed data: " + table, SharedSystems::SAVE_DATA);
    } catch (const std::exception& error) {
        Debugger::Error("Bucket '" + GetBucketKey() + "' can't be read (" + error.what() + ") and starts empty");
        KeepAside(text);
    }
}

// Gets the table's own text out of what was stored.
std::string BucketBase::Unpack(const std::string& text)
{
    const JsonTable stored = ReadTable(text);
    const auto compressed = stored.find(KEY_COMPRESSED);
    if (compressed == stored.end() || !std::get<bool>(compressed->second))
        return text;
    return Compression::DecompressStringGZip(std::get<std::string>(stored.at(KEY_DATA)));
}

// The next save writes over a text that can't be read, so it goes on under a key of its own: it may be all that is left
// of what the player had.
void BucketBase::KeepAside(std::string_view text)
{
    StoredSettings& store = m_manager->Store();
    // Ends at the first number that is free or already holds this very text, so the same damage
    // found at several starts is kept once. If 1 holds another text and 2 is free, it is written
    // to 2.
    for (int number = 1;; ++number) {
        const std::string aside = GetBucketKey() + ".unreadable-" + std::to_string(number);
        if (!store.HasKey(aside))
            store.SetString(aside, text);
        if (store.GetString(aside) == text)
            return;
    }
}

std::string BucketBase::ToJson() const
{
    return JsonSerializer::JsonEncode(m_data);
}

bool BucketBase::FromJson(std::string_view text)
{
    auto table = JsonSerializer::JsonDecodeTable(text);
    if (!table)
        return false;
    m_data = std::move(*table);
    // Forced, because replacing m_data directly doesn't mark the bucket as changed. It doesn't
    // raise the flag for the server either, as SetValue would.
    SaveToDisk(true);
    return true;
}

void BucketBase::CompareKeysGreater(const JsonTable& serverData, std::string_view key, std::string_view subkey)
{
    const std::string fullKey = ComposeFullKey(key, subkey);
    const auto theirs = serverData.find(fullKey);
    const JsonValue* const ours = GetValue(fullKey, {});
    // Both sides must have the key: one that only the server knows isn't taken over. With 5 here
    // and 8 there the bucket gets 8; with 8 here and 5 there it stays as it is.
    if (theirs != serverData.end() && ours && std::get<int>(*ours) < std::get<int>(theirs->second))
        SetValue(fullKey, theirs->second);
}
