#pragma once

#include "boot/Debugger.h"
#include "engine/fields/Records.h"
#include "savedata/JsonSerializer.h"

#include <boost/describe/class.hpp>

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

class SaveDataManager;
class StoredSettings;

// One named part of what the player has: a table of small values by key. It is read once at the start, changed in
// memory, and written as one packed text when the save data manager says so and something has changed.
//
// A value that is kept once per item has a subkey, which simply follows the key. A read never fails: a missing value,
// or one that makes no sense as what is asked for, gives the caller's default. Before buckets there were single
// settings under the same keys; as long as a bucket has no value of its own, a read still finds them.
//
// A bucket that the manager doesn't hold is a copy to look into: it reads and changes like any other, but never touches
// what is stored.
class BucketBase {
public:
    BucketBase() = default;
    BucketBase(const BucketBase&) = delete;
    BucketBase& operator=(const BucketBase&) = delete;
    virtual ~BucketBase() = default;

    // The name under which the bucket is stored, on the device and in the cloud.
    virtual std::string GetBucketKey() const = 0;
    virtual bool IsStoredInCloud() const = 0;
    virtual bool IsSecret() const = 0; // the log doesn't tell what it holds
    virtual bool IsValuable(std::string_view fullKey) const = 0; // the player would miss it
    virtual bool IsChoice(std::string_view fullKey) const = 0; // but could choose it again

    // Followed by the key of a bucket that only a newer version of the game knows: what another device has saved in it
    // is stored there until the update.
    static constexpr std::string_view FROM_NEWER_VERSION = "from_newer_version_";

    // For values that have moved since an older version. First every bucket may hand keys to others, then every bucket
    // drops what it no longer needs.
    virtual void TransferAnyKeysToAnotherBucket(SaveDataManager&) { }
    virtual void RemoveAnyOldKeys(SaveDataManager&) { }

    int GetInt(std::string_view key, int missing = 0, std::string_view subkey = {}) const;
    bool GetBool(std::string_view key, bool missing = false, std::string_view subkey = {}) const;
    float GetFloat(std::string_view key, float missing = 0, std::string_view subkey = {}) const;
    std::string GetString(std::string_view key, std::string_view missing = {}, std::string_view subkey = {}) const;
    std::int64_t GetLong(std::string_view key, std::int64_t missing = 0, std::string_view subkey = {}) const;

    void SetInt(std::string_view key, int value, std::string_view subkey = {});
    void SetBool(std::string_view key, bool value, std::string_view subkey = {});
    void SetFloat(std::string_view key, float value, std::string_view subkey = {});
    void SetString(std::string_view key, std::string_view value, std::string_view subkey = {});
    void SetLong(std::string_view key, std::int64_t value, std::string_view subkey = {});

    // Lists and dictionaries of plain values and records. One that can't be read is an error in the log and empty; of a
    // dictionary remains what came before the damage.
    template <class T> std::vector<T> GetList(std::string_view key, std::string_view subkey = {}) const;
    template <class T> void SetList(std::string_view key, const std::vector<T>& list, std::string_view subkey = {});
    template <class K, class V> std::map<K, V> GetDictionary(std::string_view key, std::string_view subkey = {}) const;
    template <class K, class V>
    void SetDictionary(std::string_view key, const std::map<K, V>& dictionary, std::string_view subkey = {});

    // As it is held: null if there is none.
    const JsonValue* GetValue(std::string_view key, std::string_view subkey = {}) const;
    void SetValue(std::string fullKey, JsonValue value);

    // Returns the sum. A counter that runs over its end starts again at the other.
    int IncrementAndSetInt(std::string_view key, int increment, std::string_view subkey = {});

    bool Contains(std::string_view key, std::string_view subkey = {}) const;
    std::vector<std::string> GetSubkeys(std::string_view key) const;
    static std::string ComposeFullKey(std::string_view key, std::string_view subkey);

    bool DeleteKey(std::string_view key, std::string_view subkey = {});
    // Also deletes every other key that begins with this one.
    void DeleteKeyAndSubkeys(std::string_view key);
    void DeleteAll();
    void TransferKeyAndSubkeys(std::string_view oldKey, std::string_view newKey, BucketBase& target);

    // Writes the bucket if it has changed or if forced; the manager flushes the store.
    void SaveToDisk(bool force);
    void LoadFromDisk();

    // The plain table, as the cloud keeps it. Reading one replaces everything in the bucket and is stored at once.
    // False for a text that holds no table: it changes nothing.
    std::string ToJson() const;
    bool FromJson(std::string_view text);

protected:
    // For buckets that work something out of what was stored.
    virtual void ProcessDataFromDisk() { }
    // Takes over a whole number of another table, such as a server's, if it is greater. Throws if one is no number.
    void CompareKeysGreater(const JsonTable& serverData, std::string_view key, std::string_view subkey = {});
    // The settings from before buckets, if they stand in for a value of this key.
    const StoredSettings* FindLegacy(std::string_view key) const;

private:
    friend SaveDataManager;

    // The stored forms of lists and dictionaries.
    template <class T> struct ListSaveHolder {
        std::vector<T> savedList;
        BOOST_DESCRIBE_CLASS(ListSaveHolder, (), (savedList), (), ())
    };
    template <class K, class V> struct TemplateDictionary {
        std::vector<K> key;
        std::vector<V> value;
        BOOST_DESCRIBE_CLASS(TemplateDictionary, (), (key, value), (), ())
    };

    void Load(const std::string& text);
    std::string Pack() const;
    static std::string Unpack(const std::string& text);
    void KeepAside(std::string_view text);

    SaveDataManager* m_manager = nullptr; // set once the bucket is registered
    JsonTable m_data;
    bool m_saveToDiskDirty = false;
};

template <class T> std::vector<T> BucketBase::GetList(std::string_view key, std::string_view subkey) const
{
    ListSaveHolder<T> holder;
    try {
        if (const std::string text = GetString(key, {}, subkey); !text.empty())
            ReadRecordOrThrow(text, holder);
    } catch (const ReadError& error) {
        Debugger::Error("GetList failed to Load. Reason: " + error.text);
    }
    return holder.savedList;
}

template <class T> void BucketBase::SetList(std::string_view key, const std::vector<T>& list, std::string_view subkey)
{
    if constexpr (std::is_enum_v<T>)
        static_assert(StoredAsNumber<T>, "buckets hold the numbers of an enumeration");
    SetString(key, WriteRecord(ListSaveHolder<T>{list}), subkey);
}

template <class K, class V>
std::map<K, V> BucketBase::GetDictionary(std::string_view key, std::string_view subkey) const
{
    std::map<K, V> dictionary;
    try {
        TemplateDictionary<K, V> holder;
        if (const std::string text = GetString(key, {}, subkey); !text.empty())
            ReadRecordOrThrow(text, holder);
        for (std::size_t i = 0; i < holder.key.size(); ++i)
            if (i >= holder.value.size() || !dictionary.emplace(holder.key[i], holder.value[i]).second)
                throw ReadError("key " + std::to_string(i) + " has no value or is there twice");
    } catch (const ReadError& error) {
        Debugger::Error("GetDictionary failed to Load. Reason: " + error.text);
    }
    return dictionary;
}

template <class K, class V>
void BucketBase::SetDictionary(std::string_view key, const std::map<K, V>& dictionary, std::string_view subkey)
{
    TemplateDictionary<K, V> holder;
    for (const auto& [name, value] : dictionary) {
        holder.key.push_back(name);
        holder.value.push_back(value);
    }
    SetString(key, WriteRecord(holder), subkey);
}
