/*
 * Keeps the players in a list that they enter when created and leave when destroyed. New points or
 * a new entry only set a flag, and the late frame sorts by it; until then GetPosition answers from
 * the old order.
 */
#include "kit/progress/RankingManager.h"

#include <algorithm>
#include <tuple>

void RankedPlayer::OnCreated()
{
    RankingManager::Instance()->RegisterElement(this);
}

void RankedPlayer::OnDestroyed()
{
    // The manager may be gone before its players.
    if (RankingManager::Exist())
        RankingManager::Instance()->DeregisterElement(this);
}

void RankedPlayer::Init(const std::string& name, bool isPlayer)
{
    m_name = name;
    m_isPlayer = isPlayer;
    m_points = 0;
}

void RankedPlayer::SetPoints(int points)
{
    m_points = points;
    RankingManager::ScoreChanged();
}

int RankedPlayer::GetPosition() const
{
    const auto& ranking = RankingManager::Instance()->SortedPlayers();
    const auto found = std::find(ranking.begin(), ranking.end(), this);
    return found == ranking.end() ? -1 : static_cast<int>(found - ranking.begin());
}

void RankingManager::RegisterElement(RankedPlayer* player)
{
    if (std::ranges::find(m_ranking, player) != m_ranking.end())
        return;
    m_ranking.emplace_back(player);
    m_scoreChanged = true;
}

bool RankingManager::Compare(const RankedPlayer& x, const RankedPlayer& y)
{
    // At equal points true beats false, which puts the player first; among the others, "B" comes
    // before "A".
    return std::tuple(x.Points(), x.IsPlayer(), std::string_view(x.Name()))
        > std::tuple(y.Points(), y.IsPlayer(), std::string_view(y.Name()));
}

void RankingManager::Sort(std::vector<Ref<RankedPlayer>>& players)
{
    std::ranges::stable_sort(players, [](const auto& x, const auto& y) { return Compare(*x, *y); });
}

void RankingManager::OnLateFrame()
{
    // The flag is cleared before listeners run, so a change they make is sorted next frame.
    if (!std::exchange(m_scoreChanged, false))
        return;
    Sort(m_ranking);
    RankingChanged.Raise();
}
