/*
 * Looks words up by id and picks one to draw from the easy list, leaving out blocked ids.
 */
#include "kit/drawing/WordsManager.h"

#include "engine/core/Random.h"
#include "kit/drawing/InkoraConfig.h"

#include <algorithm>

const WordAccessor* WordsManager::GetWordAccessor(const std::string& wordID) const
{
    // The first match wins, so an id that stands in two lists yields its entry from the easier
    // one.
    for (const auto* const list : {&m_easyWords, &m_mediumWords, &m_hardWords, &m_wordAccessors})
        if (const auto found = std::ranges::find(*list, wordID, &WordAccessor::m_wordID); found != list->end())
            return &*found;
    return nullptr;
}

std::string WordsManager::DisplayOf(const std::string& wordID) const
{
    const WordAccessor* const word = GetWordAccessor(wordID);
    return word ? word->m_wordDisplay : wordID;
}

std::string WordsManager::GetRandomDrawing(int) const
{
    std::vector<std::string> allowed;
    for (const WordAccessor& word : m_easyWords)
        if (std::ranges::find(m_blockedWords, word.m_wordID) == m_blockedWords.end())
            allowed.push_back(word.m_wordID);
    if (allowed.empty())
        Debugger::Error("there is no easy word that may be drawn");
    return Random::Of(allowed);
}

int WordsManager::GetWordDifficultyForLevel(int level)
{
    // With a step of 5, level 4 gives 0 and level 12 gives 2; a step of 0 gives 0 instead of a
    // division by zero.
    const int step = InkoraConfig::Instance().increaseDifficultyEveryXLvls;
    return step == 0 ? 0 : level / step;
}

const std::string& InkoraWordsManager::GetCurrentDrawWord()
{
    // An empty word counts as not chosen yet.
    if (m_currentDrawWord.empty())
        RefreshWords();
    return m_currentDrawWord;
}
