#pragma once

#include "boot/AudioSoundList.h"
#include "engine/content/Template.h"
#include "engine/core/Curve.h"
#include "engine/ui/LayoutGroup.h"
#include "screens/results/LeaderboardCell.h"
#include "toolkit/touch/HapticTick.h"

// All players of the game by their points, as far as this one can tell: the others are invented. The player's row stays
// in the middle, and the column runs down behind it past all whom he has overtaken, so that he climbs.
//
// Ranks count from 0, which is the best.
class LeaderboardWidget : public Component {
public:
    void SetScore(std::int64_t score); // of this class; before the widget starts
    void SetStarted(); // off he goes
    bool IsPlayerFirst() const { return m_newPlayerRank == 0; }

    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    int ScoreOf(int rank) const;
    int RankOf(int score) const;
    void AddCells();
    void Scroll(float rows);
    void Show(std::size_t cell, int rank);

    int m_numCells = 0;
    Resource<Template> m_cellTemplate;
    Ref<Rect> m_content; // as high as the column, which begins anew at its upper end
    Ref<SceneObject> m_playerTransform;
    Ref<LayoutGroup> m_layoutGroup;
    float m_scrollTime = 5; // seconds
    Curve m_curve; // how they pass
    Curve m_scoreDistribution; // share of the players, from the worst, to share of the best one's points
    AudioClipReference m_scrollSound;

    int m_scoreThisGame = 0;
    int m_playerRank = 0, m_newPlayerRank = 0; // before and after this class
    int m_newPlayerScore = 0;
    bool m_started = false;
    float m_timer = 0;
    Ref<LeaderboardCell> m_playerCell;
    std::vector<Ref<LeaderboardCell>> m_cells; // the others, from above
    HapticTick m_passing;

    BOOST_DESCRIBE_CLASS(LeaderboardWidget, (Component), (), (),
                         (m_numCells, m_cellTemplate, m_content, m_playerTransform, m_layoutGroup, m_scrollTime,
                          m_curve, m_scoreDistribution, m_scrollSound))
};
