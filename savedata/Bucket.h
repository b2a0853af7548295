/*
 * Gives a class of saved values its static readers and writers, and answers the storage's
 * questions about it from constants. The class passes itself as Self, so the overrides find its
 * constants at compile time and fall back to the defaults here. Each accessor made by the macros
 * goes through GetBucket to the current SaveDataManager and keeps no copy, so it throws whenever
 * GetBucket does. The macros belong in a public section, or the rest of the program cannot call
 * what they declare. In the increments, Int{by} refuses a Long or a Float when compiling.
 */
#pragma once

#include "savedata/SaveDataManager.h"

#include <algorithm>
#include <array>
#include <concepts>

// A bucket that declares its keys, so that the rest of the program reads and writes them by name:
//
//     class BucketUseStats : public Bucket<BucketUseStats> {
//     public:
//         static constexpr const char* BUCKET_KEY = "BUCKET_USE_STATS";
//         SAVED_KEY(Int, BootCount, "stats_boot_count")
//     };
//     BucketUseStats::IncrementAndSetBootCount(1);
//
// One that is to follow the player to another device also says STORED_IN_CLOUD = true; and if not all of it is what he
// has won, bought or chosen, VALUABLES = {BootCountKey} names what is, and CHOICES what of it he has merely chosen. Of
// two devices, the one where that has changed is right.
//
// Logs travel farther than players are asked: of one that says SECRET = true they tell nothing.
template <class Self> class Bucket : public BucketBase {
public:
    // A bucket changes a default by declaring a constant of the same name, which hides this one.
    // Nothing checks the spelling: a mistyped name compiles and leaves the default in force, here
    // a bucket that stays on the device.
    static constexpr bool STORED_IN_CLOUD = false;
    // Independent of STORED_IN_CLOUD: a bucket may set both, and neither changes the answer of the
    // other.
    static constexpr bool SECRET = false;
    // A bucket's own list replaces this one and is not added to it: as soon as it names one key,
    // the keys it does not name stop being valuable. It must stand below the SAVED_KEY lines whose
    // constants it uses, because a static constexpr member can only use names declared before it.
    static constexpr std::array VALUABLES = {std::string_view()}; // every key begins like that
    // The type is written out because an empty list gives the compiler nothing to deduce it from.
    // With no entries IsAmong finds no match, so by default no key is a choice.
    static constexpr std::array<std::string_view, 0> CHOICES = {};

    // BUCKET_KEY has no default, so a bucket that forgets it does not compile. Self is still
    // incomplete while this base is set up; its constants can be used here because function bodies
    // are compiled later.
    std::string GetBucketKey() const override { return Self::BUCKET_KEY; }
    bool IsStoredInCloud() const override { return Self::STORED_IN_CLOUD; }
    bool IsSecret() const override { return Self::SECRET; }
    // Takes the full key and not the name of an accessor: for BootCount that begins with
    // "stats_boot_count".
    bool IsValuable(std::string_view fullKey) const override { return IsAmong(Self::VALUABLES, fullKey); }
    // Asked separately from IsValuable. A key named in CHOICES alone is not valuable once
    // VALUABLES has a list of its own, so a choice that matters belongs in both.
    bool IsChoice(std::string_view fullKey) const override { return IsAmong(Self::CHOICES, fullKey); }

    // The bucket of this run. Throws if it is not registered, as with a module that is switched off.
    static Self& GetBucket() { return SaveDataManager::Current().GetBucket<Self>(); }

protected:
    using Int = int;
    using Long = std::int64_t;
    using Float = float;
    using Bool = bool;
    using String = std::string;

private:
    // Takes the list as auto because the number of entries is part of an array's type and differs
    // from bucket to bucket.
    static bool IsAmong(const auto& keys, std::string_view fullKey)
    {
        // A listed key also covers longer keys that begin with it: "stats_boot_count" would match
        // "stats_boot_count_this_version" as well. Before adding a key to a bucket, check that it
        // does not begin with a listed one by accident.
        return std::ranges::any_of(keys, [&](std::string_view key) { return fullKey.starts_with(key); });
    }
};

// One value: BootCount(), GetBootCount(missing), SetBootCount(value), and for an Int IncrementAndSetBootCount(by).
#define SAVED_KEY(Kind, Name, key)                                                                                     \
    static constexpr std::string_view Name##Key = key;                                                                 \
    static Kind Name()                                                                                                 \
    {                                                                                                                  \
        return GetBucket().Get##Kind(key);                                                                             \
    }                                                                                                                  \
    static Kind Get##Name(const Kind& missing)                                                                         \
    {                                                                                                                  \
        return GetBucket().Get##Kind(key, missing);                                                                    \
    }                                                                                                                  \
    static void Set##Name(const Kind& value)                                                                           \
    {                                                                                                                  \
        GetBucket().Set##Kind(key, value);                                                                             \
    }                                                                                                                  \
    static Int IncrementAndSet##Name(std::same_as<Kind> auto by)                                                       \
    {                                                                                                                  \
        return GetBucket().IncrementAndSetInt(key, Int{by});                                                           \
    }

// A value for each of several items: the same, with the item's name in front of the other arguments.
#define SAVED_SUBKEY(Kind, Name, key)                                                                                  \
    static constexpr std::string_view Name##Key = key;                                                                 \
    static Kind Get##Name(std::string_view item, const Kind& missing)                                                  \
    {                                                                                                                  \
        return GetBucket().Get##Kind(key, missing, item);                                                              \
    }                                                                                                                  \
    static void Set##Name(std::string_view item, const Kind& value)                                                    \
    {                                                                                                                  \
        GetBucket().Set##Kind(key, value, item);                                                                       \
    }                                                                                                                  \
    static Int IncrementAndSet##Name(std::string_view item, std::same_as<Kind> auto by)                                \
    {                                                                                                                  \
        return GetBucket().IncrementAndSetInt(key, Int{by}, item);                                                     \
    }

// A list: OfflineAchievementsQueue(), GetOfflineAchievementsQueue(), SetOfflineAchievementsQueue(list). Templates, for
// only who uses a list should compile how it is read.
#define SAVED_LIST(Element, Name, key)                                                                                 \
    static constexpr std::string_view Name##Key = key;                                                                 \
    template <class T = Element> static std::vector<T> Name()                                                          \
    {                                                                                                                  \
        return GetBucket().template GetList<T>(key);                                                                   \
    }                                                                                                                  \
    template <class T = Element> static std::vector<T> Get##Name()                                                     \
    {                                                                                                                  \
        return Name<T>();                                                                                              \
    }                                                                                                                  \
    template <class T = Element> static void Set##Name(const std::vector<T>& list)                                     \
    {                                                                                                                  \
        GetBucket().SetList(key, list);                                                                                \
    }

// Lists and dictionaries of which each item has one, and a dictionary alone: GetMarks(), SetMarks(marks).
#define SAVED_SUBKEY_LIST(Element, Name, key)                                                                          \
    static constexpr std::string_view Name##Key = key;                                                                 \
    template <class T = Element> static std::vector<T> Get##Name(std::string_view item)                                \
    {                                                                                                                  \
        return GetBucket().template GetList<T>(key, item);                                                             \
    }                                                                                                                  \
    template <class T = Element> static void Set##Name(std::string_view item, const std::vector<T>& list)              \
    {                                                                                                                  \
        GetBucket().SetList(key, list, item);                                                                          \
    }
// Declares no constant for its key, so VALUABLES and CHOICES have to name it by its text.
// Name##Key would not work here: Key is a parameter of this macro, so its argument would be
// pasted, and Marks with int would give Marksint. Key and Value are separate arguments because the
// preprocessor splits at commas; a type that has a comma of its own needs an alias first.
#define SAVED_SUBKEY_DICTIONARY(Key, Value, Name, key)                                                                 \
    template <class K = Key, class V = Value> static std::map<K, V> Get##Name(std::string_view item)                   \
    {                                                                                                                  \
        return GetBucket().template GetDictionary<K, V>(key, item);                                                    \
    }                                                                                                                  \
    template <class K = Key, class V = Value>                                                                          \
    static void Set##Name(std::string_view item, const std::map<K, V>& dictionary)                                     \
    {                                                                                                                  \
        GetBucket().SetDictionary(key, dictionary, item);                                                              \
    }
// SAVED_DICTIONARY(std::string, int, Marks, "marks") makes GetMarks() and SetMarks(marks), but no
// plain Marks() as a list has. The types are only defaults: a map of another type passed to
// SetMarks is stored as that type, so reader and writer have to agree. A list in braces uses the
// defaults. Comments with two slashes cannot stand inside these macros, because the joined lines
// would make the rest of the macro part of the comment.
#define SAVED_DICTIONARY(Key, Value, Name, key)                                                                        \
    template <class K = Key, class V = Value> static std::map<K, V> Get##Name()                                        \
    {                                                                                                                  \
        return GetBucket().template GetDictionary<K, V>(key);                                                          \
    }                                                                                                                  \
    template <class K = Key, class V = Value> static void Set##Name(const std::map<K, V>& dictionary)                  \
    {                                                                                                                  \
        GetBucket().SetDictionary(key, dictionary);                                                                    \
    }
