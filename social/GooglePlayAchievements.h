#pragma once

#include "platform/GamesService.h"
#include "social/OfflineAchievementQueue.h"
#include "social/SocialIdDatabase.h"

class GooglePlayPlatform;

struct AchievementResult {
    std::string AchievementName;
    std::string AchievementId; // the service's own
    bool Success = false;
    float Progress = 0;
    ::AchievementType Type = AchievementType::Basic;
};

struct AchievementGroupResult {
    std::string GroupName;
    bool Success = false; // of one at least
    std::string ErrorMessage;
    int TotalAchievements = 0;
    std::vector<AchievementResult> AchievementResults; // in the order in which they came

    std::vector<AchievementResult> GetSuccessful() const { return Select(true); }
    std::vector<AchievementResult> GetFailed() const { return Select(false); }

private:
    std::vector<AchievementResult> Select(bool success) const;
};

// Tells the games service what the player has achieved. Code speaks of achievements by the names of the
// SocialIdDatabase; one that is made of steps can be set to a number of them or raised by some. What is reported while
// the player is signed out waits for the next sign-in, and an answer of false.
class GooglePlayAchievements {
public:
    using Answer = Callback<bool>;
    using GroupAnswer = Callback<const AchievementGroupResult&>;

    GooglePlayAchievements(GamesService& service, const GooglePlayPlatform& platform, const SocialIdDatabase* database);

    bool IsEnabled = false;

    void UnlockAchievement(const std::string& name, Answer answer);
    // Of one without steps, the progress is in percent.
    void ReportAchievement(const std::string& name, float progress, Answer answer, bool isIncrement);
    // Unlocks those of the group that have no steps.
    void ProcessAchievementGroupProgress(const std::string& groupName, int steps, GroupAnswer answer, bool isIncrement);
    void ReportQueued() { m_offlineQueue.ProcessQueue(); }

    // The second one knows what the first has loaded; until then nothing is unlocked.
    void LoadCompletedAchievements();
    bool IsAchievementUnlocked(const std::string& name) const;

    void ShowAchievementsUI();
    void ResetAchievements(Answer answer); // the service has no such thing: nothing is reset

private:
    friend OfflineAchievementQueue;

    // To the service, whoever is signed in.
    void Send(const std::string& name, float progress, Answer answer, bool isIncrement);

    GamesService& m_service;
    const GooglePlayPlatform& m_platform;
    const SocialIdDatabase* m_database; // may be null
    OfflineAchievementQueue m_offlineQueue{*this};
    std::vector<std::string> m_completedAchievements; // the service's ids
    bool m_isCompleteAchievementsFetching = false;
};
