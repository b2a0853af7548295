/*
 * Turns the order kept by RankingManager into rows. RankingWidget makes a cell for each player
 * once, at its start, while RealTimeRankingWidget refills a fixed set of cells whenever
 * RankingChanged is raised. Both give the cell a position counted from 0.
 */
#include "kit/progress/RankingWidget.h"

#include "toolkit/Tovalo.h"

#include <algorithm>

void RankingCell::Init(const RankedPlayer& player, int position)
{
    m_nameText->SetText(player.Name());
    if (m_pointsText)
        m_pointsText->SetText(Tovalo::GetLocalisedText(m_pointsFormat, {std::to_string(player.Points())}));
    m_positionText->SetText(std::to_string(position + 1));
    if (m_colorLocalPlayerDifferent) {
        m_background->SetTint(player.IsPlayer() ? m_playeBackgroundrColor : m_otherBackgroundColor);
        m_nameText->SetTint(player.IsPlayer() ? m_playerTextColor : m_otherTextColor);
    }
    TextStyle style = m_nameText->Style();
    // Init can run many times on one cell, and the style then holds a size already reduced; so the
    // first size is kept.
    if (m_fontSize == 0)
        m_fontSize = style.size;
    // A size of 30 with a change of 2 gives 24 at position 3.
    style.size = std::max(1.0f, m_fontSize - static_cast<float>(position * m_fontSizeChangePerPosition));
    m_nameText->SetStyle(style);
    if (m_colorWinningPositions) {
        const Colour* const colours[] = {&m_firstColor, &m_secondColor, &m_thirdColor, &m_normalColor};
        // Position 3 and those after it share the normal colour.
        m_icon->SetTint(*colours[std::min(position, 3)]);
    }
}

void RankingWidget::OnStarted()
{
    // A copy, so that sorting leaves the manager's own list alone.
    std::vector<Ref<RankedPlayer>> players = RankingManager::Instance()->SortedPlayers();
    RankingManager::Sort(players); // the last points may be of this very frame
    int position = 0;
    for (const Ref<RankedPlayer>& player : players)
        m_cellModel->Instantiate<RankingCell>(m_layout->Owner())->Init(*player, position++);
}

void RealTimeRankingWidget::OnCreated()
{
    RankingManager::RankingChanged += {this, &RealTimeRankingWidget::Show};
    Show();
}

void RealTimeRankingWidget::Show()
{
    const auto& players = RankingManager::Instance()->SortedPlayers();
    const auto show = [&](RankingCell& cell, std::size_t position, bool isThere) {
        cell.Owner()->SetActive(isThere);
        if (isThere)
            cell.Init(*players[position], static_cast<int>(position));
    };
    // Cells without a player to show are hidden.
    for (std::size_t i = 0; i < m_elements.size(); ++i)
        show(*m_elements[i], i, i < players.size());
    if (!m_extraElement)
        return;
    const auto own = std::ranges::find_if(players, [](const auto& each) { return each->IsPlayer(); });
    const auto position = static_cast<std::size_t>(own - players.begin());
    // With three cells, a player at index 5 fills the extra one as number 6; at index 2 he has a
    // row already, and it is hidden.
    show(*m_extraElement, position, own != players.end() && position >= m_elements.size());
}
