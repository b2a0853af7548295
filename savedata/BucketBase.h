#pragma once

#include "savedata/JsonSerializer.h"

#include <cstdint>
#include <string>
#include <string_view>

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

    // Returns the sum. A counter that runs over its end starts again at the other.
    int IncrementAndSetInt(std::string_view key, int increment, std::string_view subkey = {});

    bool Contains(std::string_view key, std::string_view subkey = {}) const;
    static std::string ComposeFullKey(std::string_view key, std::string_view subkey);

    bool DeleteKey(std::string_view key, std::string_view subkey = {});
    // Also deletes every other key that begins with this one.
    void DeleteKeyAndSubkeys(std::string_view key);
    void DeleteAll();
    void TransferKeyAndSubkeys(std::string_view oldKey, std::string_view newKey, BucketBase& target);

    // Writes the bucket if it has changed or if forced; the manager flushes the store.
    void SaveToDisk(bool force);
    void LoadFromDisk();

    // The plain table, as the cloud keeps it. Reading one replaces everything in the bucket and is stored at once; a
    // text that holds no table changes nothing.
    std::string ToJson() const;
    void FromJson(std::string_view text);

private:
    friend SaveDataManager;

    const JsonValue* Find(std::string_view key, std::string_view subkey) const;
    // The settings from before buckets, if they stand in for a value of this key.
    const StoredSettings* FindLegacy(std::string_view key) const;
    void SetValue(std::string fullKey, JsonValue value);

    std::string Pack() const;
    static std::string Unpack(const std::string& text);
    void KeepAside(std::string_view text);

    SaveDataManager* m_manager = nullptr; // set once the bucket is registered
    JsonTable m_data;
    bool m_saveToDiskDirty = false;
};
