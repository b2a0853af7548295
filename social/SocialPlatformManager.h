/*
 * Gives the rest of the program one object for the account and passes each call on to the part
 * that does the work: the platform for signing in, the achievements, or the cloud save. It owns
 * these parts and the list of achievements that they share, and adds no state of its own.
 * Callbacks are moved on to the part that answers them.
 */
#pragma once

#include "social/CoreAchievementsManager.h"
#include "social/GooglePlayAchievements.h"
#include "social/GooglePlayCloudSave.h"
#include "social/GooglePlayPlatform.h"

// The player's account at the games service, as the rest of the program sees it: signing in, achievements, and the
// saved game. Reached through Riredara::SocialPlatforms:
//
//     Riredara::SocialPlatforms->UnlockAchievement("achievement_redhanded", {});
class SocialPlatformManager {
public:
    // Begins to sign in.
    SocialPlatformManager(GamesService& service, SavedGames& savedGames);

    bool IsLoggedIn() const { return m_platform.IsLoggedIn(); }
    void Login(Callback<bool> callback) { m_platform.Login(std::move(callback)); }
    std::string GetUserID() const { return m_platform.GetUserID(); }

    bool IsAchievementsEnabled() const { return m_achievements.IsEnabled; }
    bool IsAchievementUnlocked(const std::string& name) const { return m_achievements.IsAchievementUnlocked(name); }
    void UnlockAchievement(const std::string& name, Callback<bool> callback)
    {
        m_achievements.UnlockAchievement(name, std::move(callback));
    }
    // Differs from IncreaseAchievementProgress only in the last argument: false sets the steps,
    // true adds them to what there is. The two group methods below differ in the same way.
    void ReportAchievement(const std::string& name, int stepsToSet, Callback<bool> callback)
    {
        m_achievements.ReportAchievement(name, static_cast<float>(stepsToSet), std::move(callback), false);
    }
    void IncreaseAchievementProgress(const std::string& name, int stepsToIncrease, Callback<bool> callback)
    {
        m_achievements.ReportAchievement(name, static_cast<float>(stepsToIncrease), std::move(callback), true);
    }
    void ReportAchievementGroupProgress(const std::string& groupName, int stepsToSet,
                                        GooglePlayAchievements::GroupAnswer callback)
    {
        m_achievements.ProcessAchievementGroupProgress(groupName, stepsToSet, std::move(callback), false);
    }
    void IncreaseAchievementGroupProgress(const std::string& groupName, int stepsToIncrease,
                                          GooglePlayAchievements::GroupAnswer callback)
    {
        m_achievements.ProcessAchievementGroupProgress(groupName, stepsToIncrease, std::move(callback), true);
    }
    // A copy, which the caller may keep or change; empty if the list couldn't be read.
    std::vector<SocialIdEntry> SocialIds() const
    {
        return m_socialIdDatabase ? m_socialIdDatabase->entries : std::vector<SocialIdEntry>();
    }
    void ShowAchievementsUI() { m_achievements.ShowAchievementsUI(); }
    void ResetAchievements(Callback<bool> callback) { m_achievements.ResetAchievements(std::move(callback)); }

    bool IsCloudSaveEnabled() const { return m_cloudSave.IsEnabled; }
    void DeleteDataFromCloud(Callback<bool> callback) { m_cloudSave.DeleteDataFromCloud(std::move(callback)); }
    // The object stays owned here, so the reference is good only as long as this manager lives.
    GooglePlayCloudSave& CloudSave() { return m_cloudSave; }

private:
    // The order of these members matters. They are made from top to bottom, and the later ones are
    // given references or pointers to the earlier ones; they go in the opposite order, so none
    // outlives what it refers to.
    std::optional<SocialIdDatabase> m_socialIdDatabase;
    GooglePlayPlatform m_platform;
    GooglePlayAchievements m_achievements;
    GooglePlayCloudSave m_cloudSave;
    CoreAchievementsManager m_coreAchievementsManager;
};
