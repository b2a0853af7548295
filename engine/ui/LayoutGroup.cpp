/*
 * Each step measures the active children of a group and compares them, together with the group's
 * own size, with what was last arranged; only a difference leads to new positions. Groups directly
 * inside another are stepped by that one before it measures them, so sizes settle from the inside
 * out. Arranging sorts the children into columns and rows, fits the group to them if asked, and
 * then moves each child into its cell.
 */
#include "engine/ui/LayoutGroup.h"

#include <algorithm>
#include <numeric>

void LayoutGroup::StepAll()
{
    for (std::size_t i = 0; i < s_active.size(); ++i) {
        const Rect* const parent = Rect::Of(s_active[i]->Owner()->Parent());
        if (!parent || !parent->m_layout) // a group inside another one is asked by that
            s_active[i]->Step();
    }
}

void LayoutGroup::RebuildBelow(SceneObject& top)
{
    for (SceneObject* child : top.Children())
        RebuildBelow(*child);
    if (auto* const group = top.Get<LayoutGroup>()) {
        // An emptied record never equals the new one, which holds at least the group itself, so
        // Step is sure to arrange.
        group->m_arranged.clear();
        group->Step();
    }
}

void LayoutGroup::OnEnabled()
{
    Rect::Need(*Owner()).m_layout = this;
    m_arranged.clear();
    s_active.push_back(this);
}

void LayoutGroup::OnDisabled()
{
    Rect::Need(*Owner()).m_layout = nullptr;
    std::erase(s_active, this);
}

void LayoutGroup::Step()
{
    m_items.clear();
    for (SceneObject* child : Owner()->Children()) {
        Rect* const rect = Rect::Of(child);
        if (!rect || !child->IsActiveSelf())
            continue;
        if (rect->m_layout)
            rect->m_layout->Step();
        m_items.push_back({rect, rect->Size()});
    }
    Rect& own = Rect::Need(*Owner());
    m_items.push_back({&own, own.Size()});
    if (m_items == m_arranged)
        return;
    m_items.pop_back();
    Arrange(own);
    // Measured again, for Arrange may have resized the group; with the old size the next step
    // would arrange once more.
    m_items.push_back({&own, own.Size()});
    m_items.swap(m_arranged);
}

void LayoutGroup::Arrange(Rect& own)
{
    if (m_items.empty())
        return;
    std::size_t columns = m_flow == Flow::Row ? m_items.size() : m_flow == Flow::Column ? 1 : m_columns;
    if (columns == 0) {
        const float widest = std::ranges::max(m_items, {}, [](const Item& item) { return item.size.x; }).size.x;
        // A number n of columns needs n * widest + (n - 1) * spacing. A width of 320, padding 10,
        // spacing 20 and widest 60 give 320 / 80 = 4; the small addition below keeps rounding from
        // making that 3.
        const float fitting = (own.Size().x - 2 * m_padding.x + m_spacing.x) / (widest + m_spacing.x);
        columns = static_cast<std::size_t>(std::max(fitting + 0.001f, 1.0f));
    }
    columns = std::min(columns, m_items.size());
    const std::size_t rows = (m_items.size() + columns - 1) / columns;

    // A column is as wide as its widest child, a row as high as its highest.
    m_lines.assign(columns + rows, 0);
    const std::span<float> widths(m_lines.data(), columns), heights(m_lines.data() + columns, rows);
    for (std::size_t i = 0; i < m_items.size(); ++i) {
        widths[i % columns] = std::max(widths[i % columns], m_items[i].size.x);
        heights[i / columns] = std::max(heights[i / columns], m_items[i].size.y);
    }
    const glm::vec2 gaps = m_spacing * glm::vec2(columns - 1, rows - 1) + 2.0f * m_padding;
    const glm::vec2 needed = gaps
        + glm::vec2(std::accumulate(widths.begin(), widths.end(), 0.0f),
                    std::accumulate(heights.begin(), heights.end(), 0.0f));
    own.SetSize({m_fitsWidth ? needed.x : own.Size().x, m_fitsHeight ? needed.y : own.Size().y});

    // Y grows upwards: an alignment of 1 leaves the children at the top, 0 moves them down by all
    // the room left.
    const glm::vec2 topLeft = glm::vec2(own.Min().x, own.Max().y) + own.m_contentOffset
        + (own.Size() - needed) * glm::vec2(m_align.x, m_align.y - 1) + m_padding * glm::vec2(1, -1);
    glm::vec2 corner = topLeft;
    for (std::size_t i = 0; i < m_items.size(); ++i) {
        Rect& child = *m_items[i].rect;
        const glm::vec2 cell(widths[i % columns], heights[i / columns]);
        const glm::vec2 bottomLeft = corner - glm::vec2(0, cell.y) + (cell - child.Size()) * m_align;
        // Moving by the difference between lower left corners works for any pivot.
        const glm::vec2 now = glm::vec2(child.Owner()->Position()) + child.Min();
        child.SetPosition(child.Position() + bottomLeft - now);
        corner.x += cell.x + m_spacing.x;
        if ((i + 1) % columns == 0)
            corner = {topLeft.x, corner.y - cell.y - m_spacing.y};
    }
}
