#pragma once

#include "engine/ui/Label.h"
#include "kit/progress/ScoreManager.h"

#include <boost/describe/enum.hpp>

#include <string>
#include <vector>

// The score and the records, before a round, in it, and after it. The one that appears at its end puts it into the
// records.
class ScoreWidget : public Component {
public:
    enum class TYPE { START, GAME, GAMEOVER };

    void SetScore(int value) { Write(m_score, value); }
    void SetBestScore(int value) { Write(m_bestScore, value); }
    void SetSessionScore(int value) { Write(m_sessionBestScore, value); }
    void AddScore(int points) { ScoreManager::Instance()->AddScore(points); } // for buttons and clips

    void OnStarted() override;
    void OnEnabled() override;

private:
    void Write(const Ref<Label>& label, int value) const;
    void Init();
    void EndRound();

    TYPE m_where = TYPE::GAME;
    Ref<Label> m_score, m_bestScore, m_sessionBestScore;
    std::string m_suffix;
    Ref<SceneObject> m_bestTag, m_dailyBestTag; // that this was a record
    std::vector<Ref<SceneObject>> m_toDisableOnBest, m_toDisableOnSessionBest;

    bool m_started = false;

    BOOST_DESCRIBE_NESTED_ENUM(TYPE, START, GAME, GAMEOVER)
    BOOST_DESCRIBE_CLASS(ScoreWidget, (Component), (AddScore), (),
                         (m_where, m_score, m_bestScore, m_sessionBestScore, m_suffix, m_bestTag, m_dailyBestTag,
                          m_toDisableOnBest, m_toDisableOnSessionBest))
};
