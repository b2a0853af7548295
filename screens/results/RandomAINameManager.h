#pragma once

#include <boost/describe/class.hpp>

#include <string>
#include <vector>

// The names of the opponents that the leaderboard invents, one after the other and then again from the first. They
// stand in resources/OpponentNames.json: all of them, and those that anybody can read who knows only Latin letters.
class RandomAINameManager {
public:
    static std::string GetRandomName() { return Next(Get().m_nameList); }
    static std::string GetRandomNameRestricted() { return Next(Get().m_nameListRestricted); }

    // A seed above 0 makes the same order again of the same lists, and of all chance that follows.
    static void ShuffleList(int newSeed);

    static void AddName(const std::string& name, bool includeRestricted) { AddNames({name}, includeRestricted); }
    static void AddNames(const std::vector<std::string>& names, bool includeRestricted);
    static void ClearRestricted() { Get().m_nameListRestricted.clear(); }
    static void ClearNonRestriced() { Get().m_nameList.clear(); }

private:
    static RandomAINameManager& Get();
    static std::string Next(const std::vector<std::string>& names); // empty if there is none

    std::vector<std::string> m_nameList;
    std::vector<std::string> m_nameListRestricted;
    std::size_t m_currentIndex = 0; // in both

    BOOST_DESCRIBE_CLASS(RandomAINameManager, (), (), (), (m_nameList, m_nameListRestricted))
};
