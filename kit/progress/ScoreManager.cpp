/*
 * Keeps the running score and two records for the current placement: the best ever in the stored
 * settings, the best since the start in a map in memory. AddScore and SetScore change the score;
 * UpdateScores, at the end of a round, compares it with both records and clears it.
 * ChangePlacement loads the records of another placement.
 */
#include "kit/progress/ScoreManager.h"

#include "engine/storage/StoredSettings.h"

#include <algorithm>
#include <limits>

void ScoreManager::Init()
{
    m_score = 0;
    // A placement not played since the start gets an entry of 0 here.
    m_bestSessionScore = m_sessionScoreSave[m_scorePlacement];
    m_bestScore = StoredSettings::Get().GetInt(BEST_SCORE + m_scorePlacement);
}

int ScoreManager::GetBestScore(const std::string& placement) const
{
    return placement.empty() || placement == m_scorePlacement ? m_bestScore
                                                              : StoredSettings::Get().GetInt(BEST_SCORE + placement);
}

void ScoreManager::AddScore(int add)
{
    using Limits = std::numeric_limits<int>;
    // Added in 64 bits and held at the limits of int: 2147483647 plus 1 stays 2147483647.
    m_score = static_cast<int>(std::clamp<std::int64_t>(std::int64_t{m_score} + add, Limits::min(), Limits::max()));
    ScoreChanged.Raise(m_score);
}

void ScoreManager::SetScore(int newScore)
{
    if (std::exchange(m_score, newScore) != newScore)
        ScoreChanged.Raise(newScore);
}

void ScoreManager::UpdateScores()
{
    if (m_score > m_bestScore) {
        m_bestScore = m_score;
        StoredSettings::Get().SetInt(BEST_SCORE + m_scorePlacement, m_score);
        StoredSettings::Get().Flush();
    }
    if (m_score > m_bestSessionScore)
        m_bestSessionScore = m_sessionScoreSave[m_scorePlacement] = m_score;
    m_score = 0;
}

void ScoreManager::ChangePlacement(const std::string& newPlacement)
{
    if (newPlacement.empty())
        return Debugger::Error("a placement needs a name");
    if (std::exchange(m_scorePlacement, newPlacement) == newPlacement)
        return;
    Init();
    PlacementChanged.Raise();
}
