/*
 * Listens for the start of the wiping, then sets the line of words and plays the fade. When asked
 * for the hint, it also ties the panel to the place that the controller moves.
 */
#include "minigames/blackboard/CleanBlackboardUIGroup.h"

#include "minigames/blackboard/CleanBlackboardEvents.h"
#include "minigames/blackboard/CleanBlackboardMiniGameController.h"
#include "toolkit/widgets/UIFollowWorldSpaceObject.h"

void CleanBlackboardUIGroup::OnCreated()
{
    GameplayEvents::ShowCleanBlackboardUI += {this, &CleanBlackboardUIGroup::Show};
    GameplayEvents::HideCleanBlackboardFTUE += {this, &CleanBlackboardUIGroup::HideHint};
}

void CleanBlackboardUIGroup::Show(bool showFTUE)
{
    m_descriptiveText->SetValue("DescriptiveText.CleanBoard");
    m_startAnimator->PlayAnimation("CheatingUIfade");
    if (!showFTUE)
        return;
    const auto* const game = World::Get().FindFirst<CleanBlackboardMiniGameController>();
    // Target first, then the panel is switched on; without a game the target is null.
    m_tutorialPanel->Get<UIFollowWorldSpaceObject>()->SetTarget(game ? game->HintPlace() : nullptr);
    m_tutorialPanel->Owner()->SetActive(true);
}
