/*
 * Hands out names in turn from two lists that share one instance and one position, filled from a
 * resource on first use.
 */
#include "screens/results/RandomAINameManager.h"

#include "engine/content/Resources.h"
#include "engine/core/Random.h"
#include "engine/fields/Records.h"

RandomAINameManager& RandomAINameManager::Get()
{
    static RandomAINameManager s_names = [] {
        RandomAINameManager names;
        // Without the resource an empty record is read, and Next then gives empty names until some
        // are added.
        ReadRecord(Resources::Read("OpponentNames").value_or("{}"), names);
        return names;
    }();
    return s_names;
}

// The other list may be longer.
std::string RandomAINameManager::Next(const std::vector<std::string>& names)
{
    if (names.empty())
        return {};
    std::size_t& index = Get().m_currentIndex;
    // The position may come from the longer list: 7 becomes 2 in a list of 5, and the next one is
    // 3.
    const std::string& name = names[index % names.size()];
    index = (index + 1) % names.size();
    return name;
}

void RandomAINameManager::ShuffleList(int newSeed)
{
    if (newSeed > 0)
        Random::Seed(static_cast<std::uint64_t>(newSeed));
    Random::Shuffle(Get().m_nameList);
    Random::Shuffle(Get().m_nameListRestricted);
}

void RandomAINameManager::AddNames(const std::vector<std::string>& names, bool includeRestricted)
{
    // Bound by the order in which the members are declared, so a new or moved member has to be
    // followed here.
    auto& [all, restricted, index] = Get();
    all.insert(all.end(), names.begin(), names.end());
    if (includeRestricted)
        restricted.insert(restricted.end(), names.begin(), names.end());
}
