#pragma once

#include "boot/MonoSingleton.h"
#include "engine/core/Event.h"

#include <string>
#include <vector>

// Somebody with points. He takes part in the ranking for as long as he is there.
class RankedPlayer : public Component {
public:
    void Init(const std::string& name, bool isPlayer);
    void ChangeName(const std::string& name) { m_name = name; }
    const std::string& Name() const { return m_name; }
    int Points() const { return m_points; }
    bool IsPlayer() const { return m_isPlayer; }

    void AddPoints(int points) { SetPoints(m_points + points); }
    void SetPoints(int points);
    void Reset() { m_points = 0; }
    int GetPosition() const; // 0 for the first, as last sorted; -1 if he isn't there

    void OnCreated() override;
    void OnDestroyed() override;

private:
    int m_points = 0;
    std::string m_name;
    bool m_isPlayer = false;

    BOOST_DESCRIBE_CLASS(RankedPlayer, (Component), (AddPoints), (), (m_points, m_name, m_isPlayer))
};

// Who has the most points. However many change in a frame, it sorts once, late, and tells of it once.
class RankingManager : public MonoSingleton<RankingManager> {
public:
    static inline Event<> RankingChanged;

    void RegisterElement(RankedPlayer* player);
    void DeregisterElement(RankedPlayer* player) { std::erase(m_ranking, player); }
    static void ScoreChanged() { Instance()->m_scoreChanged = true; }
    void Clear() { m_ranking.clear(); }
    const std::vector<Ref<RankedPlayer>>& SortedPlayers() const { return m_ranking; }

    // Whether the first comes before the second: of equals the player, and else the later name.
    static bool Compare(const RankedPlayer& x, const RankedPlayer& y);
    static void Sort(std::vector<Ref<RankedPlayer>>& players);

    void OnLateFrame() override;

private:
    std::vector<Ref<RankedPlayer>> m_ranking;
    bool m_scoreChanged = false;

    BOOST_DESCRIBE_CLASS(RankingManager, (MonoSingleton), (), (), ())
};
