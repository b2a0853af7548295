#pragma once

#include "engine/ui/Label.h"
#include "toolkit/widgets/AnimatorHelper.h"

#include <string>

// A row of the leaderboard. Ranks count from 0, and are shown from 1.
class LeaderboardCell : public Component {
public:
    void Configure(const std::string& name, int score, int rank);
    void UpdateRank(int rank);
    int Rank() const { return m_rank; }
    int Score() const { return m_score; }
    void SetAsPlayer();
    void ScrollFinished() { m_animator->Play("LeaderboardCell-Outro"); }

    void OnStarted() override;

private:
    void PlayRank();

    Ref<AnimatorHelper> m_animator;
    Ref<Label> m_name, m_coins, m_position;
    Ref<SceneObject> m_coinIcon;
    Ref<SceneObject> m_playerCell; // what only the player's row has
    Ref<SceneObject> m_goldBG; // and only the first one

    int m_rank = -1;
    int m_score = 0;
    int m_animatedRank = -1;
    bool m_isPlayer = false;

    BOOST_DESCRIBE_CLASS(LeaderboardCell, (Component), (), (),
                         (m_animator, m_name, m_coins, m_position, m_coinIcon, m_playerCell, m_goldBG))
};
