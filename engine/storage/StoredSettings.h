#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <filesystem>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// Small values that outlive the run: whole numbers, fractions and texts by key, all in one name space. A key that is
// missing, or holds another type than is asked for, reads as the default.
//
// Changes live in memory until Flush writes them, all or none. The program may be killed at any moment: the next run
// finds the state of the last successful flush.
//
// The file ends with a checksum, and a copy stands beside it, "settings.json.copy". One that is damaged is put aside
// under another name for whoever can mend it, and the copy read. One that can't even be opened may still be good: it is
// left as it is, and nothing is saved over it.
//
// Main thread only.
class StoredSettings {
public:
    explicit StoredSettings(std::filesystem::path file);

    // The player's own, in the data folder. Another store is for what must not share its keys.
    static StoredSettings& Get();

    // Reads the file again, as the next run would; what was not flushed is lost.
    void Load();
    // False if there is a file that can't be read now. The values are missing then, and no flush succeeds; a game that
    // begins with the player's own had better not.
    struct OutOfReach : std::runtime_error {
        using std::runtime_error::runtime_error;
    };
    bool IsInReach() const { return m_isInReach; }

    int GetInt(std::string_view key, int missing = 0) const { return GetValue<std::int32_t>(key, missing); }
    float GetFloat(std::string_view key, float missing = 0) const { return GetValue<float>(key, missing); }
    std::string GetString(std::string_view key, std::string_view missing = {}) const
    {
        return GetValue<std::string>(key, std::string(missing));
    }

    void SetInt(std::string_view key, int value) { SetValue(key, value); }
    void SetFloat(std::string_view key, float value) { SetValue(key, value); }
    void SetString(std::string_view key, std::string_view value) { SetValue(key, std::string(value)); }

    bool HasKey(std::string_view key) const { return m_values.contains(key); }
    std::vector<std::string> KeysFrom(std::string_view beginning) const;
    void DeleteKey(std::string_view key);
    void DeleteAll();

    // False if the changes could not be written; they stay due for the next flush.
    bool Flush();
    static inline Event<> OnNotKept; // after a flush that succeeded one has failed: the disk is full, or gone

private:
    using Value = std::variant<std::int32_t, float, std::string>;

    template <class T> T GetValue(std::string_view key, T missing) const
    {
        const auto found = m_values.find(key);
        const T* const value = found == m_values.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : missing;
    }
    void SetValue(std::string_view key, Value value);

    std::filesystem::path m_file, m_copy;
    std::map<std::string, Value, std::less<>> m_values;
    bool m_changed = false, m_hasFailed = false;
    bool m_isInReach = true;
};
