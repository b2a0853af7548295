/*
 * Turns the points of a class into a climb on a board of invented players. OnStarted finds the
 * ranks for the old and the new score, stores the new one and builds a fixed set of rows;
 * SetStarted then lets OnFrame move them. The rows are reused in a ring, so only their places and
 * contents change. SetScore has to come before OnStarted, which adds its result to the stored
 * points.
 */
#include "screens/results/LeaderboardWidget.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "game/records/GameBuckets.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "screens/results/EarningsQTE.h"
#include "screens/results/RandomAINameManager.h"
#include "toolkit/Tovalo.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <ranges>

namespace {

const QXTilba::LeaderboardSettings& Tuning()
{
    return GameManager::Instance()->GameSetting().LeaderboardSettings;
}

int Clamp(std::int64_t score)
{
    return static_cast<int>(std::clamp<std::int64_t>(score, 0, std::numeric_limits<int>::max()));
}

} // namespace

void LeaderboardWidget::SetScore(std::int64_t score)
{
    m_scoreThisGame = Clamp(EarningsQTE::Multiply(score, Tuning().scoreMultiplier));
}

int LeaderboardWidget::ScoreOf(int rank) const
{
    // Rank 0 gives 1 and rank totalPlayers gives 0, the two ends of the curve.
    const float fromBelow = 1 - static_cast<float>(rank) / static_cast<float>(Tuning().totalPlayers);
    return static_cast<int>(glm::clamp(m_scoreDistribution.At(fromBelow), 0.0f, 1.0f)
                            * static_cast<double>(Tuning().topPlayerScore));
}

// The first one from below who has as many points: the player takes his place.
int LeaderboardWidget::RankOf(int score) const
{
    const auto ranks = std::views::iota(0, Tuning().totalPlayers + 1);
    // The search needs points that never rise with the rank, so the curve must not fall. With 100,
    // 80, 80, 50 and a score of 80, three ranks pass and the last of them, 2, is the result; with
    // a score above 100 none passes and it is 0.
    const auto worse = std::ranges::partition_point(ranks, [&](int rank) { return ScoreOf(rank) >= score; });
    return std::max(static_cast<int>(worse - ranks.begin()) - 1, 0);
}

void LeaderboardWidget::OnStarted()
{
    if (Tuning().totalPlayers <= 0 || m_numCells <= 0)
        return; // there is nobody to see
    const int score = BucketLeaderboard::PlayerScore();
    // Added in 64 bits, so that the sum is cut to the largest int instead of overflowing.
    m_newPlayerScore = Clamp(std::int64_t{score} + m_scoreThisGame);
    m_playerRank = RankOf(score);
    m_newPlayerRank = RankOf(m_newPlayerScore);
    Debugger::Log("On the leaderboard from place " + std::to_string(m_playerRank + 1) + " to "
                      + std::to_string(m_newPlayerRank + 1),
                  SharedSystems::GAME_CORE);
    RandomAINameManager::ShuffleList(-1);
    BucketLeaderboard::SetPlayerScore(m_newPlayerScore);
    Tovalo::Save();
    AddCells();
}

void LeaderboardWidget::AddCells()
{
    for (int i = 0; i < m_numCells; ++i)
        m_cells.emplace_back(m_cellTemplate->Instantiate<LeaderboardCell>(m_content->Owner()));
    LayoutGroup::RebuildBelow(*m_content->Owner());
    // The layout is needed only once, to arrange the new rows; from now on Scroll places them.
    m_layoutGroup->SetEnabled(false);

    m_playerCell = m_cellTemplate->Instantiate<LeaderboardCell>(m_playerTransform.Get());
    m_playerCell->SetAsPlayer();
    const std::string name = BucketLeaderboard::PlayerName(); // if he has been on it before
    // The new points are shown from the start, but with the old rank: only the rank moves along in
    // OnFrame.
    m_playerCell->Configure(name.empty() ? Tovalo::GetLocalisedText("Leaderboard.You") : name, m_newPlayerScore,
                            m_playerRank);
    m_playerCell->Owner()->SetWorldPosition(
        m_cells[static_cast<std::size_t>(m_numCells / 2)]->Owner()->WorldPosition());
    Scroll(0);
}

void LeaderboardWidget::SetStarted()
{
    m_started = m_newPlayerRank != m_playerRank;
    if (m_started)
        Riredara::Audio->PlaySFX(m_scrollSound, {.looping = true});
}

void LeaderboardWidget::OnFrame()
{
    if (!m_started)
        return;
    m_timer += Time::Delta();
    // Once the time is up this is 1 whatever the curve says, so that the climb ends exactly at the
    // new rank. A scroll time of 0 goes straight there, without a division.
    const float way = m_timer < m_scrollTime ? glm::clamp(m_curve.At(m_timer / m_scrollTime), 0.0f, 1.0f) : 1;
    const float climbed = way * static_cast<float>(m_playerRank - m_newPlayerRank);
    Scroll(climbed);
    if (const int rank = m_playerRank - static_cast<int>(std::lround(climbed)); rank != m_playerCell->Rank()) {
        m_playerCell->UpdateRank(rank);
        m_passing.Tick();
    }
    if (m_timer < m_scrollTime)
        return;
    Riredara::Audio->StopSFX(m_scrollSound);
    m_started = false;
    m_playerCell->ScrollFinished();
}

// A row that has left at the lower end comes back above, as somebody better.
void LeaderboardWidget::Scroll(float rows)
{
    const auto count = static_cast<float>(m_cells.size());
    const float top = m_content->Max().y, height = m_content->Size().y / count;
    for (std::size_t i = 0; i < m_cells.size(); ++i) {
        const float row = static_cast<float>(i) + rows;
        // With 7 rows and the player at rank 40, row 5 after a climb of 3 is at 8: that is one
        // round, so it stands at place 1 from above and shows rank 40 + 5 - 3 - 7 = 35.
        const float rounds = std::floor(row / count);
        m_cells[i]->Owner()->SetPosition({0, top - (row - rounds * count + 0.5f) * height, 0});
        Show(i, m_playerRank + static_cast<int>(i) - m_numCells / 2 - static_cast<int>(rounds) * m_numCells);
    }
}

// The place to which the player climbs is free, and comes down to him as a gap.
void LeaderboardWidget::Show(std::size_t cell, int rank)
{
    const bool isThere = rank >= 0 && rank <= Tuning().totalPlayers && rank != m_newPlayerRank;
    m_cells[cell]->Owner()->SetActive(isThere);
    // A row keeps its name until its rank changes; otherwise it would get another one in each
    // frame.
    if (isThere && m_cells[cell]->Rank() != rank)
        m_cells[cell]->Configure(RandomAINameManager::GetRandomName(), ScoreOf(rank), rank);
}

void LeaderboardWidget::OnDisabled()
{
    // The sound loops, so leaving in the middle of the climb has to end it here.
    if (m_started)
        Riredara::Audio->StopSFX(m_scrollSound);
}
