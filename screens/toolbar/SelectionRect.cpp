/*
 * Slides a highlight to a position counted in tabs, which may be a fraction. A tab change sets the
 * index it rests on, a drag offsets it from there, and a cancelled swipe brings it back. Until
 * Config has given the parent and the widths, moves do nothing.
 */
#include "screens/toolbar/SelectionRect.h"

#include "screens/toolbar/TabToolbarConfig.h"
#include "screens/toolbar/TabToolbarEvents.h"

void SelectionRect::OnEnabled()
{
    TabToolbarEvents::TabChange += {this, &SelectionRect::TakeChange};
    TabToolbarEvents::Dragged += {this, &SelectionRect::TakeDrag};
    TabToolbarEvents::SwipeCancelled += {this, &SelectionRect::GoBack};
}

void SelectionRect::OnDisabled()
{
    TabToolbarEvents::TabChange -= {this, &SelectionRect::TakeChange};
    TabToolbarEvents::Dragged -= {this, &SelectionRect::TakeDrag};
    TabToolbarEvents::SwipeCancelled -= {this, &SelectionRect::GoBack};
}

void SelectionRect::Config(const Rect& parent, float unselectedWidth, float selectedWidth)
{
    m_parentTransform = &parent;
    m_unselectedWidth = unselectedWidth;
    Rect::Of(Owner())->SetWidth(selectedWidth);
}

void SelectionRect::TakeChange(int index, bool immediately)
{
    m_selectedTabIndex = index;
    MoveTo(static_cast<float>(index), immediately);
}

// Puts the left edge behind the unselected tabs before it, then allows for anchor and pivot. For
// tab 2, tabs 100 wide, anchor 0, pivot 0.5 and an own width of 150, x is 200 - 0 + 75 = 275.
glm::vec2 SelectionRect::CalculatePosition(float position) const
{
    const Rect& own = *Rect::Of(Owner());
    return {m_unselectedWidth * position - own.AnchorMin().x * m_parentTransform->Size().x
                + own.Pivot().x * own.Size().x,
            own.Position().y};
}

void SelectionRect::MoveTo(float position, bool immediately)
{
    if (!m_parentTransform)
        return; // nobody has said yet how wide a tab is
    Rect* const own = Rect::Of(Owner());
    const glm::vec2 from = own->Position(), to = CalculatePosition(position);
    // An unfinished slide is dropped, and the new one starts from where it had got to.
    m_move.Kill();
    if (immediately)
        own->SetPosition(to);
    else
        m_move = Tween::Custom(this, TabToolbarConfig::Instance().highlightAnimDuration, [own, from, to](float share) {
                     own->SetPosition(glm::mix(from, to, share));
                 }).Ease(TabToolbarConfig::Instance().highlightEase);
}
