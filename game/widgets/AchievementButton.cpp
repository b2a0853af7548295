/*
 * Binds the Button on the same object to the social platform's achievements page, or switches the
 * object off when the platform says that achievements are disabled.
 */
#include "game/widgets/AchievementButton.h"

#include "boot/Debugger.h"
#include "boot/Riredara.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "social/SocialPlatformManager.h"

void AchievementButton::OnCreated()
{
    auto* const button = Get<Button>();
    if (Riredara::SocialPlatforms && !Riredara::SocialPlatforms->IsAchievementsEnabled()) {
        Debugger::Log("AchievementButton :: Achievements are disabled or social platform is not initialized.",
                      SharedSystems::SOCIAL_PLATFORMS);
        Owner()->SetActive(false);
    } else if (!button) {
        Debugger::Error("AchievementButton requires a Button component.");
    } else {
        // Handlers bound before go first, so that one press opens the page only once.
        button->OnClicked.Clear();
        button->OnClicked += {this, &AchievementButton::OnAchievementButtonPressed};
    }
}

void AchievementButton::OnAchievementButtonPressed()
{
    if (Riredara::SocialPlatforms)
        Riredara::SocialPlatforms->ShowAchievementsUI();
}
