#pragma once

#include "boot/MonoSingleton.h"
#include "game/vocabulary/GameTypes.h"

#include <vector>

enum class Difficulties { VERY_EASY, EASY, MEDIUM, HARD, VERY_HARD, COUNT };
BOOST_DESCRIBE_ENUM(Difficulties, VERY_EASY, EASY, MEDIUM, HARD, VERY_HARD, COUNT)

// The values of difficulty at which questions of one kind are asked; the ranges may overlap.
struct DifficultyRange {
    ::Difficulties difficulty = ::Difficulties::COUNT;
    int minValue = 0;
    int maxValue = 0;
    BOOST_DESCRIBE_CLASS(DifficultyRange, (), (difficulty, minValue, maxValue), (), ())
};

// How hard the questions are: harder after a class without mistakes, easier after a poor one. And what today's lesson
// is about.
class DifficultyManager : public MonoSingleton<DifficultyManager> {
public:
    using Difficulties = ::Difficulties;
    static constexpr int AMOUNT_OF_DIFFICULTIES = 5;

    void UpdateDifficulty(int mistakes, bool save);
    void SaveDifficulty() const;
    int GetDifficulty() const; // as saved
    int GetCurrentDiffValue() const { return m_currentDifficulty; }
    // Those that are asked now, the easiest first.
    std::vector<int> GetDifficulties() const;
    DifficultyRange GetDifficultyRange(int index) const;

    // The lesson lasts for a day; then the next one is chosen.
    void OnCatagorySelected(QuestionCategory category) const;
    void TrySetFirstCatagory(QuestionCategory category) const; // on the very first day only
    bool HasBeenAssignedFirstCatagory() const;
    bool HasSelectedCatagory() const;
    QuestionCategory CurrentCatagory() const;
    QuestionCategory GetLastSelectedCatagory() const;
    void OnFinalStageComplete() const;

private:
    void Init() override;
    void LoadDifficulty();
    void SetDifficulty(int difficulty);
    void UpdateSettings();

    int m_currentDifficulty = 0;
    int m_minDifficulty = 0;
    int m_maxDifficulty = 20;
    std::vector<DifficultyRange> m_difficultyRanges; // one for each difficulty

    BOOST_DESCRIBE_CLASS(DifficultyManager, (MonoSingleton<DifficultyManager>), (), (), (m_difficultyRanges))
};
