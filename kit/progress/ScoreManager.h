#pragma once

#include "boot/MonoSingleton.h"
#include "engine/core/Event.h"

#include <map>
#include <string>

// The score of a round, and the best one ever and since the start. Each placement, such as a kind of class, has records
// of its own.
class ScoreManager : public MonoSingleton<ScoreManager> {
public:
    static inline Event<int> ScoreChanged;
    static inline Event<> PlacementChanged;

    static constexpr const char* DEFAULT = "Detaulf"; // so it is stored
    static constexpr const char* BEST_SCORE = "bestScore";

    int Score() const { return m_score; }
    int BestScore() const { return m_bestScore; }
    int BestSessionScore() const { return m_bestSessionScore; }
    int GetBestScore(const std::string& placement = {}) const;

    void AddScore(int add);
    void SetScore(int newScore);
    void UpdateScores(); // the round is over
    void ChangePlacement(const std::string& newPlacement);

protected:
    void Init() override;

private:
    int m_score = 0, m_bestScore = 0, m_bestSessionScore = 0;
    std::string m_scorePlacement = DEFAULT;
    std::map<std::string, int> m_sessionScoreSave;

    BOOST_DESCRIBE_CLASS(ScoreManager, (MonoSingleton), (), (), ())
};
