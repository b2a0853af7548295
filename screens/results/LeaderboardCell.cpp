/*
 * Shows one row of the leaderboard and plays the clip for the first three places when its rank
 * changes.
 */
#include "screens/results/LeaderboardCell.h"

#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"

#include <utility>

void LeaderboardCell::OnStarted()
{
    m_coinIcon->SetActive(GameManager::Instance()->GameSetting().LeaderboardSettings.scoreMultiplier == 1);
    if (!m_isPlayer)
        return;
    m_animator->Play("LeaderboardCell-Intro");
    // Forgets the rank played so far, so that its clip is asked for after the intro instead of
    // being skipped as already seen.
    m_animatedRank = -1;
    PlayRank();
}

void LeaderboardCell::Configure(const std::string& name, int score, int rank)
{
    m_name->SetText(name);
    m_coins->SetText(std::to_string(score));
    m_score = score;
    UpdateRank(rank);
}

void LeaderboardCell::UpdateRank(int rank)
{
    m_position->SetText(std::to_string(rank + 1));
    m_goldBG->SetActive(rank == 0);
    m_rank = rank;
    PlayRank();
}

void LeaderboardCell::SetAsPlayer()
{
    m_isPlayer = true;
    m_playerCell->SetActive(true);
}

void LeaderboardCell::PlayRank()
{
    constexpr const char* States[] = {"LeaderboardCell-1st", "LeaderboardCell-2nd", "LeaderboardCell-3rd"};
    // The rank is remembered even if no clip plays, so setting the same one again starts none.
    if (std::exchange(m_animatedRank, m_rank) != m_rank && m_rank >= 0 && m_rank < 3 && Owner()->IsActive())
        m_animator->Play(States[m_rank]);
}
