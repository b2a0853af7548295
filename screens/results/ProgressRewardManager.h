#pragma once

#include "boot/MonoSingleton.h"
#include "engine/core/Event.h"
#include "progress/IProgressRewardable.h"

#include <string>
#include <string_view>

// The present at the end of a day. Each day adds to what the player has of the next one, in percent; once that is all
// of it he can take it or turn it down. What there is to earn says somebody else, here the cosmetics.
class ProgressRewardManager : public MonoSingleton<ProgressRewardManager> {
public:
    enum class Result { AdRewardShown, RewardRejected, RewardInProgress, PopupNotShown };

    static inline Event<> ItemFillStartedEvent;
    static inline Event<const std::string&, bool> ItemFillEndedEvent; // the item, and whether it has been earned
    static inline Event<const std::string&> ItemAtTargetPercent;

    IProgressRewardable* ProgressRewardable() const { return m_progressRewardable; }
    bool IsEnabled() const;

    float GetRewardProgressFromClientID(const std::string& clientID) const;
    void SetNewProgressForClientID(const std::string& clientID, float progress);
    bool HasProgressedEnoughToUnlock(const std::string& clientID) const;
    void UserSkippedReward(const std::string& clientID) { SetNewProgressForClientID(clientID, 0); }

    int GetRewardIncreaseForLevel(int levelCompletionIndex) const; // what this day adds, counted from 0
    int GetDefaultReward() const;
    // The same for all days that no evening has counted yet, up to this one: who is stopped on his way home finds the
    // day's share there on the next evening.
    int GetRewardIncreaseUpTo(int levelCompletionIndex) const;
    // So much the player has of it after this day; saved at once.
    void EndEvening(int levelCompletionIndex, const std::string& clientID, float progress);
    // So many days it takes to earn the reward after so many others; the most that an int can hold if it never comes.
    int GetUnlockByIndex(int index) const;

    // Shows how far the player has come, in the usual pop-up or in another. The callback comes once, at once if there
    // is nothing to show.
    void TryDoUnlockFlow(int levelForOverride, const Callback<Result>& callback, std::string_view pathOverride = {});

private:
    void Init() override;
    void GameplayEventsOnNewProgressRewardable(IProgressRewardable* source) { m_progressRewardable = source; }
    void SkipStaleReward();
    bool HasSomethingToShow(int level) const;

    IProgressRewardable* m_progressRewardable = nullptr;

    BOOST_DESCRIBE_CLASS(ProgressRewardManager, (MonoSingleton<ProgressRewardManager>), (), (), ())
};
