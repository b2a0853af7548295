#pragma once

#include "game/records/GameBuckets.h"
#include "screens/results/LeaderboardWidget.h"
#include "toolkit/screens/Screen.h"
#include "toolkit/Tovalo.h"

#include <utility>

// After school: how far the player has climbed with what this class was worth.
class LeaderboardScreen : public Screen {
public:
    // Right after it is shown. The callback comes once.
    void Setup(std::int64_t score, Callback<> onContinuePressed)
    {
        m_leaderboard->SetScore(score);
        m_onContinuePressed = std::move(onContinuePressed);
    }
    void OnContinuePressed() { std::exchange(m_onContinuePressed, {})(); }
    void AnimEvent_CheckIfPlayerFirst() { m_leaderboard->SetStarted(); } // called by its clip

    void OnStarted() override { BucketLeaderboard::SetPlayerName(Tovalo::GetLocalisedText(m_playerName)); }

private:
    std::string m_playerName; // a text
    Ref<LeaderboardWidget> m_leaderboard;
    Callback<> m_onContinuePressed;

    BOOST_DESCRIBE_CLASS(LeaderboardScreen, (Screen), (OnContinuePressed, AnimEvent_CheckIfPlayerFirst), (),
                         (m_playerName, m_leaderboard))
};
