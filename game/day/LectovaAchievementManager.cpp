/*
 * Listens to what happens in class and reports it to the games service as achievements. Papers and
 * drawings are counted in the saved game and reported from the third on; a confiscation, a student
 * sent to the principal and a stopped bully are reported at once. The handlers share
 * UnlockAchievement, which logs the attempt and later the answer.
 */
#include "game/day/LectovaAchievementManager.h"

#include "boot/Debugger.h"
#include "boot/Riredara.h"
#include "engine/core/Log.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"
#include "social/SocialPlatformManager.h"

namespace {

constexpr int Enough = 3; // papers, and drawings

void TellCount(const std::string& what, int count)
{
    Log::Message("[ACHIEVEMENT] " + what + " marked. Total: " + std::to_string(count) + "/" + std::to_string(Enough));
}

} // namespace

void LectovaAchievementManager::OnCreated()
{
    GameplayEvents::PaperMarked += {this, &LectovaAchievementManager::CountPaper};
    GameplayEvents::DrawingMarked += {this, &LectovaAchievementManager::CountDrawing};
    GameplayEvents::BannedItemConfiscated += {this, &LectovaAchievementManager::TakeConfiscation};
    GameplayEvents::StudentSentToPrincipal += {this, &LectovaAchievementManager::TakeSentToPrincipal};
    GameplayEvents::BullyStopped += {this, &LectovaAchievementManager::TakeBullyStopped};
}

// Counts a paper whether it was marked correctly or not: the argument is ignored.
void LectovaAchievementManager::CountPaper(bool)
{
    const int count = BucketGameplay::IncrementAndSetPapersMarkedCount(1);
    TellCount("Paper", count);
    // Not just at 3: the fourth paper asks again, so an unlock that failed gets another chance.
    if (count >= Enough)
        UnlockAchievement("achievement_grading_spree", "Player marked 3 papers");
}

void LectovaAchievementManager::CountDrawing()
{
    // Drawings have a count of their own, so two papers and one drawing unlock nothing.
    const int count = BucketGameplay::IncrementAndSetDrawingsMarkedCount(1);
    TellCount("Drawing", count);
    if (count >= Enough)
        UnlockAchievement("achievement_art_critic", "Player marked 3 drawings");
}

void LectovaAchievementManager::TakeConfiscation()
{
    UnlockAchievement("achievement_redhanded", "Player confiscated a banned item");
}

void LectovaAchievementManager::TakeSentToPrincipal()
{
    UnlockAchievement("achievement_principals_office", "Player sent a student to the principal");
}

void LectovaAchievementManager::TakeBullyStopped()
{
    UnlockAchievement("achievement_hallway_hero", "Player stopped the bully");
}

void LectovaAchievementManager::UnlockAchievement(const std::string& achievementName, const std::string& logMessage)
{
    Log::Message("[ACHIEVEMENT] Unlock: " + achievementName + " | " + logMessage);
    // The callback holds copies of both strings, as the answer may come when the arguments of this
    // call are gone.
    Riredara::SocialPlatforms->UnlockAchievement(achievementName, [achievementName, logMessage](bool isUnlocked) {
        Debugger::Log(isUnlocked ? "Achievement Unlocked: " + achievementName + ". " + logMessage
                                 : "Failed to unlock achievement: " + achievementName,
                      SharedSystems::SOCIAL_PLATFORMS);
    });
}
