#pragma once

#include "boot/MonoSingleton.h"
#include "engine/core/Random.h"
#include "engine/storage/StoredSettings.h"
#include "savedata/BucketBase.h"

#include <algorithm>
#include <string>
#include <vector>

// A list that the player goes through over many days: it remembers where the player is. Derive as
// `class Riddles : public Accessor<Riddles, Riddle>`, and give it a name for its place.
template <class Owner, class T> class Accessor : public MonoSingleton<Owner> {
public:
    void SetList(std::vector<T> list) { m_list = std::move(list); }
    void Add(const T& item) { m_list.push_back(item); }
    void Add(const std::vector<T>& items) { m_list.insert(m_list.end(), items.begin(), items.end()); }
    void Remove(const T& item) // the first of them
    {
        if (const auto found = std::ranges::find(m_list, item); found != m_list.end())
            m_list.erase(found);
    }
    void Remove(const std::vector<T>& items)
    {
        for (const T& item : items)
            Remove(item);
    }
    const std::vector<T>& GetList() const { return m_list; }

    // After the last one as the fields below say; an empty one if there is none.
    T Get(int index) const
    {
        const auto count = static_cast<int>(m_list.size());
        if (count == 0)
            return {};
        const int over = std::max(index - count + 1, 0);
        const int again = m_loopLastX > 0 ? m_loopLastX : count;
        if (over > 0 && !m_loop && !m_clamp)
            return {};
        if (over > 0)
            index = m_loop ? index - (over + again - 1) / again * again : count - 1;
        return m_list[static_cast<std::size_t>(std::max(index, 0))];
    }
    T GetCurrent() const { return Get(GetIndex()); }
    T GetRandom() const { return Random::Of(m_list); }

    int GetIndex(int missing = 0) const
    {
        if (const BucketBase* const bucket = UseBuckets())
            return bucket->GetInt(SetIndexSaveKey(), missing, SetIndexSaveSubKey());
        return StoredSettings::Get().GetInt(SaveKey(), missing);
    }
    void SetIndex(int index)
    {
        if (BucketBase* const bucket = UseBuckets())
            bucket->SetInt(SetIndexSaveKey(), index, SetIndexSaveSubKey());
        else
            StoredSettings::Get().SetInt(SaveKey(), index);
    }
    void IncrementIndex(int increment = 1) { SetIndex(GetIndex() + increment); }

protected:
    // The place is stored under both in one.
    virtual std::string SetIndexSaveKey() const = 0;
    virtual std::string SetIndexSaveSubKey() const { return ""; }
    virtual BucketBase* UseBuckets() const { return nullptr; } // the one that keeps it, instead of the single settings

    bool m_loop = true; // they come again
    int m_loopLastX = -1; // only so many at the end do; -1 for all
    bool m_clamp = false; // if none does, the last one stays

private:
    std::string SaveKey() const { return SetIndexSaveKey() + SetIndexSaveSubKey(); }

    std::vector<T> m_list;
};
